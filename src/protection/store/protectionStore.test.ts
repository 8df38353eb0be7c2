/*
 * Runs the whole store against a fake module, in-memory storage and a fake clock, and checks what
 * ends up blocked as well as what the state claims. prepare seeds the storage and grants the
 * permission, and its open starts a store on them, stopping the one before. follow goes further
 * and drives a real timer, passing its snapshots on as the app would. The stop function of the
 * running store is shared by the whole suite, so that no subscription or timer outlives its test.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { createPhone, MINUTE, type Phone } from "@/timer/engine/testTimer";
import { createFakeProtection } from "@tests/protection/fakeProtection";
import { createProtectionStore, FOCUS_PROTECTION_STORAGE_KEY as KEY } from "./protectionStore";

/**
 * Even with 0 ms this lets pending promises and due timers run, which the store needs after calls
 * it does not wait for.
 */
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
/**
 * A function, because the end is counted from the fake clock: each call gives a new round of 25
 * minutes from that moment.
 */
const focus = () =>
  ({ phase: "focus", status: "running", cycleInProgress: true, endsAt: Date.now() + 25 * MINUTE }) as const;
const idle = { phase: "focus", status: "idle", cycleInProgress: false, endsAt: null } as const;
const night = { enabled: true, startMinute: 1320, endMinute: 360, listId: "basic", weekdays: [1] };
/**
 * Replaced by each open. It can run more than once for the same store, as when a test stops early
 * and afterEach follows.
 */
let stop = () => {};

beforeEach(() => void jest.useFakeTimers({ now: new Date("2026-03-02T09:00") }));
afterEach(() => stop());

function prepare(settings: object = {}) {
  const storage = createMemoryKeyValueStore();
  const lists = [
    { id: "basic", androidPackages: ["a.app"] },
    { id: "other", androidPackages: ["b.app"] },
  ];
  // The given settings come last, so they can also replace the lists.
  storage.entries.set(KEY, JSON.stringify({ version: 1, lists, ...settings }));
  const fake = createFakeProtection();
  fake.grant();
  // Opening again on the same storage and fake stands for a restart of the app: the store's memory
  // is new, while the stored settings and the module's session remain.
  async function open() {
    stop();
    const store = createProtectionStore(fake.module, "android", storage);
    stop = store.start();
    await settle();
    return store.protection.get;
  }
  return { storage, fake, open };
}

/** What the module holds after each step: "-" nothing, else the minute it ends at; "!" committed, "∞" no end. */
async function follow(settings: object, phone: Phone, steps: (() => unknown)[]): Promise<string> {
  const { fake, open } = prepare(settings);
  const get = await open();
  await phone.open();
  const begin = Date.now();
  const seen: string[] = [];
  // No snapshot equals the empty string, so the first step is sent whatever it holds.
  let told = "";
  for (const step of steps) {
    await step();
    const { phase, status, isCycleInProgress: cycleInProgress, phaseEndsAt: endsAt } = phone.view;
    const snapshot = { phase, status, cycleInProgress, endsAt };
    // Home tells only of changes.
    if (JSON.stringify(snapshot) !== told) await get().syncTimerProtection(snapshot);
    told = JSON.stringify(snapshot);
    await settle();
    const sent = fake.device.session!;
    const isBlocking = fake.blocked().length > 0;
    // Rounding absorbs the odd second that some steps add to get past an end.
    const end = sent.endsAt === null ? "∞" : Math.round((sent.endsAt - begin) / MINUTE);
    seen.push(isBlocking ? `${end}${sent.commitmentMode ? "!" : ""}` : "-");
    // The state must agree with the module after each step, not just at the last one.
    expect(get().isSessionProtectionActive).toBe(isBlocking);
  }
  return seen.join(" ");
}

const committed = { commitmentModeEnabled: true };
const withBreaks = { ...committed, blockDuringBreaks: true };

// Traced for the plain settings: a round started at 0 ends at 25, and the pause keeps that end.
// Resuming at minute 2 moves it to 27, and five added minutes to 32. The skip to the break lifts
// the protection and the undo brings back 32. With commitment the skip lifts nothing, as 32 was
// promised. Once minute 32 has passed, only blockDuringBreaks covers the break, to 37. The round
// that then waits is held without an end until the reset.
test.each([
  [{}, "25 25 27 32 - 32 - - -"],
  [committed, "25! 25! 27! 32! 32! 32! - ∞ -"],
  [withBreaks, "25! 25! 27! 32! 32! 32! 37! ∞ -"],
])("the module follows the real timer with %j", async (settings, expected) => {
  const phone = createPhone();
  const seen = await follow(settings, phone, [
    () => phone.timer.toggleTimer(),
    () => phone.timer.toggleTimer(),
    () => settle(2 * MINUTE).then(() => phone.timer.toggleTimer()),
    () => phone.timer.addRunningFocusMinutesWithUndo(5),
    () => phone.timer.skipPhase(),
    () => phone.timer.undoPhaseSkip(),
    () => settle(30 * MINUTE + 1000),
    () => settle(5 * MINUTE),
    () => phone.timer.resetTimer(),
  ]);
  expect(seen).toBe(expected);
});

