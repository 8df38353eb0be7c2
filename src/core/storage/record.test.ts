import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { createRecord } from "./record";

function counter(storage = createMemoryKeyValueStore()) {
  const record = createRecord<number>({
    key: "count-v2",
    olderKeys: ["count-v1"],
    empty: () => 0,
    parse: (stored) => (typeof stored === "number" ? stored : null),
    storage,
  });
  return { storage, record };
}

test("an older version is read once and rewritten under the newest key", async () => {
  const { storage, record } = counter();
  storage.entries.set("count-v1", "7");
  expect(await record.read()).toBe(7);
  expect([...storage.entries]).toEqual([["count-v2", "7"]]);
});

test("a record that could not be read is never written over", async () => {
  const { storage, record } = counter();
  storage.entries.set("count-v2", "7");
  storage.failReads = new Error("locked");
  await expect(record.update((value) => value + 1)).rejects.toThrow("locked");
  storage.failReads = null;
  expect(await record.update((value) => value + 1)).toBe(8);
});

test("writes keep their order past a failed one, and listeners hear only what was written", async () => {
  const { storage, record } = counter();
  const heard: number[] = [];
  record.subscribe((value) => heard.push(value));
  storage.failWrites = new Error("full");
  await expect(record.write(1)).rejects.toThrow("full");
  storage.failWrites = null;
  await Promise.all([record.write(2), record.update((value) => value + 1)]);
  expect(heard).toEqual([2, 3]);
});
