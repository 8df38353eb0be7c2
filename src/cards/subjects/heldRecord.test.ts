/*
 * Checks that a held record and its stored form stay in step when reads and changes overlap or the
 * storage fails. The tests share one fake store, which is reset after each, and each builds its
 * own record on the key `n`.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { createHeldRecord } from "./heldRecord";

afterEach(() => keyValueStore.reset());

const counter = () =>
  createHeldRecord<number>({
    key: "n",
    empty: 0,
    parse: (value) => (typeof value === "number" ? value : null),
  });

test("a change made during the first read stays, and shows at once afterwards", async () => {
  keyValueStore.entries.set("n", "5");
  const record = counter();
  // Neither is awaited first, so the change starts while nothing is held yet.
  await Promise.all([record.read(), record.change((value) => value + 1)]);
  expect([record.held.get(), keyValueStore.entries.get("n")]).toEqual([6, "6"]);
  const change = record.change((value) => value + 1);
  // Read before the change is awaited: the new value must not wait for the storage.
  expect(record.held.get()).toBe(7);
  await change;
});

test("of two quick changes neither is taken back for a moment", async () => {
  const record = counter();
  await record.read();
  const shown: (number | null)[] = [];
  record.held.subscribe(() => shown.push(record.held.get()));
  await Promise.all([record.change((value) => value + 1), record.change((value) => value + 1)]);
  // Storing the first change returns 1 while 2 is already shown; a list of 1, 2, 1, 2 would mean
  // that it was put back.
  expect(shown).toEqual([1, 2]);
});

test("what the storage refuses still counts for this run; an unreadable record is not written over", async () => {
  const record = counter();
  await record.read();
  keyValueStore.entries.set("n", "5");
  keyValueStore.failReads = new Error("locked");
  await expect(record.change((value) => value + 1)).rejects.toThrow("locked");
  // The held value went from 0 to 1, while the stored 5 is left as it was.
  expect([record.held.get(), keyValueStore.entries.get("n")]).toEqual([1, "5"]);
});
