import { clamp } from "@/core/clamp";
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import { isOpenTimerFocus } from "./openTimer";
import { MIN_TIMER_MINUTES, type TimerState, isFocusCycleInProgress } from "./timerState";

export interface TimerPresentation {
  completedRounds: number;
  /** 0 to 1. Below 0 before a round shorter than the dial's first mark. */
  dialProgress: number;
  /** Minutes on the dial, never below its first mark; the countdown shows the true length. */
  dialValue: number;
  phaseTitle: string;
}

/** `maxMinutes` is the longest focus that the dial offers. */
export function getTimerPresentation(
  state: TimerState,
  settings: VererazuSettings,
  maxMinutes: number,
): TimerPresentation {
  const openFocus = isOpenTimerFocus(state, settings);
  const base = openFocus ? settings.focusMinutes * 60 : Math.max(1, state.phaseDurationSeconds);
  return {
    completedRounds: countCompletedRounds(state),
    dialProgress: getDialProgress(state, settings, base, maxMinutes),
    dialValue: openFocus ? settings.focusMinutes : Math.max(MIN_TIMER_MINUTES, Math.round(base / 60)),
    phaseTitle: getPhaseTitle(state, settings),
  };
}

/** The open timer keeps no progresses, so it counts none. */
export function countCompletedRounds(state: TimerState): number {
  return state.focusRoundProgresses.filter((progress) => progress >= 1).length;
}

function getDialProgress(
  state: TimerState,
  settings: VererazuSettings,
  base: number,
  maxMinutes: number,
): number {
  if (settings.timerKind === "structured" && !isFocusCycleInProgress(state, settings)) {
    const span = maxMinutes - MIN_TIMER_MINUTES;
    return span === 0 ? 1 : (state.selectedFocusMinutes - MIN_TIMER_MINUTES) / span;
  }
  const seconds = isOpenTimerFocus(state, settings) ? state.elapsedSeconds : state.remainingSeconds;
  return base === 0 ? 0 : clamp(seconds / base, 0, 1);
}

function getPhaseTitle(state: TimerState, settings: VererazuSettings): string {
  const { phases } = appStrings.vererazu;
  if (settings.timerKind === "open") return state.phase === "focus" ? phases.quietTime : phases.openBreak;
  return phases[state.phase];
}
