/*
 * Plays through whole timer sessions on a simulated phone with fake time, and checks the shown
 * state, the reported events and the announced end. Passing time keeps the app alive, while
 * killing it, sleeping and opening it again makes the timer catch up from what was saved. Time
 * stands still between two calls, so exact seconds and timestamps can be expected. Taking the
 * events just before a step leaves only what that step and later ones report.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { moveApp } from "@/platform/appState.fake";
import { FOCUS_EXTENSION_UNDO_DURATION_MS } from "./focusExtension";
import { PHASE_SKIP_UNDO_DURATION_MS } from "./phaseSkip";
import { MINUTE, type Phone, createPhone } from "./testTimer";

const START = Date.parse("2026-03-05T08:00:00Z");

beforeEach(() => {
  // Sets the clock as well as the timers, so the first cycle started without delay has START as
  // its seed.
  jest.useFakeTimers({ now: START });
  moveApp("active");
});
afterEach(() => jest.useRealTimers());

/**
 * Leaves the first round running from START; the changes override single settings of the chosen
 * mode.
 */
async function startFirstRound(modeId = "balanced", changes = {}): Promise<Phone> {
  const phone = createPhone({ settings: { ...createVererazuSettings(modeId), ...changes } });
  await phone.open();
  phone.timer.toggleTimer();
  return phone;
}

test("pausing keeps every second that is shown", async () => {
  const phone = await startFirstRound();
  // 899.8 s have passed and 600.2 s are left, shown as 601. The pause keeps that shown number, so
  // 899 s are reported as focused and the resumed round ends 601 s later, however long the pause
  // was.
  await phone.pass(15 * MINUTE - 200);
  phone.timer.toggleTimer();
  expect(phone.state).toMatchObject({ status: "paused", remainingSeconds: 601 });
  expect(phone.eventsNamed("onFocusSessionProgress", "onFocusPaused")).toEqual([
    ["onFocusSessionProgress", 899, true],
    ["onFocusPaused", { cycleSeed: START, round: 1, reopened: false }],
  ]);
  await phone.pass(120 * MINUTE);
  phone.timer.toggleTimer();
  expect(phone.view.phaseEndsAt).toBe(Date.now() + 601_000);
});

