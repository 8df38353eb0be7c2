/*
 * Skips the current phase in a way that can be taken back for a few seconds. skipPhase first
 * settles an earlier skip, leaves open timers and phases already at zero to the completion code,
 * and otherwise lets beginSkip swap in the next phase while the old one stays in core.pendingSkip.
 * A timeout makes the skip final after 8 seconds unless undoPhaseSkip clears it first. Saving and
 * alerts follow the state change in both directions.
 */
import { neutralCancellationFeedback } from "@/core/kit/hapticFeedback";
import { commitPendingPhaseSkip } from "./commitPendingPhaseSkip";
import { secondsUntil } from "./focusRound";
import { completeRunningPhase, finishOpenBreak } from "./phaseCompletion";
import { getNextStructuredState } from "./structuredCycle";
import type { TimerCore } from "./timerCore";
import { type TimerPhase, isReadyNextFocusState } from "./timerState";

/** How long the home screen offers to undo a skip. */
export const PHASE_SKIP_UNDO_DURATION_MS = 6000;
/** Longer than the notice, so that its button never comes too late. */
const PHASE_SKIP_COMMIT_DELAY_MS = 8000;

export function skipPhase(core: TimerCore): TimerPhase | null {
  // There is room for one pending skip only, so the earlier one is made final before a new one can
  // take its place.
  commitPendingPhaseSkip(core);
  core.emit("onSoundCueCancelled");
  core.extensionUndo = null;
  if (!core.isReady) return null;
  if (core.isOpenTimer()) {
    finishOpenBreak(core, true);
    return null;
  }

  // A phase with no seconds left has ended by itself, so it counts as completed and offers no
  // undo.
  if (core.held.state.status === "running" && core.secondsLeft() === 0) {
    completeRunningPhase(core);
    return null;
  }
  core.reportProgress();
  beginSkip(core, Date.now());
  // A page that is left has no time to write any more.
  void core.save();

  if (core.held.endsAt !== null) {
    void core.armAfter("clearTimerNotificationsAsync");
  } else if (core.options.liveStatusEnabled) {
    void core.alert("clearTimerNotificationRequestsAsync");
    void core.alert("syncReadyFocusLiveStatusAsync", core.context());
  } else {
    void core.alert("clearTimerNotificationsAsync");
  }
  neutralCancellationFeedback();
  return core.held.state.phase;
}

/** Moves on to the next phase as of `skippedAt`; the owner hears of it when the skip is made final. */
export function beginSkip(core: TimerCore, skippedAt: number): void {
  const { state, settings, endsAt, startedAt } = core.held;
  const remainingSeconds =
    state.status === "running" && endsAt !== null ? secondsUntil(endsAt, skippedAt) : state.remainingSeconds;
  const previousState = { ...state, remainingSeconds };
  const focused = state.phaseDurationSeconds - remainingSeconds;
  const isFocus = state.phase === "focus";

  // A 1500-second round skipped with 600 seconds left has 900 done, so its progress is 0.6. A
  // break, or a round of length zero, counts as 1, which also avoids dividing by zero.
  const progress = isFocus && state.phaseDurationSeconds > 0 ? focused / state.phaseDurationSeconds : 1;
  const next = getNextStructuredState(previousState, settings, progress);
  // Only a break entered from a focus round starts at once. After a skipped break, or at the end
  // of the cycle, the next focus round waits idle with no end.
  const startsBreak = isFocus && next.phase !== "focus" && next.remainingSeconds > 0;
  const nextState = startsBreak ? { ...next, status: "running" as const } : next;
  core.pendingSkip = {
    commitTimeout: setTimeout(() => commitPendingPhaseSkip(core), PHASE_SKIP_COMMIT_DELAY_MS),
    skippedAt,
    nextState,
    previousState,
    previousEndsAt: endsAt,
    previousStartedAt: startedAt,
    settings,
  };
  core.change({
    state: nextState,
    endsAt: startsBreak ? skippedAt + next.remainingSeconds * 1000 : null,
    startedAt: null,
  });
}

/** A phase that was running goes on towards its old end: the time since the skip counts. */
export function undoPhaseSkip(core: TimerCore): boolean {
  const skip = core.pendingSkip;
  if (!skip) return false;
  clearTimeout(skip.commitTimeout);
  core.pendingSkip = null;

  const { previousState, previousEndsAt: endsAt, previousStartedAt: startedAt, settings } = skip;
  const isRunning = previousState.status === "running" && endsAt !== null;
  // With 600 seconds left at the skip and an undo 5 seconds later, 595 remain, because the old end
  // still holds.
  const remainingSeconds = isRunning ? secondsUntil(endsAt, Date.now()) : previousState.remainingSeconds;
  core.change({ state: { ...previousState, remainingSeconds }, settings, endsAt, startedAt });
  // The old end may have passed while the skip was pending; then the phase completes now instead
  // of running on at zero.
  if (isRunning && remainingSeconds === 0) {
    completeRunningPhase(core);
    return true;
  }
  void core.save();
  if (isRunning) {
    void core.armAfter("clearTimerNotificationRequestsAsync");
  } else {
    void core.alert("clearTimerNotificationRequestsAsync");
    if (previousState.status === "paused") {
      void core.alert("syncPausedTimerLiveStatusAsync", core.context());
    } else if (isReadyNextFocusState(previousState, settings)) {
      void core.alert("syncReadyFocusLiveStatusAsync", core.context());
    } else {
      void core.alert("endRunningTimerLiveStatusAsync");
    }
  }
  neutralCancellationFeedback();
  return true;
}
