/*
 * Runs keepDraft against a fake key-value store and fake timers, covering the save delay, the
 * restore and the clash between typed and stored text. Each openComposer call acts as a fresh
 * start over the same store.
 */
import { createSignal } from "@/core/state/signal";
import { TYPED_SAVE_DELAY } from "@/core/storage/keepTyped";
import { keyValueStore } from "@/platform/keyValue.fake";
import { keepDraft, readDraft, writeDraft } from "./keptDraft";

function openComposer(typed = "") {
  const composer = createSignal({ text: typed });
  const type = (text: string) => composer.set({ text });
  keepDraft(composer, type);
  return { type, text: () => composer.get().text };
}

beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.entries.clear();
});
afterEach(() => jest.useRealTimers());

test("a draft is written after a pause, comes back, and is removed as soon as it is sent", async () => {
  const first = openComposer();
  // Lets the asynchronous read of the stored draft finish before typing begins.
  await jest.advanceTimersByTimeAsync(1);
  first.type("سؤالي ");
  // Stops one millisecond short of the delay, to prove that nothing is written early.
  await jest.advanceTimersByTimeAsync(TYPED_SAVE_DELAY - 1);
  expect(await readDraft()).toBe("");
  await jest.advanceTimersByTimeAsync(1);

  const second = openComposer();
  await jest.advanceTimersByTimeAsync(1);
  expect(second.text()).toBe("سؤالي ");
  second.type("سؤالي كاملًا");
  second.type("");
  await jest.advanceTimersByTimeAsync(TYPED_SAVE_DELAY);
  // A blank draft must leave no entry at all, not an entry with blank text.
  expect(keyValueStore.entries.size).toBe(0);
});

test("what was typed before the stored draft arrived wins, and is kept at once", async () => {
  await writeDraft("القديم");
  const composer = openComposer("الجديد");
  await jest.advanceTimersByTimeAsync(1);
  expect([composer.text(), await readDraft()]).toEqual(["الجديد", "الجديد"]);
});