describe("a skip", () => {
  test("is final only after its notice, and until then the round can go on", async () => {
    const phone = await startFirstRound();
    await phone.pass(10 * MINUTE);
    expect(phone.timer.skipPhase()).toBe("shortBreak");
    expect(phone.view.focusRoundProgresses).toEqual([0.4]);
    // At exactly the length of the notice the skip can still be undone and nothing has been
    // reported.
    await phone.pass(PHASE_SKIP_UNDO_DURATION_MS);
    expect(phone.eventsNamed("onFocusRoundSkipped")).toEqual([]);
    expect(phone.timer.undoPhaseSkip()).toBe(true);
    // The round went on counting during the skip: 1500 less 600 and the 6 s of the notice leaves
    // 894. The second skip comes 1 s later, hence 607 focused seconds below.
    expect(phone.state).toMatchObject({ phase: "focus", remainingSeconds: 894 });
    await phone.pass(1000);
    expect(phone.alerts.announcedEnd).toBe(START + 25 * MINUTE);

    phone.timer.skipPhase();
    await phone.pass(PHASE_SKIP_UNDO_DURATION_MS * 2);
    expect(phone.eventsNamed("onFocusRoundSkipped", "onPhaseSkipCommitted")).toMatchObject([
      ["onFocusRoundSkipped", { cycleSeed: START, round: 1, focusedSeconds: 607, destination: "shortBreak" }],
      ["onPhaseSkipCommitted", { phase: "focus", nextPhase: "shortBreak", endedCycle: false }],
    ]);
    expect(phone.timer.undoPhaseSkip()).toBe(false);
  });

  test("that is still open when the page is left is final at the next start, as of its own moment", async () => {
    const phone = await startFirstRound();
    await phone.pass(MINUTE);
    phone.timer.skipPhase();
    await phone.pass(1000);
    // Two starts show that the skip is reported once and that the break counts from the skip
    // itself: 300 less 1, 60 and 60 gives 179.
    for (const _ of [1, 2]) {
      phone.kill();
      phone.sleep(MINUTE);
      await phone.open();
    }
    expect(phone.state).toMatchObject({ phase: "shortBreak", status: "running", remainingSeconds: 179 });
    expect(phone.eventsNamed("onFocusRoundSkipped")).toMatchObject([
      ["onFocusRoundSkipped", { focusedSeconds: 60 }],
    ]);
  });

  test("that was undone stays undone at the next start", async () => {
    const phone = await startFirstRound();
    await phone.pass(MINUTE);
    phone.timer.skipPhase();
    await phone.pass(1000);
    phone.timer.undoPhaseSkip();
    // Moves no time, but lets pending work such as the save after the undo run before the app is
    // killed.
    await phone.pass(0);
    phone.kill();
    await phone.open();
    expect(phone.state).toMatchObject({ phase: "focus", status: "running", remainingSeconds: 1439 });
  });

  test("does not hold back what happened just before it", async () => {
    const phone = await startFirstRound();
    // Each save now waits half a second, so the round's completion is still being saved when its
    // break is skipped. The second passed below is enough for that save to get through.
    phone.setOptions({ beforeSessionPersist: () => new Promise((done) => setTimeout(done, 500)) });
    await phone.pass(25 * MINUTE);
    phone.timer.skipPhase();
    await phone.pass(1000);
    phone.kill();
    phone.takeEvents();
    await phone.open();
    // The completed round was saved as already observed; had the skip held that save back, the
    // next start would report it again.
    expect(phone.eventsNamed("onFocusRoundObserved")).toEqual([]);
    expect(phone.state).toMatchObject({ phase: "focus", status: "idle", currentRound: 2 });
  });

  test("becomes final when the app is left, so that its focused time is not lost with the app", async () => {
    const phone = await startFirstRound();
    await phone.pass(10 * MINUTE);
    phone.timer.skipPhase();
    // The notice is still open here, so it is leaving the front that makes the skip final, not the
    // passing of time.
    moveApp("background");
    await phone.pass(100);
    phone.kill();
    expect(phone.eventsNamed("onFocusRoundSkipped")).toMatchObject([
      ["onFocusRoundSkipped", { focusedSeconds: 600 }],
    ]);
    await phone.open();
    expect(phone.state).toMatchObject({ phase: "shortBreak", status: "running" });
  });

  test("of the last round ends the cycle once, and its undo goes on in the same cycle", async () => {
    const phone = await startFirstRound("balanced", { roundsBeforeLongBreak: 1 });
    await phone.pass(MINUTE);
    // With one round per cycle there is no long break after a skip of it; the next phase is the
    // focus of a new cycle.
    expect(phone.timer.skipPhase()).toBe("focus");
    phone.timer.undoPhaseSkip();
    phone.timer.toggleTimer();
    phone.timer.toggleTimer();
    phone.timer.skipPhase();
    phone.takeEvents();
    await phone.pass(1000);
    // Starting the next round while the skip is still open first makes the skip final, so the
    // events of the old cycle come before the new start.
    phone.timer.toggleTimer();
    expect(phone.takeEvents()).toMatchObject([
      ["onFocusRoundSkipped", { cycleSeed: START, destination: "cycleComplete" }],
      ["onPhaseSkipCommitted", { cycleSeed: START, endedCycle: true }],
      ["onFocusCycleCompleted"],
      ["onSoundCueCancelled"],
      ["onFocusSessionStarted", 1500, false],
    ]);
    phone.timer.toggleTimer();
    // The new cycle began at this same moment of the standing clock, so its seed is the current
    // time and no longer START.
    expect(phone.eventsNamed("onFocusPaused")).toMatchObject([["onFocusPaused", { cycleSeed: Date.now() }]]);
  });
});

