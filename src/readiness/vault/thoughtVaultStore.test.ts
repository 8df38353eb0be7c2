/*
 * Exercises the vault store from outside, with fake timers, notifications and storage. Each open
 * call gives the vault a fresh storage of its own, whose writes a test can fail or hold back,
 * while parked thoughts go through the shared key-value store that is reset before each test. Time
 * moves only through pass, so reminder times can be compared exactly.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { createSlowStorage } from "@/readiness/testStorage";
import { PARKED_THOUGHTS_STORAGE_KEY, readParkedThoughts, updateParkedThoughts } from "./parkedThoughts";
import { THOUGHT_VAULT_STORAGE_KEY as KEY } from "./thoughtVaultRecord";
import { type CreateIntention, createThoughtVaultStore } from "./thoughtVaultStore";
import { cancelThoughtVaultReminderAsync, scheduleThoughtVaultReminderAsync } from "./vaultNotification";

const MINUTE = 60_000;
const START = new Date("2026-03-02T09:00").getTime();
/**
 * With 0 it moves no time but lets waiting promises and timers already due run.
 */
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
/**
 * Planned times in minutes after START, so a reminder for a thought saved at START reads as 45.
 */
const reminders = () => [...notifications.planned.values()].map(({ at }) => (at - START) / MINUTE);
const parkedThought = (id: string) => ({ id, text: id, intention: "", createdAt: Date.now() });

/**
 * Does nothing until open replaces it, so the cleanup also works for a test that fails before
 * opening a vault.
 */
let close = () => {};
beforeEach(() => {
  jest.useFakeTimers({ now: START });
  keyValueStore.reset();
  notifications.reset();
});
afterEach(() => {
  close();
  jest.restoreAllMocks();
});

async function open(stored?: string) {
  const storage = createSlowStorage();
  if (stored !== undefined) storage.entries.set(KEY, stored);
  const intentions = new Map<string, Parameters<CreateIntention>[0]>();
  const { state, actions, start } = createThoughtVaultStore({
    storage,
    notification: { schedule: scheduleThoughtVaultReminderAsync, cancel: cancelThoughtVaultReminderAsync },
    now: () => Date.now(),
    getPlanning: () => async (input, id) => intentions.set(id, input),
  });
  close = start();
  await pass();
  const entries = () => state.get().allThoughts;
  return { ...actions, state, storage, intentions, entries, texts: () => entries().map(({ text }) => text) };
}

/** Leaves the system's question open; answers the function that allows. */
function leaveQuestionOpen() {
  // Kept before the fake is overwritten, so that the later answer can give the original permission
  // back.
  const allowed = notifications.current;
  notifications.current = { granted: false, canAskAgain: true, status: "undetermined" };
  let allow = () => {};
  const answer = new Promise<typeof allowed>((resolve) => (allow = () => resolve(allowed)));
  jest.spyOn(notifications, "askPermission").mockReturnValue(answer);
  return allow;
}

const sound = { id: "a", text: "فكرة", savedAt: 1 };
test.each([
  ["no JSON", "{"],
  ["no list", "{}"],
  ["a blank thought", JSON.stringify({ thoughts: [sound, { ...sound, id: "b", text: " " }] })],
  ["an id twice", JSON.stringify({ thoughts: [sound, sound] })],
])("a vault with %s is never written over, and a review can say so", async (_, text) => {
  const vault = await open(text);
  vault.requestReview();
  expect(vault.state.get()).toMatchObject({ isReady: false, hasLoadError: true, isReviewRequested: true });
  expect(await vault.saveThought("جديدة")).toBe("failed");
  expect(vault.storage.entries.get(KEY)).toBe(text);

  // Mends the stored text behind the store's back; only the retry makes it read again.
  vault.storage.entries.set(KEY, JSON.stringify({ thoughts: [sound] }));
  vault.retryLoad();
  await pass();
  expect(vault.state.get()).toMatchObject({ suggestionsReady: true, hasLoadError: false, thoughts: [sound] });
});

test("one draft is saved once, and again only after a failure", async () => {
  const vault = await open();
  vault.updateDraft(" أتصل\n بأمي ");
  vault.storage.failWrites = new Error("full");
  expect(await vault.saveThought(vault.getDraft())).toBe("failed");
  vault.storage.failWrites = null;
  // Both calls start before either has finished, so the second has to join the first one's save.
  // Two separate saves would leave the text in the list twice.
  const twice = [vault.saveThought(vault.getDraft()), vault.saveThought(vault.getDraft())];
  expect(await Promise.all(twice)).toEqual(["saved", "saved"]);
  expect(vault.texts()).toEqual(["أتصل بأمي"]);
});

test.each([
  ["empties the field", "بطيئة", ""],
  ["leaves what was typed since", "أخرى", "أخرى"],
])("a save that lands after its limit keeps the thought and %s", async (_, typed, left) => {
  const vault = await open();
  const release = vault.storage.holdWrites();
  vault.updateDraft("بطيئة");
  const saving = vault.saveThought("بطيئة");
  // Long enough for the caller to stop waiting, while the write itself is still held and lands
  // only after release.
  await pass(8000);
  expect(await saving).toBe("failed");
  // The first case sets the text that is already there, which does not count as typing on, so the
  // late save may empty the field. The second sets another text, which has to survive.
  vault.updateDraft(typed);
  release();
  await pass();
  expect([vault.texts(), vault.getDraft(), reminders().length]).toEqual([["بطيئة"], left, 1]);
});

