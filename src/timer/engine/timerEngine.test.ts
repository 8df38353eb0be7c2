/*
 * Runs the whole timer engine on a simulated phone whose time, sleep, app state, storage and
 * alerts the tests control. A test opens the phone first, because the controls do nothing until
 * the saved session has been restored. It then presses the controls, lets time pass or kills and
 * reopens the app, and compares state, view, events and alerts with what a user should find. Fake
 * timers make the times exact to the millisecond.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { moveApp } from "@/platform/appState.fake";
import { playedHaptics } from "@/platform/haptics.fake";
import { MINUTE, createPhone } from "./testTimer";

/**
 * Lies 400 ms past a full second, so a countdown that followed the seconds of the wall clock
 * instead of its own end would be noticed.
 */
const START = Date.parse("2026-03-05T08:00:00.400Z");

// App state and played haptics are shared by the tests, so both are put back before each one.
beforeEach(() => {
  jest.useFakeTimers({ now: START });
  moveApp("active");
  playedHaptics.length = 0;
});
afterEach(() => jest.useRealTimers());

test("a cycle runs to the second and tells of each end once", async () => {
  const phone = createPhone();
  await phone.open();
  phone.timer.toggleTimer();
  // One millisecond before the end the countdown still shows 1, as a started second counts in
  // full. The next millisecond ends the round.
  await phone.pass(25 * MINUTE - 1);
  expect(phone.state).toMatchObject({ phase: "focus", remainingSeconds: 1 });
  await phone.pass(1);
  expect(phone.state).toMatchObject({ phase: "shortBreak", status: "running", remainingSeconds: 300 });
  expect(phone.alerts.announcedEnd).not.toBeNull();
  await phone.pass(5 * MINUTE);
  // The break starts by itself, but the second round waits for the user.
  expect(phone.state).toMatchObject({ phase: "focus", status: "idle", currentRound: 2 });

  // 31 minutes cover 25 of focus, 5 of break and one spare. The fourth round is the last and ends
  // the cycle, so the timer is back at round 1.
  for (let round = 2; round <= 4; round += 1) {
    phone.timer.toggleTimer();
    await phone.pass(31 * MINUTE);
  }
  expect(phone.view).toMatchObject({ isCycleInProgress: false, currentRound: 1, completedRounds: 0 });
  const observed = phone.eventsNamed("onFocusRoundObserved").map(([, round]) => round);
  expect(observed).toMatchObject([
    { cycleSeed: START, round: 1, final: false, foreground: true, completedAt: START + 25 * MINUTE },
    { cycleSeed: START, round: 2, final: false },
    { cycleSeed: START, round: 3, final: false },
    { cycleSeed: START, round: 4, final: true },
  ]);
  // The third argument tells whether the round continues a cycle, which is false for the first one
  // alone.
  expect(phone.eventsNamed("onFocusSessionStarted").map(([, , continuing]) => continuing)).toEqual([
    false,
    true,
    true,
    true,
  ]);
  expect(phone.eventsNamed("onFocusCycleCompleted")).toHaveLength(1);
  expect(phone.eventsNamed("onSoundCueRequested").map(([, cue]) => cue)).toEqual([
    "regularRoundCompleted",
    "shortBreakCompleted",
    "regularRoundCompleted",
    "shortBreakCompleted",
    "regularRoundCompleted",
    "shortBreakCompleted",
    "cycleCompleted",
  ]);
});

test("the countdown changes on the second for as long as it runs, and nothing else is redrawn", async () => {
  const phone = createPhone();
  await phone.open();
  phone.timer.toggleTimer();
  // The end is fixed while the phase runs, so the distance to it shows whether a change came on
  // the second.
  const end = phone.view.phaseEndsAt!;
  phone.shownSeconds.length = 0;
  const lateness: number[] = [];
  let otherChanges = 0;
  phone.engine.time.subscribe(() => lateness.push((end - Date.now()) % 1000));
  phone.engine.view.subscribe(() => (otherChanges += 1));

  await phone.pass(5 * MINUTE);
  // The first change comes after one second: 300 values, from 1499 down to 1200.
  expect(phone.shownSeconds).toEqual(Array.from({ length: 300 }, (_, second) => 1499 - second));
  expect(new Set(lateness)).toEqual(new Set([0]));
  // Ticks go through showSeconds, which sets the time signal and leaves the view alone.
  expect(otherChanges).toBe(0);
});

test("setting the device's clock does not change what a phase has left", async () => {
  const phone = createPhone();
  await phone.open();
  phone.timer.toggleTimer();
  await phone.pass(15 * MINUTE);
  for (const change of [60 * MINUTE, -180 * MINUTE]) {
    phone.setClock(change);
    // Leaves room for the next tick, which notices the jump; both jumps are far above the
    // tolerance of 2000 ms.
    await phone.pass(1500);
    expect(phone.alerts.announcedEnd).toBe(phone.view.phaseEndsAt);
  }
  // 15 minutes and twice 1.5 seconds have passed: 1500 - 903 = 597.
  expect(phone.state).toMatchObject({ phase: "focus", remainingSeconds: 597 });
  await phone.pass(597_000);
  expect(phone.state.phase).toBe("shortBreak");
});

