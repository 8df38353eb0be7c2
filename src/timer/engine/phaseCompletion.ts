/*
 * Ends a countdown that has reached 0 and moves the timer on to whatever is due by now, which
 * after a long absence may be several phases later. completeRunningPhase stores the resolved state
 * first, then sets up the alerts for it, reports the rounds that ended, and gives sound and
 * haptics if the end was seen. Breaks of the open timer branch off to finishOpenBreak, which a
 * manual return to focus also uses. Both read core.held and replace it through core.change, so the
 * helpers called afterwards see the new phase.
 */
import {
  breakCompletionCallFeedback,
  focusCycleCompletionFeedback,
  focusRoundLaunchFeedback,
  regularRoundCompletionFeedback,
} from "@/core/kit/hapticFeedback";
import { getAppActivity } from "@/platform/appState";
import { commitPendingPhaseSkip } from "./commitPendingPhaseSkip";
import { getOpenTimerFocusAfterBreak, isOpenTimerBreak } from "./openTimer";
import { type PhaseResolution, resolveElapsedStructuredPhases } from "./phaseResolution";
import { getFocusRoundDestination } from "./structuredCycle";
import type { TimerCore } from "./timerCore";
import type { TimerState } from "./timerState";

/** An end that is noticed later than this was not lived through; its sound would only startle. */
const LATE_END_MS = 5000;

/**
 * An end noticed 5 seconds late still counts as seen, one noticed 6 seconds late does not.
 */
function wasSeen(core: TimerCore, endedAt: number): boolean {
  return core.isInFront() && Date.now() - endedAt <= LATE_END_MS;
}

/** The countdown has reached 0. The owner's record of it is stored with the save. */
export function completeRunningPhase(core: TimerCore): void {
  // The undo belongs to a round that is now over; using it later would alter a different phase.
  core.extensionUndo = null;
  commitPendingPhaseSkip(core);
  const { state: ended, settings, endsAt } = core.held;
  if (isOpenTimerBreak(ended, settings)) {
    finishOpenBreak(core, false);
    return;
  }
  // Paused and idle phases stop here, so a second call after the timer has come to rest changes
  // nothing. An open focus has no countdown to complete.
  if (ended.status !== "running" || core.isOpenTimer()) return;

  // The planned end, not the moment it was noticed, is the base for the phases that follow, so a
  // late call does not shift them.
  const endedAt = endsAt ?? Date.now();
  const seen = wasSeen(core, endedAt);
  const resolution = resolveElapsedStructuredPhases(ended, settings, endedAt);
  core.change({ state: resolution.state, endsAt: resolution.endsAt });
  announceNextPhase(core);
  reportCompletion(core, ended, resolution, seen, endedAt);
  if (seen) callUser(core, ended);
  // Comes after the reports and the sound, which still read the settings that the ended phase ran
  // with.
  core.applyRequestedSettings();
  void core.save();
}

function announceNextPhase(core: TimerCore): void {
  const { state, endsAt } = core.held;
  // Without an end nothing is counting down, so the next round waits for the user. Otherwise an
  // active app arms its alerts, and one that is away shows the running timer outside.
  if (endsAt === null) showReadyRound(core);
  else if (getAppActivity() === "active") core.arm("begin");
  else void core.alert("showRunningTimerNotificationAsync", endsAt, state.remainingSeconds, core.context());
}

function showReadyRound(core: TimerCore): void {
  if (core.isInFront()) {
    void core.alert("dismissRunningTimerNotificationAsync");
    void core.alert("syncReadyFocusLiveStatusAsync", core.context());
  } else {
    void core.alert("showReadyFocusNotificationAsync", core.context());
  }
}

