/*
 * Runs the learning store on a fake key-value store and checks what outlasts restarts, damaged
 * records, failed writes and restores. Opening a second store on the same fake stands for a
 * restart. The clock is fixed at 1000, so a visit can be told from the sample entry with its 5.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { parseLearningProgressBackup } from "./learningProgress";
import { createLearningStore } from "./learningStore";

const KEY = "@vererazu/learning-progress-v1";
const part = (lessons: object) => ({ version: 1, lessons });
const done = { completed: true, lastOpenedAt: 5 };
/**
 * Visits and retries are not awaited themselves; a timer runs after the promise steps already
 * queued, which gives their writes time to end.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

async function open() {
  const store = createLearningStore(() => 1000);
  await store.load();
  // Hands out the getter and not a state, so each learning() sees the newest one.
  return store.learning.get;
}

beforeEach(() => keyValueStore.reset());

// The last two ids have a meaning on plain objects, yet must be stored and read like the first.
test.each(["lesson", "constructor", "__proto__"])("the progress of %s outlasts a restart", async (id) => {
  const learning = await open();
  learning().visitLesson(id);
  learning().setLessonCompleted(id, true);
  await settle();
  expect([...(await open())().progress]).toEqual([[id, { completed: true, lastOpenedAt: 1000 }]]);
});

test("a damaged record is never written over, and is read again on a retry", async () => {
  keyValueStore.entries.set(KEY, "{");
  const learning = await open();
  learning().visitLesson("a");
  await expect(learning().createLearningBackup()).rejects.toThrow("Learning progress not ready");
  expect(learning()).toMatchObject({ ready: false, saveFailed: true });
  // The visit above must not have replaced the unreadable text, or a later read could find nothing
  // to recover.
  expect(keyValueStore.entries.get(KEY)).toBe("{");

  // Now readable: the entry with the unusable id goes, and b is mended to false and 0. The earlier
  // visit to a leaves no trace, as its time is still 5.
  keyValueStore.entries.set(KEY, JSON.stringify(part({ a: done, "no id": done, b: { completed: "yes" } })));
  learning().retrySave();
  await settle();
  expect(await learning().createLearningBackup()).toEqual(
    part({ a: done, b: { completed: false, lastOpenedAt: 0 } }),
  );
});

test("a failed write keeps the change for the retry", async () => {
  const learning = await open();
  keyValueStore.failWrites = new Error("full");
  learning().setLessonCompleted("a", true);
  await settle();
  expect(learning().saveFailed).toBe(true);
  keyValueStore.failWrites = null;
  learning().retrySave();
  await settle();
  expect(learning().saveFailed).toBe(false);
  expect((await open())().progress.get("a")?.completed).toBe(true);
});

test("a restore only adds what the device does not know, and only while there is room", async () => {
  const learning = await open();
  learning().visitLesson("a");
  await learning().restoreLearningBackup(part({ a: done, b: done }));
  // The device holds a and b by now, so 4999 new lessons would make 5001, one above the limit of
  // 5000.
  const many = Object.fromEntries(Array.from({ length: 4999 }, (_, index) => [`l${index}`, done]));
  await expect(learning().restoreLearningBackup(part(many))).rejects.toThrow("capacity exceeded");
  // The entry a keeps the device's own visit, b came with the first restore, and nothing of the
  // refused one was stored.
  expect(await (await open())().createLearningBackup()).toEqual(
    part({ a: { completed: false, lastOpenedAt: 1000 }, b: done }),
  );
});

// One fault in each: a time that is no whole number, beside a good entry; a completed given as
// text; and a reserved id.
test.each<object>([
  { a: done, b: { ...done, lastOpenedAt: 1.5 } },
  { a: { ...done, completed: "true" } },
  { constructor: done },
])("a backup with %j is refused whole", (lessons) => {
  expect(parseLearningProgressBackup(part(lessons))).toBeNull();
});