// An open focus has no end to move, so its start has to follow the clock. 60 seconds and twice 2
// make 64.
test("setting the device's clock does not change what an open focus has counted", async () => {
  const phone = createPhone({ settings: { ...createVererazuSettings("balanced"), timerKind: "open" } });
  await phone.open();
  phone.timer.toggleTimer();
  await phone.pass(MINUTE);
  for (const change of [60 * MINUTE, -180 * MINUTE]) {
    phone.setClock(change);
    await phone.pass(2000);
  }
  expect(phone.state.elapsedSeconds).toBe(64);
});

test.each([
  ["running", 0, "restoreTimerNotificationsAsync"],
  ["paused", 1, "syncPausedTimerLiveStatusAsync"],
  ["paused", 1, "cancelLeftoverTimerAlertsAsync"],
])("a %s timer that is restored behind the front sees to its alerts (%#)", async (_, pauses, alert) => {
  const phone = createPhone();
  await phone.open();
  phone.timer.toggleTimer();
  if (pauses) phone.timer.toggleTimer();
  await phone.pass(1000);
  phone.kill();
  moveApp("background");
  // Forgets the calls made before the kill, so that a match can come only from the restore.
  phone.alerts.calls.length = 0;
  await phone.open();
  expect(phone.alerts.calls).toContain(alert);
});

test("rounds that ended while the app was killed count once, at their real end, without a sound", async () => {
  const phone = createPhone({
    settings: { ...createVererazuSettings("balanced"), autoStartFocusRounds: true },
  });
  await phone.open();
  phone.timer.toggleTimer();
  await phone.pass(10 * MINUTE);
  phone.kill();
  phone.takeEvents();
  playedHaptics.length = 0;

  // With the 10 minutes before the kill this makes 60: focus to 25, break to 30, focus to 55,
  // break to 60.
  phone.sleep(50 * MINUTE);
  await phone.open();
  // Two rounds and two breaks fill the hour since the start; the third round begins now.
  expect(phone.state).toMatchObject({ phase: "focus", currentRound: 3, remainingSeconds: 1500 });
  const firstEnd = START + 25 * MINUTE;
  // Round 1 had started before the kill, so just its end is reported. Round 2 began and ended
  // unseen, so its start event carries the following phase and the end at minute 55. The last
  // event starts round 3.
  expect(phone.takeEvents().filter(([name]) => name !== "onFocusSessionProgress")).toEqual([
    [
      "onFocusRoundObserved",
      {
        cycleSeed: START,
        round: 1,
        final: false,
        foreground: false,
        completedAt: firstEnd,
        durationSeconds: 1500,
        kind: "structured",
        reopened: false,
      },
    ],
    ["onFocusRoundCompleted", 1500, "shortBreak", false, firstEnd, false],
    [
      "onFocusRoundObserved",
      {
        cycleSeed: START,
        round: 2,
        final: false,
        foreground: false,
        completedAt: firstEnd + 30 * MINUTE,
        durationSeconds: 1500,
        kind: "structured",
      },
    ],
    ["onFocusSessionStarted", 1500, true, "shortBreak", firstEnd + 30 * MINUTE],
    ["onFocusSessionStarted", 1500, true],
  ]);
  expect(playedHaptics).toEqual([]);

  // A second restore finds the rounds already counted and must not report them again.
  phone.kill();
  await phone.open();
  expect(phone.eventsNamed("onFocusRoundObserved", "onFocusRoundCompleted", "onFocusSessionStarted")).toEqual(
    [],
  );
  expect(phone.state).toMatchObject({ currentRound: 3, status: "running" });
});

test.each([
  ["counts through sleep", true],
  ["stands still in the background", false],
])(
  "a phase that ended in the background is complete and silent on return: a clock that %s",
  async (_, continuous) => {
    const phone = createPhone();
    if (!continuous) phone.services.readClock = () => ({ time: performance.now(), continuous });
    await phone.open();
    phone.timer.toggleTimer();
    moveApp("background");
    // The alert must be set while the app can still run, since nothing here runs during the sleep
    // that follows.
    await phone.pass(100);
    expect(phone.alerts.announcedEnd).toBe(START + 25 * MINUTE);
    phone.takeEvents();
    phone.sleep(28 * MINUTE);
    // Nothing is awaited after this, so catching up has to happen within the return itself. Of the
    // 30 minutes of focus and break about 28 are over, which leaves 120 seconds.
    moveApp("active");
    expect(phone.state).toMatchObject({ phase: "shortBreak", remainingSeconds: 120 });
    expect(phone.eventsNamed("onSoundCueRequested")).toEqual([]);
    // The round is dated at its planned end and marked as not in the foreground, although it is
    // handled on return.
    expect(phone.eventsNamed("onFocusRoundCompleted")).toEqual([
      ["onFocusRoundCompleted", 1500, "shortBreak", false, START + 25 * MINUTE, false],
    ]);
  },
);

