/*
 * Drives the store against a slow storage under fake timers, to show what is visible and what is
 * allowed while loads and writes are pending, fail or come late. open() puts the record in place
 * before start(), so the first load finds it.
 */
import { createSlowStorage } from "@/readiness/testStorage";
import { RECALL_SETTINGS_STORAGE_KEY as KEY } from "./recallSettings";
import { createRecallStore } from "./recallStore";

beforeEach(() => jest.useFakeTimers());
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const yes = () => true;

async function open(stored: string) {
  const storage = createSlowStorage();
  storage.entries.set(KEY, stored);
  const { recall, start } = createRecallStore(storage);
  start();
  await pass();
  return { storage, recall: recall.get };
}

test.each(['{"enabled":"yes"}', "[]", "{"])(
  "the damaged record %s gives way to the first choice",
  async (text) => {
    const { storage, recall } = await open(text);
    expect(recall()).toMatchObject({ isReady: true, isActive: false });
    expect(await recall().setEnabled(true)).toBe("enabled");
    expect(storage.entries.get(KEY)).toBe('{"enabled":true,"pacing":"memorize"}');
  },
);

test("a newer app's record is never written over", async () => {
  const text = '{"version":2}';
  const { storage, recall } = await open(text);
  expect(recall()).toMatchObject({ isReady: false, hasLoadError: true });
  // Nothing was loaded, so the change is refused before it reaches the storage.
  expect(await recall().setEnabled(true)).toBe("failed");
  expect(storage.entries.get(KEY)).toBe(text);

  storage.entries.set(KEY, '{"enabled":true,"pacing":"other"}');
  recall().retryLoad();
  await pass();
  expect(recall()).toMatchObject({ hasLoadError: false, isActive: true, settings: { pacing: "memorize" } });
});

test("a change shows only once it is saved, and a pause waits for it", async () => {
  const { storage, recall } = await open("");
  // Both changes are asked for at once; the second builds on the saved result of the first, so
  // neither is lost.
  await Promise.all([recall().setEnabled(true), recall().setPacing("reading")]);
  expect(storage.entries.get(KEY)).toBe('{"enabled":true,"pacing":"reading"}');

  storage.failWrites = new Error("full");
  expect(await recall().setEnabled(false)).toBe("failed");
  // The failed write left the settings switched on, so the pause may still run, unless its round
  // is no longer valid.
  expect(await recall().runPauseForRound(yes, yes)).toBe(true);
  expect(await recall().runPauseForRound(() => false, yes)).toBe(false);

  storage.failWrites = null;
  // Not awaited on purpose: the pause queues up behind this change and finds recall switched off
  // when its turn comes.
  void recall().setEnabled(false);
  expect(await recall().runPauseForRound(yes, yes)).toBe(false);
});

test("a late write still counts, but the pause behind it no longer starts", async () => {
  const { storage, recall } = await open("");
  const release = storage.holdWrites();
  const run = jest.fn(yes);
  const answers = Promise.all([recall().setEnabled(true), recall().runPauseForRound(yes, run)]);
  // Outlasts the wait for the storage while the write is held, so both callers get their negative
  // answer before the write ends.
  await pass(8000);
  expect(await answers).toEqual(["failed", false]);
  release();
  await pass();
  expect(recall().isActive).toBe(true);
  expect(run).not.toHaveBeenCalled();
});
