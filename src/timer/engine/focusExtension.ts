/*
 * Lengthens a focus round, either one that is under way or the one just completed, and takes the
 * extension back on request. An extension leaves an undo record in core.extensionUndo, and its id
 * is what the caller hands to undoFocusExtension or dismissFocusExtensionUndo. The functions that
 * alter the round commit a pending skip before they read core.held, because that commit can change
 * the settings held there. Where no time is left they pass to completeRunningPhase instead of
 * saving a countdown at 0.
 */
import { lightImpactFeedback, neutralCancellationFeedback } from "@/core/kit/hapticFeedback";
import { commitPendingPhaseSkip } from "./commitPendingPhaseSkip";
import { secondsUntil } from "./focusRound";
import type { AddedMinutesUndo, ReopenedRoundUndo } from "./heldTimer";
import { completeRunningPhase } from "./phaseCompletion";
import { reopenCompletedFocusRound } from "./structuredCycle";
import type { TimerCore } from "./timerCore";

/** What the button of a notification adds. */
export const FOCUS_EXTENSION_SECONDS = 300;
export const COMPLETED_FOCUS_EXTENSION_MINUTES: readonly number[] = [5, 10, 15];
/** How long the home screen offers to undo an extension. */
export const FOCUS_EXTENSION_UNDO_DURATION_MS = 6000;
/** Longer than the notice, so that its button never comes too late. */
const FOCUS_EXTENSION_UNDO_WINDOW_MS = 8000;

/** Takes up the round that has just completed, out of the break after it. */
export function extendCompletedFocusWithUndo(core: TimerCore, minutes: number): number | null {
  if (!core.isReady) return null;
  commitPendingPhaseSkip(core);
  const { state, endsAt } = core.held;
  const now = Date.now();
  // While an undo is open a second reopening is refused, since it would overwrite the record that
  // leads back to the break.
  const undoIsOpen = core.extensionUndo !== null && core.extensionUndo.expiresAt > now;
  if (core.isOpenTimer() || state.lastCompletedFocusDurationSeconds === null || undoIsOpen) return null;

  // Keeps the break with the seconds it has left now, which is what an undo of a paused break
  // returns to.
  const previousState = { ...state, remainingSeconds: core.secondsLeft() };
  const reopened = reopenCompletedFocusRound(previousState, minutes * 60);
  if (!reopened) return null;
  // The break has run out but has not been completed yet. Its completion takes precedence, and no
  // round is reopened.
  if (state.status === "running" && previousState.remainingSeconds === 0) {
    completeRunningPhase(core);
    return null;
  }
  const undo: ReopenedRoundUndo = {
    source: "completedFocus",
    completedDurationSeconds: state.lastCompletedFocusDurationSeconds,
    expiresAt: now + FOCUS_EXTENSION_UNDO_WINDOW_MS,
    id: (core.extensionCount += 1),
    previousEndsAt: endsAt,
    previousState,
    round: state.currentRound,
  };
  core.extensionUndo = undo;
  core.change({ state: reopened, endsAt: now + reopened.remainingSeconds * 1000, startedAt: null });
  core.emit("onFocusRoundReopened", undo.completedDurationSeconds);
  void core.save();
  core.emit("onSoundCueCancelled");
  void core.armAfter("clearTimerNotificationRequestsAsync");
  lightImpactFeedback();
  return undo.id;
}

export function addRunningFocusMinutesWithUndo(core: TimerCore, minutes: number): number | null {
  const addedSeconds = Math.round(minutes * 60);
  if (!extendRunningFocusBySeconds(core, addedSeconds)) return null;
  // Read again after the extension, so the record holds the new length: 1500 seconds plus 300
  // gives 1800.
  const { state } = core.held;
  core.extensionUndo = {
    source: "runningFocus",
    addedSeconds,
    expiresAt: Date.now() + FOCUS_EXTENSION_UNDO_WINDOW_MS,
    id: (core.extensionCount += 1),
    phaseDurationAfterExtension: state.phaseDurationSeconds,
    round: state.currentRound,
  };
  lightImpactFeedback();
  return core.extensionUndo.id;
}

/** For a structured focus round that runs or is paused. */
export function extendRunningFocusBySeconds(core: TimerCore, seconds: number): boolean {
  if (!core.isReady) return false;
  commitPendingPhaseSkip(core);
  const added = Math.round(seconds);
  const { state, endsAt } = core.held;
  if (core.isOpenTimer() || state.phase !== "focus" || state.status === "idle") return false;
  // Rounding comes first, so 0.4 seconds becomes 0 and is refused. NaN fails the first test and
  // Infinity the second.
  if (!(added > 0 && Number.isFinite(added))) return false;

  const remaining = core.secondsLeft();
  if (state.status === "running" && remaining === 0) {
    completeRunningPhase(core);
    return false;
  }
  // Length and remaining time grow by the same amount, so the focused time stays as it was: 1500
  // with 600 left becomes 1800 with 900 left, 900 focused in both. A paused round has no end to
  // move.
  core.change({
    state: {
      ...state,
      phaseDurationSeconds: state.phaseDurationSeconds + added,
      remainingSeconds: remaining + added,
    },
    endsAt: endsAt === null ? null : endsAt + added * 1000,
  });
  void core.save();
  followExtension(core);
  return true;
}