describe("a completed round", () => {
  // The round ended at 25 minutes and 2 minutes of its break have run, so 180 s of the break are
  // left when 5 minutes are added.
  async function reopen() {
    const phone = await startFirstRound();
    await phone.pass(27 * MINUTE);
    phone.takeEvents();
    return { phone, id: phone.timer.extendCompletedFocusWithUndo(5)! };
  }

  test("can be taken up again, and its break resumed as if nothing had happened", async () => {
    const { phone, id } = await reopen();
    expect(phone.state).toMatchObject({ phase: "focus", phaseDurationSeconds: 1800, remainingSeconds: 300 });
    // The timer is back in a focus, so there is no completed round left to extend.
    expect(phone.timer.extendCompletedFocusWithUndo(5)).toBeNull();
    await phone.pass(FOCUS_EXTENSION_UNDO_DURATION_MS);
    expect(phone.timer.undoFocusExtension(id)).toBe(true);
    // The break is taken to have run all along: 180 s less the 6 s until the undo leaves 174.
    expect(phone.state).toMatchObject({ phase: "shortBreak", remainingSeconds: 174 });
    expect(phone.eventsNamed("onFocusRoundReopened", "onFocusRoundReopenUndone")).toEqual([
      ["onFocusRoundReopened", 1500],
      ["onFocusRoundReopenUndone", 1500],
    ]);
  });

  test.each([
    ["to its new end", 5, 1800],
    ["only as long as the user likes", 2, 1620],
  ])("runs on %s and is reported as reopened", async (_, minutes, duration) => {
    const { phone, id } = await reopen();
    await phone.pass(minutes * MINUTE);
    expect(phone.timer.undoFocusExtension(id)).toBe(false);
    // After 5 minutes the round has already completed by itself and this changes nothing; after 2
    // minutes it ends the round at 1500 + 120 = 1620 s.
    phone.timer.finishReopenedFocusEarly();
    expect(phone.state).toMatchObject({ phase: "shortBreak", status: "running", remainingSeconds: 300 });
    expect(phone.eventsNamed("onFocusRoundCompleted")).toEqual([
      ["onFocusRoundCompleted", duration, "shortBreak", true, Date.now(), true],
    ]);
  });
});

test("taking back added minutes after the round's old end completes the round at that end", async () => {
  const phone = await startFirstRound();
  await phone.pass(25 * MINUTE - 2000);
  const id = phone.timer.addRunningFocusMinutesWithUndo(10)!;
  // The round is now 3 s past its old end: 2100 less 1503 leaves 597. Undoing completes it as of
  // that old end, so its break has 297 s left instead of 300.
  await phone.pass(5000);
  expect(phone.state).toMatchObject({ phase: "focus", phaseDurationSeconds: 2100, remainingSeconds: 597 });
  expect(phone.timer.undoFocusExtension(id)).toBe(true);
  expect(phone.eventsNamed("onFocusRoundCompleted")).toEqual([
    ["onFocusRoundCompleted", 1500, "shortBreak", true, START + 25 * MINUTE, false],
  ]);
  expect(phone.state).toMatchObject({ phase: "shortBreak", remainingSeconds: 297 });
});

test("the open timer counts up, rests as long as asked and goes on from the break's real end", async () => {
  const phone = await startFirstRound("calm");
  await phone.pass(50 * MINUTE);
  expect(phone.state.elapsedSeconds).toBe(3000);
  expect(phone.timer.startOpenBreak(10, true)).toBe(true);
  expect(phone.eventsNamed("onFocusRoundObserved", "onFocusRoundCompleted")).toMatchObject([
    [
      "onFocusRoundObserved",
      { cycleSeed: START, round: 1, final: false, durationSeconds: 3000, kind: "open" },
    ],
    ["onFocusRoundCompleted", 3000, "shortBreak", true, START + 50 * MINUTE, false],
  ]);
  await phone.pass(10);
  phone.kill();
  phone.sleep(25 * MINUTE);
  await phone.open();
  // The 10 minutes of break ended while the app was closed, and the next round has counted the
  // other 15 minutes, which makes 900 s.
  expect(phone.state).toMatchObject({ phase: "focus", currentRound: 2, elapsedSeconds: 900 });
});

