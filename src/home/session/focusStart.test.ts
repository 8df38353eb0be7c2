/*
 * Checks what stands between a press of the round button and a running timer: double presses, the
 * companion, alert questions and the last cycle's summary. Each test opens its own home, bends its
 * preferences or app parts, presses, then moves the phone's clock so that waiting steps can
 * finish. The outcome is read from the timer's status and the start's state. Tests that change the
 * shared notifications object restore it at their end, or later tests would inherit the change.
 */
import type { FocusCompanionHandle } from "@/companion/focus/useFocusCompanion";
import { notifications } from "@/platform/notifications";
import { MINUTE, openHome } from "./testHome";

test("two quick presses start one round", async () => {
  const home = await openHome();
  home.starting.press();
  await home.phone.pass(150);
  // Were this press let through, toggle would find the round running and pause it.
  home.starting.press();
  await home.phone.pass(1000);
  expect(home.phone.state.status).toBe("running");
  expect(home.app.preferences.prepareTimerNotificationsForStart).toHaveBeenCalledTimes(1);
});

test("the next round of a cycle goes on with it", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 4, autoStartFocusRounds: false });
  await home.start("رياضيات");
  // 31 minutes outlast the 25 of the round and the break after it; with auto-start off, round 2
  // waits for the press.
  await home.phone.pass(31 * MINUTE);
  home.starting.press();
  await home.phone.pass(MINUTE);
  expect(home.phone.state).toMatchObject({ status: "running", currentRound: 2 });
  // One row, because continueCycle passes the active session's own text on, and the same session
  // goes on.
  expect(await home.readSessions("original_text AS text")).toEqual([{ text: "رياضيات" }]);
});

test("a companion that takes its time never stops a round that runs by then", async () => {
  const home = await openHome();
  const steps: (() => void)[] = [];
  const companion = { requestStart: (step: () => void) => steps.push(step) };
  // Only requestStart is needed: the timer is toggled directly below, so rescue is not called, and
  // no round ends here.
  home.app.companion.current = companion as unknown as FocusCompanionHandle;
  home.starting.press();
  await home.phone.pass(10);
  home.phone.timer.toggleTimer();
  // The late step finds the timer no longer idle and returns; without that check it could pause
  // the round.
  steps.forEach((step) => step());
  expect(home.phone.state.status).toBe("running");
});

test("the alerts are asked about first, and the answer starts the round", async () => {
  const home = await openHome();
  home.app.preferences.timerAlertsConfigured = false;
  home.starting.press();
  await home.phone.pass(10);
  expect(home.phone.state.status).toBe("idle");
  expect(home.starting.state.get().question).toEqual({ kind: "setup", startsTimer: true });
  // Not awaited, since the answer pauses 20 ms before it begins the round, and the clock is moved
  // only on the next line.
  void home.starting.answerSetup("off");
  await home.phone.pass(100);
  expect(home.phone.state.status).toBe("running");
});

test("a round whose wanted alerts are refused starts, and says that none will come", async () => {
  const home = await openHome();
  home.app.preferences.timerAlertsConfigured = false;
  const refused = { granted: false, canAskAgain: false, status: "denied" } as const;
  jest.spyOn(notifications, "permission").mockResolvedValue(refused);
  home.starting.press();
  await home.phone.pass(10);
  void home.starting.answerSetup("standard");
  await home.phone.pass(100);
  expect(home.phone.state.status).toBe("running");
  // Permission is read after the round has begun, so a refusal can't stop it. With a null mode, an
  // undo has nothing to bring back.
  expect(home.starting.state.get().fallback).toEqual({ mode: null, reason: "notifications" });
  jest.restoreAllMocks();
});

test("where there are no notifications nothing is asked", async () => {
  const home = await openHome();
  home.app.preferences.timerAlertsConfigured = false;
  jest.replaceProperty(notifications, "supported", false);
  home.starting.press();
  await home.phone.pass(10);
  expect(home.phone.state.status).toBe("running");
  expect(home.app.preferences.configureTimerAlerts).toHaveBeenCalledWith("off");
  jest.restoreAllMocks();
});