function followExtension(core: TimerCore): void {
  if (core.held.state.status === "running") {
    core.arm("restore");
  } else {
    void core.alert("clearTimerNotificationRequestsAsync");
    void core.alert("syncPausedTimerLiveStatusAsync", core.context());
  }
}

/** The time focused so far becomes the round's length, and its break begins. */
export function finishReopenedFocusEarly(core: TimerCore): void {
  if (!core.isReady) return;
  commitPendingPhaseSkip(core);
  const { state } = core.held;
  if (state.phase !== "focus" || !state.reopenedFocusRound || state.status === "idle") return;
  // A round of 1800 seconds with 500 left is recorded as 1300.
  const phaseDurationSeconds = state.phaseDurationSeconds - core.secondsLeft();
  core.emit("onSoundCueCancelled");
  // The status is set to running even for a paused round, because completeRunningPhase ignores
  // other states. The end is now, so the break counts from this moment.
  core.change({
    state: { ...state, phaseDurationSeconds, remainingSeconds: 0, status: "running" },
    endsAt: Date.now(),
  });
  completeRunningPhase(core);
}

/** The extension itself stays. */
export function dismissFocusExtensionUndo(core: TimerCore, id: number): void {
  // A notice that closes late carries an old id and leaves a newer undo alone.
  if (core.extensionUndo?.id === id) core.extensionUndo = null;
}

export function undoFocusExtension(core: TimerCore, id: number): boolean {
  const undo = core.extensionUndo;
  if (undo?.id !== id) return false;
  // Used up before the checks below, so a second press with the same id does nothing, even if the
  // first was refused.
  core.extensionUndo = null;
  const { state } = core.held;
  if (undo.expiresAt < Date.now() || core.isOpenTimer()) return false;
  if (state.phase !== "focus" || state.currentRound !== undo.round) return false;
  const undone = undo.source === "completedFocus" ? returnToBreak(core, undo) : removeMinutes(core, undo);
  if (undone) neutralCancellationFeedback();
  return undone;
}

/** The break goes on as if it had never been interrupted. */
function returnToBreak(core: TimerCore, undo: ReopenedRoundUndo): boolean {
  if (!core.held.state.reopenedFocusRound) return false;
  const { previousState, previousEndsAt } = undo;
  core.emit("onFocusRoundReopenUndone", undo.completedDurationSeconds);
  // A break that was not running gets back the seconds it had left; the time spent in the reopened
  // round does not count against it.
  if (previousState.status !== "running" || previousEndsAt === null) {
    core.change({ state: previousState, endsAt: null });
    void core.save();
    void core.alert("clearTimerNotificationRequestsAsync");
    void core.alert("syncPausedTimerLiveStatusAsync", core.context());
    return true;
  }
  // A running break keeps its original end. With 240 seconds left at the reopening and an undo 6
  // seconds later, it goes on with 234; if the end has passed, it completes.
  const remainingSeconds = secondsUntil(previousEndsAt, Date.now());
  core.change({ state: { ...previousState, remainingSeconds }, endsAt: previousEndsAt });
  if (remainingSeconds === 0) {
    completeRunningPhase(core);
  } else {
    void core.save();
    void core.armAfter("clearTimerNotificationRequestsAsync");
  }
  return true;
}

function removeMinutes(core: TimerCore, undo: AddedMinutesUndo): boolean {
  const { state, endsAt } = core.held;
  const isRunning = state.status === "running";
  if (state.status === "idle" || (isRunning && endsAt === null)) return false;
  // A length below the recorded one means that the added minutes are no longer wholly in it. A
  // further extension only makes it longer, so the undo still works after that.
  if (state.phaseDurationSeconds < undo.phaseDurationAfterExtension) return false;

  const now = Date.now();
  const phaseDurationSeconds = state.phaseDurationSeconds - undo.addedSeconds;
  const shiftedEnd = isRunning ? endsAt! - undo.addedSeconds * 1000 : null;
  const remaining =
    shiftedEnd === null ? state.remainingSeconds - undo.addedSeconds : Math.ceil((shiftedEnd - now) / 1000);
  // Not held at 0, because a negative value tells how long ago the round would have ended. Paused
  // with 200 seconds left after 300 were added gives -100, so the end is set 100 seconds before
  // now.
  if (remaining <= 0) {
    // Without the added minutes the round is already over.
    core.change({
      state: { ...state, phaseDurationSeconds, remainingSeconds: 0, status: "running" },
      endsAt: shiftedEnd ?? now + remaining * 1000,
    });
    completeRunningPhase(core);
    return true;
  }
  core.change({ state: { ...state, phaseDurationSeconds, remainingSeconds: remaining }, endsAt: shiftedEnd });
  void core.save();
  followExtension(core);
  return true;
}