test.each([
  [{}, "25 - - -"],
  [committed, "25! 25! 25! ∞"],
  [withBreaks, "25! 25! 25! ∞"],
])("a round waits before and after the end of a skipped one with %j", async (settings, expected) => {
  const phone = createPhone();
  // The break is over by minute 6 and the skipped round's end, 25, has passed by minute 26. The
  // waiting round looks the same at both, so follow sends nothing at the last step: the "∞" comes
  // from the store, which finds the session ended and sends its last snapshot again.
  const seen = await follow(settings, phone, [
    () => phone.timer.toggleTimer(),
    () => phone.timer.skipPhase(),
    () => settle(6 * MINUTE),
    () => settle(20 * MINUTE),
  ]);
  expect(phone.view).toMatchObject({ phase: "focus", status: "idle", isCycleInProgress: true });
  expect(seen).toBe(expected);
});

test.each([
  [{}, "∞ ∞ ∞ - ∞ ∞ -"],
  [committed, "∞ ∞ ∞ - ∞ ∞ -"],
  [withBreaks, "∞ ∞ ∞ 15! 15! ∞ -"],
])("the open timer stays protected past the end of a break cut short with %j", async (settings, expected) => {
  const phone = createPhone({ settings: { ...createVererazuSettings("balanced"), timerKind: "open" } });
  // A timer that counts up has no end to commit to, hence "∞" without "!". The break begins at
  // minute 10 and runs to 15. When blocking covers breaks, the next round is lent that 15, and at
  // minute 16 the store must have renewed the session without an end.
  const seen = await follow(settings, phone, [
    () => phone.timer.toggleTimer(),
    () => settle(10 * MINUTE).then(() => phone.timer.toggleTimer()),
    () => phone.timer.toggleTimer(),
    () => phone.timer.startOpenBreak(5, false),
    () => phone.timer.skipPhase() && phone.timer.startNextFocusRound(),
    () => settle(6 * MINUTE),
    () => phone.timer.resetTimer(),
  ]);
  expect(seen).toBe(expected);
});

test("settings that cannot be read are neither written over nor sent, until a retry reads them", async () => {
  const { storage, fake, open } = prepare();
  const stored = storage.entries.get(KEY);
  storage.failReads = new Error("busy");
  const get = await open();
  expect(get()).toMatchObject({ isReady: true, hasPersistenceError: true });
  expect(get().addList("جديدة")).toBeNull();
  // Nothing is sent, but syncTimerProtection keeps the snapshot, so the retry below can start the
  // session without another word from the timer.
  await get().syncTimerProtection(focus());
  await get().refreshNativeStatus();
  await settle();
  expect(storage.entries.get(KEY)).toBe(stored);
  expect(fake.calls.filter((call) => call !== "getStatusAsync")).toEqual([]);

  storage.failReads = null;
  await get().retryPersistence();
  await settle();
  expect(get().hasPersistenceError).toBe(false);
  expect(fake.blocked()).toEqual(["a.app"]);
});

test("a module that never answers does not hold up the start", async () => {
  const { fake, open } = prepare();
  await settle();
  fake.hangNext("getStatusAsync");
  const get = await open();
  expect(get().isReady).toBe(false);
  // As long as NATIVE_STATUS_READ_TIMEOUT_MS. The read then gives the default status, and the
  // start goes on with it.
  await settle(5000);
  expect(get()).toMatchObject({ isReady: true, nativeStatus: { platformAvailable: false } });
});

test("a missing module is no error", async () => {
  const { protection, start } = createProtectionStore(null, "web", createMemoryKeyValueStore());
  stop = start();
  await settle();
  // The session call does fail here, but a failure counts only if protection was wanted or the
  // platform is available.
  await protection.get().syncTimerProtection(idle);
  expect(protection.get()).toMatchObject({ isReady: true, hasNativeProtectionError: false });
});

test("changes during a round reach the module, and its events set off no further session", async () => {
  const { fake, open } = prepare();
  const get = await open();
  await get().syncTimerProtection(focus());
  get().setActiveList("other");
  await settle();
  expect(fake.blocked()).toEqual(["b.app"]);
  get().setEnabledForFocusSessions(false);
  await settle(MINUTE);
  expect(fake.blocked()).toEqual([]);
  // One for the round, one for the new list and one for switching off. A status read that answered
  // each event with another session would push the count up during the minute above.
  expect(fake.device.sessionsSent).toHaveLength(3);
});

