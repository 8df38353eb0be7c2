import { countOpenFocus } from "./openTimer";
import type { TimerState } from "./timerState";

const CANCELLED_START_SECONDS = 10;

export function secondsUntil(endsAt: number, now: number): number {
  return Math.max(0, Math.ceil((endsAt - now) / 1000));
}

/** Seconds focused in the round that ends now; 0 outside focus. */
export function endingRoundSeconds(
  state: TimerState,
  isOpenTimer: boolean,
  now: number,
  startedAt: number | null,
  endsAt: number | null,
): number {
  if (state.phase !== "focus") return 0;
  const isRunning = state.status === "running";
  if (isOpenTimer) {
    if (!isRunning || startedAt === null) return state.elapsedSeconds;
    return countOpenFocus(Math.max(state.elapsedSeconds, (now - startedAt) / 1000));
  }
  const remaining = isRunning && endsAt !== null ? secondsUntil(endsAt, now) : state.remainingSeconds;
  return Math.max(0, state.phaseDurationSeconds - remaining);
}

/** Ended so soon after the start of a cycle that it counts as a slip of the finger. */
export function isCancelledStart(state: TimerState, focusedSeconds: number): boolean {
  return (
    state.phase === "focus" &&
    state.currentRound === 1 &&
    state.focusRoundProgresses.length === 0 &&
    !state.reopenedFocusRound &&
    focusedSeconds <= CANCELLED_START_SECONDS
  );
}
