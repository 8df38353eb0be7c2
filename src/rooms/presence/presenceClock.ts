/*
 * Turns the timer into what presence reports: a state, a planned end and the time spent focusing.
 * The functions are pure and take `now` from the caller, so the focus clock moves on only when the
 * caller stores what `advanceFocusClock` returns.
 */
import { clamp } from "@/core/clamp";
import type { PresenceState } from "@/rooms/contract/vocabulary";
import { MAX_OPEN_FOCUS_SECONDS } from "@/timer/engine/openTimer";

export interface PresenceTimer {
  ready: boolean;
  cycleInProgress: boolean;
  cycleKey: number | null;
  /** "focus", or a break. */
  phase: string;
  /** "running", "paused", or any other. */
  status: string;
  phaseEndsAt: number | null;
  focusMinutes: number;
}

/** The time really spent focusing: it stands still in pauses and breaks. */
export interface FocusClock {
  focusSince: number | null;
  /** What was focused before `focusSince`. */
  focusedMs: number;
}

export function presenceStateFor(timer: PresenceTimer): PresenceState | null {
  if (!timer.ready || !timer.cycleInProgress || timer.cycleKey === null) return null;
  if (timer.phase !== "focus") return "break";
  if (timer.status === "running") return "focus";
  // A focus phase that is neither running nor paused, such as one waiting to begin, counts as a
  // break.
  return timer.status === "paused" ? "away" : "break";
}

export function presenceEndsAt(
  { phaseEndsAt, status }: PresenceTimer,
  state: PresenceState,
  now: number,
): number | null {
  return state !== "away" && status === "running" && phaseEndsAt !== null && phaseEndsAt > now
    ? phaseEndsAt
    : null;
}

export const shouldStartPresence = (state: PresenceState | null) => state === "focus";

/**
 * With 5000 ms kept, `focusSince` at 1000 and `now` at 4000, this gives 8000. The clamp makes a
 * device clock that was set back add nothing.
 */
function focusedMsAt({ focusSince, focusedMs }: FocusClock, now: number): number {
  return focusedMs + (focusSince === null ? 0 : clamp(now - focusSince, 0, MAX_OPEN_FOCUS_SECONDS * 1000));
}

/**
 * Repeating "focus" keeps the first `focusSince`, so no time is lost or counted twice. Any other
 * state moves the running stretch into `focusedMs`.
 */
export function advanceFocusClock(clock: FocusClock, state: PresenceState, now: number): FocusClock {
  return state === "focus"
    ? { focusSince: clock.focusSince ?? now, focusedMs: clock.focusedMs }
    : { focusSince: null, focusedMs: focusedMsAt(clock, now) };
}

export function focusedSecondsAt(clock: FocusClock, now: number): number {
  return Math.floor(focusedMsAt(clock, now) / 1000);
}
