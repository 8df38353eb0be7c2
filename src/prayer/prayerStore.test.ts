/*
 * Drives the store as the app does, through its signal, with the real reconciler and storage code
 * on top of faked platform modules. A test opens the store with or without a stored record,
 * changes preferences or moves the app between background and front, and then compares the
 * published state with what is stored and pending. Timers are faked, so hourly renewal and time
 * limits pass only when a test advances the clock.
 */
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { createPrayerReconciler } from "./notifications/reconcilePrayerNotifications";
import { loadPrayerPreferences, PRAYER_STORAGE_KEY, savePrayerPreferences } from "./prayerStorage";
import { createPrayerStore } from "./prayerStore";
import { places, testPreferences } from "./testPlaces";
import type { PrayerPreferences } from "./times/prayerPreferences";

const HOUR = 3_600_000;
const UNASKED = { granted: false, canAskAgain: true, status: "undetermined" } as const;
const quiet = testPreferences({ notificationsEnabled: false });
/**
 * Advancing by nothing lets waiting promises and timers that are due run, while the clock stays
 * where it is.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
let stop: () => void;

/**
 * The record is saved before the store starts, so that the first load finds it. The answer is the
 * signal's getter, not a snapshot: a test calls it again to see the newest state.
 */
async function open(stored?: PrayerPreferences) {
  if (stored) await savePrayerPreferences(stored);
  const store = createPrayerStore(createPrayerReconciler());
  stop = store.start();
  await settle();
  return store.reminders.get;
}

beforeEach(() => {
  jest.useFakeTimers({ now: new Date("2026-03-02T09:00") });
  jest.restoreAllMocks();
  notifications.reset();
  keyValueStore.reset();
  moveApp("active");
});
// Without this the hourly timer and the listener for returns would live on into the next test.
afterEach(() => stop());

test("only a first place without a method brings its country's", async () => {
  const prayer = await open();
  expect(keyValueStore.entries.size).toBe(0);
  // A list without prayers does not parse, so the change is refused before it is shown or saved.
  expect(await prayer().update({ prayers: [] })).toBe(false);
  await prayer().update({ location: places.mecca });
  // The second place leaves the method alone, so Mecca's is still stored after the move to Cairo.
  await prayer().update({ location: places.cairo });
  expect((await loadPrayerPreferences()).method).toBe("umm-al-qura");
  await prayer().update({ location: null });
  // The place was removed, so this one is a first place again, but a method named in the same
  // change wins over the country's.
  await prayer().update({ location: places.cairo, method: "qatar" });
  expect(prayer().preferences.method).toBe("qatar");
});

test("of two quick changes the later one is answered, stored and scheduled", async () => {
  const prayer = await open(testPreferences());
  // Both are called before either save can end, so the first finds itself overtaken and answers
  // false, even though its save went through.
  const answers = [prayer().update({ prayers: ["fajr"] }), prayer().update({ prayers: ["isha"] })];
  expect(prayer()).toMatchObject({ status: "saving", preferences: { prayers: ["isha"] } });
  expect(await Promise.all(answers)).toEqual([false, true]);
  expect((await loadPrayerPreferences()).prayers).toEqual(["isha"]);
  const pending = [...notifications.planned.values()];
  // One isha a day for the eight days that are calculated ahead, well below the limit of 35.
  expect(pending.map(({ content }) => content.data.prayer)).toEqual(Array(8).fill("isha"));
  expect(prayer()).toMatchObject({ status: "idle", scheduledUntil: pending.at(-1)!.at });
});

test("notifications are switched on, though the return from the question refreshes them meanwhile", async () => {
  notifications.current = UNASKED;
  const prayer = await open(quiet);
  const { schedule } = notifications;
  // Plays the return to the app just as the first notification is scheduled. The refresh overtakes
  // that job, so the 35 come from the newer one, for which enableNotifications has to wait.
  jest.spyOn(notifications, "schedule").mockImplementationOnce((...request) => {
    moveApp("active");
    return schedule(...request);
  });
  // The second call finds the first still running and gives false at once, so the question appears
  // a single time.
  expect(await Promise.all([prayer().enableNotifications(), prayer().enableNotifications()])).toEqual([
    true,
    false,
  ]);
  expect(notifications.timesAsked).toBe(1);
  expect(notifications.planned.size).toBe(35);
});

test("a refusal shows until the permission is given in the system's settings", async () => {
  notifications.current = UNASKED;
  notifications.answer = { granted: false, canAskAgain: false, status: "denied" };
  const prayer = await open(quiet);
  expect(await prayer().enableNotifications()).toBe(false);
  moveApp("active");
  await settle();
  // The refresh itself succeeds, as quiet preferences want no notifications; the error stays
  // because the store remembers the refusal.
  expect(prayer()).toMatchObject({ notificationError: texts.notificationError, preferences: quiet });
  notifications.current = { granted: true, canAskAgain: true, status: "granted" };
  moveApp("active");
  await settle();
  // The permission removes the error but does not switch notifications on; that still takes
  // another request.
  expect(prayer()).toMatchObject({ notificationError: null, preferences: quiet });
});

