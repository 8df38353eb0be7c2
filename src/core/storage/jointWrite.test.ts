/*
 * Checks joint writes against an in-memory store: four parts asked for together share one write,
 * which a held promise keeps unfinished while a fifth part queues behind it.
 */
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { writeJointly } from "./jointWrite";

test("parts of one moment wait for the slowest, see each other, and outlive one that fails", async () => {
  const storage = createMemoryKeyValueStore();
  let release = () => {};
  const slow = new Promise<void>((resolve) => (release = resolve));
  const append = (letter: string) =>
    writeJointly(
      async (draft) => draft.setItem("word", ((await draft.multiGet(["word"])).get("word") ?? "") + letter),
      { storage },
    );
  const parts = Promise.allSettled([
    append("a"),
    writeJointly(() => Promise.reject(new Error("Unreadable")), { storage }),
    writeJointly(() => slow, { storage }),
    append("b"),
  ]);
  // A timer turn lets the microtask that closes the open write run, so "c" starts a second write
  // and reads "ab" once the first is stored.
  await new Promise((resolve) => setTimeout(resolve));
  const later = append("c");
  expect(storage.entries.size).toBe(0);

  release();
  expect((await parts).map(({ status }) => status)).toEqual([
    "fulfilled",
    "rejected",
    "fulfilled",
    "fulfilled",
  ]);
  await later;
  expect(storage.entries.get("word")).toBe("abc");
});
