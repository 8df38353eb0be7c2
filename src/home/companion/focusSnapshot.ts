/*
 * Turns the timer's state into a snapshot that counts upward: with 1200 of 1500 seconds remaining,
 * `elapsed` is 300.
 */
import type { FocusSnapshot } from "@/companion/focus/focusTapCue";
import type { TimerState } from "@/timer/engine/timerState";
import type { TimerView } from "@/timer/engine/vererazuTimer";

export function focusSnapshot(time: TimerState, { cycleSeed, runtimeSettings }: TimerView): FocusSnapshot {
  // Only the focus phase of an open timer has no set length; its other phases report a duration.
  const isOpen = runtimeSettings.timerKind === "open" && time.phase === "focus";
  return {
    status: time.status,
    phase: time.phase,
    round: time.currentRound,
    elapsed: isOpen ? time.elapsedSeconds : time.phaseDurationSeconds - time.remainingSeconds,
    duration: isOpen ? null : time.phaseDurationSeconds,
    reopened: time.reopenedFocusRound,
    cycleSeed,
  };
}