test("nothing weakens a commitment, not a restart either, even when its first status read fails", async () => {
  const { fake, open } = prepare({ commitmentModeEnabled: true, blockDuringBreaks: true });
  const round = focus();
  await (await open())().syncTimerProtection(round);
  // With its first read failed, the new store cannot know of the commitment. It therefore holds
  // back the snapshot of the running cycle, since a session call could end what the module still
  // keeps.
  fake.failNext("getStatusAsync");
  await (await open())().syncTimerProtection(round);
  const get = await open();
  await get().syncTimerProtection(round);
  const before = get().settings;
  get().setEnabledForFocusSessions(false);
  get().setCommitmentModeEnabled(false);
  get().setBlockDuringBreaks(false);
  get().setActiveList("other");
  get().setAndroidPackages("basic", []);
  get().deleteList("other");
  // Compared by identity: save builds a new object, so even a change to equal values would show.
  expect(get().settings).toBe(before);
  // Adding a list takes nothing away, so it is allowed during a commitment, and the configuration
  // it sends must leave the blocking as it is.
  get().addList("فارغة");
  await settle();
  expect(fake.blocked()).toEqual(["a.app"]);
  expect(fake.device.sessionsSent.every(({ active }) => active)).toBe(true);
  // The end of the cycle, unlike a change of settings, does release the commitment.
  await get().syncTimerProtection(idle);
  expect(get().isCommitmentLocked).toBe(false);
});

test("a status read that began before a session call does not undo it", async () => {
  const { fake, open } = prepare();
  const get = await open();
  const release = fake.hangNext("getStatusAsync");
  const read = get().refreshNativeStatus();
  // Without its event, so that no newer read overtakes the late one.
  stop();
  await get().syncTimerProtection(focus());
  // The late answer describes the time before the session. As a session call was answered in
  // between, refreshNativeStatus drops it and reads again.
  release();
  await read;
  expect(get().isSessionProtectionActive).toBe(true);
});

test("a refused call claims nothing and can be retried; a pause that outlasts the end has stopped it", async () => {
  const { fake, open } = prepare();
  const get = await open();
  fake.failNext("setSessionAsync", "refuses");
  await get().syncTimerProtection(focus());
  expect(get()).toMatchObject({ isSessionProtectionActive: false, hasNativeProtectionError: true });
  // The retry sends the configuration first, then the last snapshot, which was kept although its
  // call was refused.
  await get().retryNativeProtection();
  expect(get()).toMatchObject({ isSessionProtectionActive: true, hasNativeProtectionError: false });
  // The pause has no end of its own, so the module keeps the round's 25 minutes and ends the
  // session by minute 26. A paused round is not renewed, which leaves the stop to be reported.
  await get().syncTimerProtection({ ...focus(), status: "paused", endsAt: null });
  await settle(26 * MINUTE);
  expect(get()).toMatchObject({ isSessionProtectionActive: false, hasSessionProtectionStopped: true });
  await get().syncTimerProtection(focus());
  expect(get().hasSessionProtectionStopped).toBe(false);
});

test("a round that was lent the end of an earlier commitment stays protected past it", async () => {
  const { fake, open } = prepare({ commitmentModeEnabled: true });
  const get = await open();
  await get().syncTimerProtection(focus());
  fake.withdraw();
  await settle(5 * MINUTE);
  // Possible because the state holds no active session while the permission is missing, and so no
  // locked commitment.
  get().setCommitmentModeEnabled(false);
  await get().syncTimerProtection(focus());
  fake.grant();
  // This is minute 27: past the first round's end at 25, but before the second's at 30, so the
  // blocking must have been renewed.
  await settle(22 * MINUTE);
  expect(fake.blocked()).toEqual(["a.app"]);
});

test("an allowance that runs out is noticed without an event", async () => {
  const { fake, open } = prepare();
  const get = await open();
  fake.allowFor(5);
  await settle();
  expect(get().isProtectionTemporarilyPaused).toBe(true);
  // The 250 ms match AFTER_END_MS, the margin planNextRead adds before it asks the module again.
  await settle(5 * MINUTE + 250);
  expect(get().isProtectionTemporarilyPaused).toBe(false);
});

test("a deleted schedule comes back in its place, unless another has changed since", async () => {
  const get = await prepare().open();
  const [first, second] = [get().addSchedule(night)!, get().addSchedule(night)!];
  get().deleteSchedule(first);
  await settle();
  expect(get().restoreDeletedSchedule(first)).toBe(true);
  expect(get().settings.schedules.map(({ id }) => id)).toEqual([first, second]);
  get().deleteSchedule(first);
  // Changing the other schedule makes the remembered deletion stale, so restoring is refused.
  get().updateSchedule({ ...night, id: second, enabled: false });
  expect(get().restoreDeletedSchedule(first)).toBe(false);
});
