/*
 * Checks the read-ahead layer over a store in memory whose reads can be made to fail. The layer is
 * created once and `reset` empties only the store beneath it, so what it remembers outlives a
 * test.
 */
import { createMemoryKeyValueStore } from "./keyValue.fake";
import { withReadAhead } from "./keyValueStore";

const stored = createMemoryKeyValueStore();
const { keyValueStore, readAhead } = withReadAhead(stored);
beforeEach(() => stored.reset());

/**
 * A timer fires after the pending microtasks, by which time the reading ahead has ended.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

test("a record that was read ahead is not read again, until the app changes it", async () => {
  stored.entries.set("timer", "25").set("cycle", "1");
  readAhead(["timer", "cycle", "none"]);
  await settle();

  // With the store's reads failing, only remembered values can answer; "none" shows that absence
  // is remembered too.
  stored.failReads = new Error("No more readings");
  expect(await keyValueStore.getItem("timer")).toBe("25");
  expect(await keyValueStore.multiGet(["cycle", "none"])).toEqual(
    new Map([
      ["cycle", "1"],
      ["none", null],
    ]),
  );
  stored.failReads = null;

  await keyValueStore.setItem("timer", "50");
  await keyValueStore.multiRemove(["cycle"]);
  expect(await keyValueStore.multiGet(["timer", "cycle"])).toEqual(
    new Map([
      ["timer", "50"],
      ["cycle", null],
    ]),
  );
});

test("a reading ahead that fails, or that a change overtakes, counts for nothing", async () => {
  stored.entries.set("timer", "25").set("cycle", "1");
  stored.failReads = new Error("Busy");
  readAhead(["timer"]);
  await settle();
  stored.failReads = null;
  expect(await keyValueStore.getItem("timer")).toBe("25");

  // The read is still pending when `setItem` forgets the key, so its late "1" is not kept and
  // `getItem` goes to the store.
  readAhead(["cycle"]);
  await keyValueStore.setItem("cycle", "2");
  await settle();
  expect(await keyValueStore.getItem("cycle")).toBe("2");
});