test("a timer started and paused at once leaves no alert behind", async () => {
  const phone = createPhone();
  await phone.open();
  phone.timer.toggleTimer();
  await phone.pass(31 * MINUTE);
  // The next round clears the old alerts first and announces its end only then.
  phone.timer.startNextFocusRound();
  // Pauses while the clearing of the old alerts is still under way, which must keep the new end
  // from being announced.
  phone.timer.toggleTimer();
  moveApp("background");
  await phone.pass(MINUTE);
  expect(phone.state.status).toBe("paused");
  expect(phone.alerts.announcedEnd).toBeNull();

  moveApp("active");
  phone.timer.toggleTimer();
  await phone.pass(MINUTE);
  expect(phone.alerts.announcedEnd).toBe(phone.view.phaseEndsAt);
});

test.each([
  ["rejects", () => Promise.reject(new Error("The garden cannot be written"))],
  [
    "throws",
    () => {
      throw new Error("The garden is gone");
    },
  ],
  ["never ends", () => new Promise<void>(() => {})],
])("the timer is saved although the owner's own step %s", async (_, beforeSessionPersist) => {
  const phone = createPhone({ beforeSessionPersist });
  await phone.open();
  phone.timer.toggleTimer();
  // Longer than the 1500 ms a save waits for its owner, so even the step that never ends has been
  // given up before the kill.
  await phone.pass(5000);
  phone.kill();
  await phone.open();
  expect(phone.state).toMatchObject({ status: "running", remainingSeconds: 1495 });
});

test("a save that was held up does not bring back an older state", async () => {
  let release = () => {};
  const phone = createPhone({ beforeSessionPersist: () => new Promise<void>((done) => (release = done)) });
  await phone.open();
  phone.timer.toggleTimer();
  // Each call of the owner's step overwrites release, so the one that holds the first save is kept
  // here.
  const releaseFirst = release;
  phone.setOptions({ beforeSessionPersist: async () => {} });
  await phone.pass(200);
  phone.timer.toggleTimer();
  await phone.pass(10);
  // Only about 210 ms have passed, so the first save is let go by this call and not by its time
  // limit. If its record won, the timer would come back running.
  releaseFirst();
  await phone.pass(10);
  phone.kill();
  await phone.open();
  expect(phone.state.status).toBe("paused");
});

test("alerts and listeners that fail do not disturb the timer", async () => {
  const phone = createPhone({
    onFocusRoundObserved: () => {
      throw new Error("A broken listener");
    },
  });
  phone.alerts.fail = true;
  await phone.open();
  phone.timer.toggleTimer();
  await phone.pass(25 * MINUTE);
  expect(phone.state.phase).toBe("shortBreak");
  // This event follows the one whose listener throws, so it shows that emit() catches each failure
  // by itself.
  expect(phone.eventsNamed("onFocusRoundCompleted")).toHaveLength(1);
});

test("a storage that cannot be read is reported, and the saved timer is still there for the retry", async () => {
  const phone = createPhone();
  await phone.open();
  phone.timer.toggleTimer();
  await phone.pass(1000);
  phone.kill();
  phone.storage.failReads = new Error("Locked");
  await phone.open();
  expect(phone.view).toMatchObject({ hasRestoreError: true, isReady: false });
  // Pressed before the restore succeeded, this must do nothing; a save from here would replace the
  // stored timer.
  phone.timer.toggleTimer();
  phone.setOptions({ intention: "a render" });
  expect(phone.view.hasRestoreError).toBe(true);

  phone.storage.failReads = null;
  phone.timer.retryRestore();
  // Lets the pending promises finish without moving the time.
  await phone.pass(0);
  expect(phone.view).toMatchObject({ hasRestoreError: false, isReady: true, status: "running" });
});

test("new settings wait for the end of the cycle", async () => {
  // With a single round the first focus is also the last, so the cycle is over after 25 minutes.
  const phone = createPhone({
    settings: { ...createVererazuSettings("balanced"), roundsBeforeLongBreak: 1 },
  });
  await phone.open();
  phone.timer.toggleTimer();
  phone.setOptions({ settings: createVererazuSettings("flow") });
  expect(phone.view.runtimeSettings.modeId).toBe("balanced");
  await phone.pass(25 * MINUTE);
  // The waiting settings are taken over as soon as the cycle ends: 3000 seconds is the 50-minute
  // focus of the new mode.
  expect(phone.view).toMatchObject({ isCycleInProgress: false, phaseDurationSeconds: 3000 });
  expect(phone.view.runtimeSettings.modeId).toBe("flow");
});