const HOUR = 60 * MINUTE;

test.each<[string, (phone: Phone) => Promise<void>]>([
  ["with the app in front", (phone) => phone.pass(10 * HOUR)],
  [
    "with the app behind another",
    async (phone) => {
      moveApp("background");
      phone.sleep(72 * HOUR);
      moveApp("active");
    },
  ],
  [
    "after a pause, with the app closed",
    async (phone) => {
      await phone.pass(HOUR);
      phone.timer.toggleTimer();
      await phone.pass(HOUR);
      phone.timer.toggleTimer();
      await phone.pass(10);
      phone.kill();
      phone.sleep(10 * HOUR);
      await phone.open();
    },
  ],
  [
    "in a round that began by itself",
    async (phone) => {
      // The break ends after 10 minutes and the next focus starts on its own, which leaves it far
      // more than 8 of the 10 hours to count.
      phone.timer.startOpenBreak(10, true);
      await phone.pass(10);
      phone.kill();
      phone.sleep(10 * HOUR);
      await phone.open();
    },
  ],
])("an open timer that was forgotten %s counts 8 hours, and no more after a pause", async (_, forget) => {
  const phone = await startFirstRound("calm");
  await forget(phone);
  const limit = 8 * 3600;
  expect(phone.state.elapsedSeconds).toBe(limit);
  // Pausing and resuming must not open a new allowance: an hour later the count still stands at
  // 28,800 s.
  phone.timer.toggleTimer();
  phone.timer.toggleTimer();
  await phone.pass(HOUR);
  expect(phone.state.elapsedSeconds).toBe(limit);
  phone.takeEvents();
  phone.timer.resetTimer();
  expect(phone.eventsNamed("onFocusRoundObserved", "onFocusSessionAbandoned")).toMatchObject([
    ["onFocusRoundObserved", { durationSeconds: limit }],
    ["onFocusSessionAbandoned", limit, false],
  ]);
});

// The two lengths lie on either side of the limit below which an ended round counts as a cancelled
// start.
test.each([
  { name: "a slip of the finger", seconds: 8, cancelled: true },
  { name: "a round cut short", seconds: 11, cancelled: false },
])("ending $name", async ({ seconds, cancelled }) => {
  const phone = await startFirstRound();
  await phone.pass(seconds * 1000);
  phone.takeEvents();
  phone.timer.resetTimer();
  expect(phone.takeEvents()).toEqual([
    ["onSoundCueCancelled"],
    ["onFocusSessionAbandoned", seconds, cancelled],
    [
      "onManualCycleEnded",
      { cycleSeed: START, completedAt: Date.now(), focusSeconds: seconds, cancelledStart: cancelled },
    ],
  ]);
  // Gives the withdrawal of the announcement time to reach the device.
  await phone.pass(1000);
  expect(phone.alerts.announcedEnd).toBeNull();
  expect(phone.view.isCycleInProgress).toBe(false);
});

test("ending a session keeps the dial's length until other settings are chosen", async () => {
  const phone = createPhone();
  await phone.open();
  phone.timer.selectFocusMinutes(40);
  phone.timer.toggleTimer();
  phone.timer.resetTimer();
  // The 40 minutes come from the dial and survive the reset. The settings chosen during the next
  // run replace them, so the second reset shows 50 minutes.
  expect(phone.state.remainingSeconds).toBe(2400);
  phone.timer.toggleTimer();
  phone.setOptions({ settings: createVererazuSettings("flow") });
  phone.timer.resetTimer();
  expect(phone.state.remainingSeconds).toBe(3000);
});
