import { clamp } from "@/core/clamp";
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import type { TimerState } from "./timerState";

/** Minutes. */
export const OPEN_BREAK_LIMITS = { min: 1, max: 30 } as const;

/** A timer that was forgotten overnight counts no further. */
export const MAX_OPEN_FOCUS_SECONDS = 8 * 3600;

const USUAL_BREAKS = [5, 10, 15, 20];

export function isOpenTimerFocus(state: TimerState, settings: VererazuSettings): boolean {
  return settings.timerKind === "open" && state.phase === "focus";
}

export function isOpenTimerBreak(state: TimerState, settings: VererazuSettings): boolean {
  return settings.timerKind === "open" && state.phase !== "focus";
}

/** What counts as focus of the seconds that have passed in an open round. */
export function countOpenFocus(seconds: number): number {
  return clamp(Math.floor(seconds), 0, MAX_OPEN_FOCUS_SECONDS);
}

/** A fifth of the focused time, to the nearest 5 minutes. */
export function getSuggestedOpenBreakMinutes(focusedSeconds: number, settings: VererazuSettings): number {
  const longest = clamp(Math.round(settings.longBreakMinutes), OPEN_BREAK_LIMITS.min, OPEN_BREAK_LIMITS.max);
  if (focusedSeconds >= settings.focusMinutes * 60) return longest;
  const fifth = Math.round(focusedSeconds / 60 / 5 / 5) * 5;
  return clamp(Math.max(5, fifth), 1, longest);
}

export function getOpenBreakChoices(suggestedMinutes: number): number[] {
  return [...new Set([...USUAL_BREAKS, suggestedMinutes])].sort((a, b) => a - b);
}

export function startOpenTimerBreak(state: TimerState, minutes: number): TimerState {
  const seconds = clamp(Math.round(minutes), OPEN_BREAK_LIMITS.min, OPEN_BREAK_LIMITS.max) * 60;
  return {
    ...state,
    elapsedSeconds: 0,
    lastCompletedFocusDurationSeconds: null,
    phase: "shortBreak",
    phaseDurationSeconds: seconds,
    remainingSeconds: seconds,
    reopenedFocusRound: false,
    status: "running",
  };
}

/** A round that starts by itself counts from the moment the break ended. */
export function getOpenTimerFocusAfterBreak(
  state: TimerState,
  settings: VererazuSettings,
  autoStart: boolean,
  overdueSeconds = 0,
): TimerState {
  return {
    ...state,
    currentRound: state.currentRound + 1,
    elapsedSeconds: autoStart ? countOpenFocus(overdueSeconds) : 0,
    lastCompletedFocusDurationSeconds: null,
    phase: "focus",
    phaseDurationSeconds: Math.round(settings.focusMinutes * 60),
    remainingSeconds: 0,
    reopenedFocusRound: false,
    status: autoStart ? "running" : "idle",
  };
}