test("alerts that need a repair are asked about once, and a visit to the settings starts nothing", async () => {
  const home = await openHome();
  // "left-app" clears the question but leaves no start due, so the timer stays idle.
  home.app.alertRepair = { reason: "notifications", repair: async () => "left-app" };
  home.starting.press();
  await home.phone.pass(10);
  expect(home.starting.state.get().question).toMatchObject({ kind: "repair", reason: "notifications" });
  await home.starting.answerRepair("fix");
  expect(home.phone.state.status).toBe("idle");

  await home.phone.pass(1000);
  // The reason still stands, but it was remembered as answered, so this press goes straight to the
  // start.
  home.starting.press();
  await home.phone.pass(10);
  expect(home.phone.state.status).toBe("running");
});

test("a repair that only the browser's settings can do says so, and holds up no start", async () => {
  const home = await openHome();
  // With the mode "off", the status line would open the setup question instead of the repair.
  home.app.preferences.timerAlertMode = "standard";
  home.app.alertRepair = { reason: "notifications", repair: async () => "blocked" };
  home.starting.openAlertStatus();
  await home.starting.answerRepair("fix");
  expect(home.starting.state.get().question).toMatchObject({ startsTimer: false, isBlocked: true });
  home.starting.dismissQuestion();
  home.starting.press();
  await home.phone.pass(10);
  // The press raised no question, the reason being answered already, so this answer finds none and
  // changes nothing.
  await home.starting.answerRepair("fix");
  expect(home.phone.state.status).toBe("running");
});

test("a start that fails is told and can be tried again", async () => {
  const home = await openHome();
  home.app.preferences.prepareTimerNotificationsForStart = async () => {
    throw new Error("No answer");
  };
  home.starting.press();
  await home.phone.pass(10);
  expect(home.phone.state.status).toBe("idle");
  // begin comes after the preparation that throws, so it is not reached; isBusy is cleared so that
  // another press can work.
  expect(home.starting.state.get()).toMatchObject({ hasFailed: true, isBusy: false });
});

test("a summary that waits to be shown holds up every way to start, until it was seen", async () => {
  // With one round to the cycle, the first round's end already completes it and makes a summary.
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 0 });
  await home.start("رياضيات");
  await home.phone.pass(25 * MINUTE);
  await home.reopenAfter(60 * MINUTE);
  home.starting.press();
  // toggle is called directly too, because it bypasses the double-tap check in press.
  await home.starting.toggle();
  await home.phone.pass(1000);
  expect(home.phone.state.status).toBe("idle");
  await home.reopenAfter(MINUTE);
  expect(home.summary()).toMatchObject({ intention: "رياضيات" });

  home.summaries.noteShown();
  await home.starting.toggle();
  expect(home.phone.state.status).toBe("running");
});

test("a cycle that ended unseen is told of before the next one begins", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 0 });
  await home.start("رياضيات");
  await home.reopenAfter(60 * MINUTE);
  home.starting.press();
  await home.phone.pass(1000);
  // The round ended during the hour away, so its summary is kept as unseen, with 25 minutes and
  // not 60.
  expect(home.summaries.state.get().unseen).toMatchObject({ focusMinutes: 25 });
  expect(home.phone.state.status).toBe("idle");
});

test("nothing starts while an answer about the last cycle is being saved", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 0 });
  await home.start("رياضيات");
  await home.phone.pass(25 * MINUTE);
  // Left unawaited so that the press falls during the saving; toggle drops that press and doesn't
  // hold it for later.
  const answer = home.summaries.decide({ outcome: "completed" });
  home.starting.press();
  await home.phone.pass(1000);
  expect(await answer).toBe(true);
  expect(home.phone.state.status).toBe("idle");
});
