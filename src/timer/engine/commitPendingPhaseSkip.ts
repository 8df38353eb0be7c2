/*
 * Makes a pending skip final: stops its timeout, reports the skipped phase and saves. If the skip
 * ended the cycle, the settings requested meanwhile are applied, after the events that still
 * describe the old cycle.
 */
import { getFocusRoundDestination } from "./structuredCycle";
import type { TimerCore } from "./timerCore";
import { isFocusCycleInProgress } from "./timerState";

/** Whatever the user does next makes a skip final. */
export function commitPendingPhaseSkip(core: TimerCore): void {
  const skip = core.pendingSkip;
  if (!skip) return;
  clearTimeout(skip.commitTimeout);
  // Cleared before the first emit, so a listener that calls back in here finds nothing left to
  // commit and reports nothing twice.
  core.pendingSkip = null;

  const { previousState: skipped, nextState, settings } = skip;
  const { cycleSeed } = core.held;
  const endedCycle = !isFocusCycleInProgress(nextState, settings);
  if (skipped.phase === "focus") {
    core.emit("onFocusRoundSkipped", {
      cycleSeed,
      round: skipped.currentRound,
      reopened: skipped.reopenedFocusRound,
      focusedSeconds: skipped.phaseDurationSeconds - skipped.remainingSeconds,
      destination: getFocusRoundDestination(skipped, settings),
    });
  }
  core.emit("onPhaseSkipCommitted", {
    cycleSeed,
    round: skipped.currentRound,
    phase: skipped.phase,
    nextPhase: nextState.phase,
    endedCycle,
  });
  if (endedCycle) {
    core.emit("onFocusCycleCompleted");
    core.applyRequestedSettings();
  }
  void core.save();
}