function callUser(core: TimerCore, ended: TimerState): void {
  const { settings } = core.held;
  if (ended.phase === "focus") {
    const isLast = ended.currentRound >= settings.roundsBeforeLongBreak;
    core.emit("onSoundCueRequested", isLast ? "cycleCompleted" : "regularRoundCompleted");
    if (isLast) focusCycleCompletionFeedback();
    else regularRoundCompletionFeedback();
    return;
  }
  // A silent long break drops the sound, but the haptic call below still comes.
  const isSilent = ended.phase === "longBreak" && settings.longBreakSilent;
  if (!isSilent) {
    core.emit(
      "onSoundCueRequested",
      ended.phase === "longBreak" ? "longBreakCompleted" : "shortBreakCompleted",
    );
  }
  breakCompletionCallFeedback();
}

/** Tells the owner of the phase that ended and of every round that ended since, in order. */
export function reportCompletion(
  core: TimerCore,
  ended: TimerState,
  resolution: PhaseResolution,
  foreground: boolean,
  endedAt: number,
): void {
  const { cycleSeed, settings } = core.held;
  if (ended.phase === "focus") {
    const destination = getFocusRoundDestination(ended, settings);
    const durationSeconds = ended.phaseDurationSeconds;
    const reopened = ended.reopenedFocusRound;
    core.emit("onFocusRoundObserved", {
      cycleSeed,
      round: ended.currentRound,
      final: destination !== "shortBreak",
      foreground,
      completedAt: endedAt,
      durationSeconds,
      kind: "structured",
      reopened,
    });
    core.emit("onFocusRoundCompleted", durationSeconds, destination, foreground, endedAt, reopened);
  }
  // These rounds began and ended unnoticed, so they are reported as not in the foreground. If
  // round 1 ended, index 0 is round 2.
  for (const [index, round] of resolution.completedAutoFocusRounds.entries()) {
    core.emit("onFocusRoundObserved", {
      cycleSeed,
      round: ended.currentRound + index + 1,
      final: round.nextPhase !== "shortBreak",
      foreground: false,
      completedAt: round.completedAt,
      durationSeconds: round.plannedDurationSeconds,
      kind: "structured",
    });
    core.emit(
      "onFocusSessionStarted",
      round.plannedDurationSeconds,
      true,
      round.nextPhase,
      round.completedAt,
    );
  }
  // The round still running is reported after the finished ones, which keeps the starts in order.
  const running = resolution.activeAutoFocusDurationSeconds;
  if (running !== null) core.emit("onFocusSessionStarted", running, true);
  if (resolution.cycleCompletedAt !== null) core.emit("onFocusCycleCompleted");
}

/** By its own end, or by the user's return to focus (`manual`). */
export function finishOpenBreak(core: TimerCore, manual: boolean): boolean {
  const { state, settings, endsAt } = core.held;
  if (!isOpenTimerBreak(state, settings) || state.status === "idle") return false;
  // The user may leave a paused break, but a paused break does not end by itself.
  if (!manual && state.status !== "running") return false;

  const now = Date.now();
  const end = manual ? now : (endsAt ?? now);
  const seen = wasSeen(core, end);
  const autoStart = manual || settings.autoStartFocusRounds;
  // With auto start, a break that ended 90 seconds ago gives a round with 90 seconds already
  // counted and startedAt at the break's end. Without it the round is idle at 0.
  core.change({
    state: getOpenTimerFocusAfterBreak(state, settings, autoStart, (now - end) / 1000),
    endsAt: null,
    startedAt: autoStart ? end : null,
  });
  if (autoStart) core.emit("onFocusSessionStarted", Math.round(settings.focusMinutes * 60), true);
  void core.save();

  // On a manual return the break's alerts are still pending, so the request to clear them goes
  // along with the arming.
  if (manual) void core.armAfter("clearTimerNotificationRequestsAsync");
  else if (autoStart) core.arm("begin");
  else showReadyRound(core);

  if (manual) {
    focusRoundLaunchFeedback();
  } else if (seen) {
    core.emit("onSoundCueRequested", "shortBreakCompleted");
    breakCompletionCallFeedback();
  }
  return true;
}
