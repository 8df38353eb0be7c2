/*
 * Exercises the tolerant and the strict record over an in-memory store whose reads and writes can
 * be made to fail. The tests plant raw texts in `storage.entries`, past the record's queue and
 * parser, then compare what the calls answer with what the store holds afterwards. Two helpers
 * build a number record that starts at 0 and falls back from `count-v2` to `count-v1`; they differ
 * in how they meet damaged text.
 */
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { createRecord, createStrictRecord } from "./record";
import { unreadableRecords } from "./unreadableRecords";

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
  // Nothing lies under `count-v2`, so loading goes on to `count-v1`, stores the 7 under the newest
  // key, and only then removes the older one.
  expect(await record.read()).toBe(7);
  expect([...storage.entries]).toEqual([["count-v2", "7"]]);
});

test("a record that could not be read is never written over", async () => {
  const { storage, record } = counter();
  storage.entries.set("count-v2", "7");
  storage.failReads = new Error("locked");
  // Loading fails before the change runs. Had the failure counted as an empty record, 1 would have
  // replaced the 7.
  await expect(record.update((value) => value + 1)).rejects.toThrow("locked");
  storage.failReads = null;
  expect(await record.update((value) => value + 1)).toBe(8);
});

test("a damaged text is kept aside where a user would miss it, and the next write has its place", async () => {
  const storage = createMemoryKeyValueStore();
  storage.entries.set("exams", "{");
  const record = createRecord({
    key: "exams",
    empty: () => 0,
    parse: (stored) => stored as number,
    keepsDamaged: true,
    storage,
  });
  expect(await record.update((value) => value + 1)).toBe(1);
  expect([...storage.entries.values()].sort()).toEqual(["1", "{"]);

  const newer = '{"version":2}';
  storage.entries.set("exams", newer);
  // Version 2 is above the default newest of 1, so the text is refused before this parser, which
  // accepts anything, gets to see it.
  await expect(record.update(() => 1)).rejects.toThrow("newer");
  expect(storage.entries.get("exams")).toBe(newer);
});

test("writes keep their order past a failed one, and listeners hear only what was written", async () => {
  const { storage, record } = counter();
  const heard: number[] = [];
  record.subscribe((value) => heard.push(value));
  storage.failWrites = new Error("full");
  await expect(record.write(1)).rejects.toThrow("full");
  storage.failWrites = null;
  // Both are queued at once; the update loads only after the 2 is stored, and so gives 3.
  await Promise.all([record.write(2), record.update((value) => value + 1)]);
  expect(heard).toEqual([2, 3]);
});

function strictCounter(keepsOlderKeys = false) {
  const storage = createMemoryKeyValueStore();
  const record = createStrictRecord<number>({
    key: "count-v2",
    olderKeys: ["count-v1"],
    keepsOlderKeys,
    invalidCode: "count_invalid",
    empty: () => 0,
    isEmpty: (value) => value === 0,
    parse(stored) {
      if (Array.isArray(stored)) throw new Error("count_newer");
      return typeof stored === "number" ? stored : null;
    },
    storage,
  });
  return { storage, record };
}

// In the first three cases a sound 3 lies under `count-v1`, and must not stand in for the refused
// newest text. "[7]" shows the parser's own message winning over `invalidCode`.
test.each([
  ["count-v2", "{", "count_invalid"],
  ["count-v2", '"seven"', "count_invalid"],
  ["count-v2", "[7]", "count_newer"],
  ["count-v1", "{", "count_invalid"],
])("a strict record refuses %s holding %s, and leaves it as it is", async (key, text, code) => {
  const { storage, record } = strictCounter();
  storage.entries.set("count-v1", "3");
  storage.entries.set(key, text);
  const before = [...storage.entries];
  await expect(record.read()).rejects.toThrow(code);
  await expect(record.write(1)).rejects.toThrow(code);
  // Writing 0 would remove the key, so a strict write has to load first here too.
  await expect(record.write(0)).rejects.toThrow(code);
  await expect(record.update(() => 1)).rejects.toThrow(code);
  expect([...storage.entries]).toEqual(before);
});

test("a kept older key stays in place and never comes back as the value", async () => {
  const { storage, record } = strictCounter(true);
  storage.entries.set("count-v1", "7");
  expect(await record.read()).toBe(7);
  // Stored as "0" although `isEmpty` holds for it: with the key removed, the next read would find
  // the 7 again.
  await record.write(0);
  expect(await record.read()).toBe(0);
  expect(storage.entries.get("count-v1")).toBe("7");
  await record.remove();
  expect(await record.read()).toBe(0);
});

test("beginning anew puts each damaged text aside, and everything works again", async () => {
  const { storage, record } = strictCounter();
  storage.entries.set("count-v2", "{");
  storage.entries.set("count-v1", '"seven"');
  await expect(record.read()).rejects.toThrow("count_invalid");
  const heard: number[] = [];
  record.subscribe((value) => heard.push(value));
  // The failed read registered the record under its newest key. Beginning anew loads three times:
  // `count-v2` fails and is put aside, then `count-v1`, and the third load finds nothing and tells
  // the listeners 0, once.
  await unreadableRecords.get().get("count-v2")!.beginAnew();
  expect(heard).toEqual([0]);
  expect(unreadableRecords.get().has("count-v2")).toBe(false);
  expect([...storage.entries.values()]).toEqual(["{", '"seven"']);
  expect(await record.update((value) => value + 1)).toBe(1);
});

test.each([
  ["a sound record", "7", null],
  ["a newer app's record", '{"version":2}', null],
  ["a storage that cannot be read", "{", new Error("locked")],
])("beginning anew leaves %s as it is", async (_, text, failure) => {
  const { storage, record } = strictCounter();
  storage.entries.set("count-v2", text);
  storage.failReads = failure;
  await record.beginAnew().catch(() => undefined);
  expect([...storage.entries]).toEqual([["count-v2", text]]);
});

test("a damaged record that nobody would miss begins anew by itself, and a newer one does not", async () => {
  const storage = createMemoryKeyValueStore();
  const parse = (stored: unknown) => (typeof stored === "number" ? stored : null);
  const options = { key: "seen", invalidCode: "seen_invalid", empty: () => 0, parse, storage };
  const record = createStrictRecord({ ...options, isExpendable: true });
  storage.entries.set("seen", "{");
  expect(await record.update((value) => value + 1)).toBe(1);
  storage.entries.set("seen", '{"version":2}');
  // Being expendable covers damaged text only. A newer one never reaches the parser, so the error
  // carries `invalidCode`.
  await expect(record.write(1)).rejects.toThrow("seen_invalid");
});