test("the first save plans the one reminder, and seeing all thoughts ends it", async () => {
  const vault = await open();
  await vault.saveThought("أولى");
  await pass(10 * MINUTE);
  await vault.saveThought("ثانية");
  await vault.dismissSuggestions([vault.entries()[0]!.key]);
  await pass();
  // Still 45, not 55: the save at minute 10 finds a reminder pending and plans no other. One
  // thought remains unseen, so dismissing the first does not end it.
  expect([reminders(), vault.state.get().isReminderPending]).toEqual([[45], true]);
  expect(vault.getSuggestions(Date.now()).map(({ text }) => text)).toEqual(["ثانية"]);

  await vault.dismissSuggestions([vault.entries()[1]!.key]);
  await pass();
  expect(reminders()).toEqual([]);
  expect(JSON.parse(vault.storage.entries.get(KEY)!).reminderAt).toBeNull();
  expect(vault.state.get().isReminderPending).toBe(false);
});

test("nothing waits for an open permission question, and its late reminder is taken back", async () => {
  const allow = leaveQuestionOpen();
  const vault = await open();
  await vault.saveThought("فكرة", "a");
  await pass();
  // Dismissing takes the key from the merged list, with its prefix; completing takes the bare id.
  expect(await vault.dismissSuggestions(["vault:a"])).toBe(true);
  expect(await vault.dismissSuggestions(["vault:a"])).toBe(true);
  expect(await vault.completeThought("a")).toBe(true);
  // Permission arrives only after the thought is gone, so whatever the waiting save then plans
  // must not remain.
  allow();
  await pass();
  expect(reminders()).toEqual([]);
});

test("a thought saved while the old reminder is being cancelled gets a new one", async () => {
  const vault = await open();
  await vault.saveThought("أولى", "a");
  await pass(10 * MINUTE);
  // Taken before the spy goes in; calling notifications.cancel from the mock would call the mock
  // again.
  const { cancel } = notifications;
  jest.spyOn(notifications, "cancel").mockImplementation(async (id) => {
    await new Promise((resolve) => setTimeout(resolve, 10));
    await cancel(id);
  });
  await vault.dismissSuggestions(["vault:a"]);
  await vault.saveThought("ثانية");
  await pass(100);
  // The second thought was saved at minute 10, so its reminder falls at 10 + 45 = 55. Rounding
  // absorbs the few milliseconds that the slow cancel adds.
  expect(reminders().map(Math.round)).toEqual([55]);
});

test("planning moves a thought once: a saved one to today, a parked one to no day", async () => {
  const vault = await open();
  await vault.saveThought("محفوظة", "a");
  await updateParkedThoughts(() => [parkedThought("b")]);
  await pass();
  vault.storage.failWrites = new Error("full");
  expect(await vault.addThoughtToPlanning("a")).toBe("failed");
  // The failed move leaves the thought in place. Both were made at the same fake time, so the keys
  // decide the order: "parked:b" before "vault:a".
  expect(vault.texts()).toEqual(["b", "محفوظة"]);
  vault.storage.failWrites = null;

  // The list is doubled to b, a, b, a, so each thought is moved twice at once; the first attempt
  // succeeds and the repeat fails.
  const attempts = [...vault.entries(), ...vault.entries()].map(vault.planSavedThought);
  expect(await Promise.all(attempts)).toEqual(["added", "added", "failed", "failed"]);
  const days = [...vault.intentions].map(([id, { scheduledDate }]) => [id, scheduledDate]);
  expect(days).toEqual([
    ["a", "2026-03-02"],
    ["parked-b", null],
  ]);
  expect(vault.texts()).toEqual([]);
});

test("forty thoughts can be parked, and a damaged list stays as it is", async () => {
  await updateParkedThoughts(() => Array.from({ length: 40 }, (_, index) => parkedThought(`${index}`)));
  // The list may hold exactly 40; the 41st makes the update throw before anything is written, so
  // the 40 are still there afterwards.
  await expect(updateParkedThoughts((all) => [...all, parkedThought("x")])).rejects.toThrow("parked_full");
  expect(await readParkedThoughts()).toHaveLength(40);

  keyValueStore.entries.set(PARKED_THOUGHTS_STORAGE_KEY, "{}");
  // The change would give a valid empty list, but the stored value is no array, so the update
  // fails on reading and does not replace it.
  await expect(updateParkedThoughts(() => [])).rejects.toThrow("Invalid parked thoughts");
  const vault = await open();
  // The vault's own record is sound, so it is ready; the damaged parked list alone raises the load
  // error and holds suggestions back.
  expect(vault.state.get()).toMatchObject({ isReady: true, hasLoadError: true, suggestionsReady: false });
});