test("an answer that comes after another change switches nothing on", async () => {
  const prayer = await open(quiet);
  const enabling = prayer().enableNotifications();
  // Replaces the preferences while the permission is still being read. The answer belongs to the
  // earlier ones and is dropped.
  await prayer().update({ enabled: false });
  expect(await enabling).toBe(false);
  expect(prayer().preferences.notificationsEnabled).toBe(false);
});

test("a blocked channel is not reported as scheduled", async () => {
  jest.spyOn(notifications, "channelImportance").mockResolvedValue("none");
  const prayer = await open(quiet);
  // Permission and save both succeed here. The answer is still false, because the reconciler fails
  // at the blocked channel and nothing is scheduled for the new preferences.
  expect(await prayer().enableNotifications()).toBe(false);
  expect(prayer()).toMatchObject({ notificationError: texts.notificationError, scheduledUntil: null });
});

test("a device without notifications is never asked, and has no error of its own", async () => {
  Object.assign(notifications, { supported: false, current: UNASKED });
  const prayer = await open(quiet);
  expect(prayer().notificationError).toBeNull();
  expect(await prayer().enableNotifications()).toBe(false);
  // The permission would still allow a question, but missing support is noticed before it is read.
  expect(notifications.timesAsked).toBe(0);
});

test("switching off cancels although the save fails, and a retry saves", async () => {
  const prayer = await open(testPreferences());
  keyValueStore.failWrites = new Error("full");
  // The notifications are cancelled before the save is tried. The ledger cannot be written either,
  // which is why the error for notifications is checked after the retry as well.
  expect(await prayer().update({ enabled: false })).toBe(false);
  await settle();
  expect(prayer()).toMatchObject({ status: "error", error: texts.saveError, scheduledUntil: null });
  expect(notifications.planned.size).toBe(0);
  keyValueStore.failWrites = null;
  // The shown preferences were never saved, so the retry saves them instead of loading the old
  // ones over them.
  prayer().retry();
  await settle();
  expect(prayer()).toMatchObject({ status: "idle", error: null, notificationError: null });
  expect((await loadPrayerPreferences()).enabled).toBe(false);
});

test("a save that hangs is an error after five seconds", async () => {
  const prayer = await open(quiet);
  jest
    .spyOn(keyValueStore, "setItem")
    .mockImplementationOnce(() => new Promise((done) => setTimeout(done, 6000)));
  const answer = prayer().update({ madhab: "hanafi" });
  // The write would end after 6000 ms, but the store stops waiting after 5000 and reports the
  // error.
  await jest.advanceTimersByTimeAsync(6000);
  expect(await answer).toBe(false);
  expect(prayer().error).toBe(texts.saveError);
});

test.each(["{", '{"version":2,"preferences":{}}', '{"version":1,"preferences":{}}'])(
  "the record %s stays as it is, with nothing pending, until it can be read",
  async (text) => {
    await open(testPreferences());
    // Stopping the store cancels nothing, so 35 notifications are still pending when the next one
    // meets the bad record.
    stop();
    const good = keyValueStore.entries.get(PRAYER_STORAGE_KEY)!;
    keyValueStore.entries.set(PRAYER_STORAGE_KEY, text);
    const prayer = await open();
    expect(prayer()).toMatchObject({ ready: true, status: "error", error: texts.saveError });
    // Nothing has been loaded, so a change is refused; otherwise it would write over a record that
    // may only be too new.
    expect(await prayer().update({ enabled: true })).toBe(false);
    expect(notifications.planned.size).toBe(0);
    expect(keyValueStore.entries.get(PRAYER_STORAGE_KEY)).toBe(text);

    keyValueStore.entries.set(PRAYER_STORAGE_KEY, good);
    prayer().retry();
    // With nothing loaded, a retry reads again instead of saving, and ready falls back to false
    // until that ends.
    expect(prayer().ready).toBe(false);
    await settle();
    expect(prayer()).toMatchObject({ ready: true, error: null });
    expect(notifications.planned.size).toBe(35);
  },
);

test("the batch is renewed hourly in front, and at the return from the background", async () => {
  const prayer = await open(testPreferences());
  const first = prayer().scheduledUntil!;
  await jest.advanceTimersByTimeAsync(24 * HOUR);
  const second = prayer().scheduledUntil!;
  // The batch moves on by the five prayers of a day and ends with the same prayer a day later. Its
  // time shifts by minutes, hence the tolerance of half an hour.
  expect((second - first) / HOUR).toBeCloseTo(24, 0);
  moveApp("background");
  await jest.advanceTimersByTimeAsync(24 * HOUR);
  // The hourly timer goes on in the background, but it renews only while the app is active.
  expect(prayer().scheduledUntil).toBe(second);
  moveApp("active");
  await settle();
  expect((prayer().scheduledUntil! - second) / HOUR).toBeCloseTo(24, 0);
});
