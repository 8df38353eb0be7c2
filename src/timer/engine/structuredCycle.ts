/*
 * Works out the order of phases in a structured cycle as pure functions that return new states.
 * Focus rounds alternate with short breaks until the last round, which leads to a long break or,
 * when that has no length, straight to a fresh cycle. What a round leaves behind for its break,
 * its progress and its full length, is what later allows that round to be reopened.
 */
import { clamp } from "@/core/clamp";
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import {
  type FocusRoundDestination,
  type TimerPhase,
  type TimerState,
  createInitialState,
  getPhaseDurationSeconds,
} from "./timerState";

export function getFocusRoundDestination(
  state: TimerState,
  settings: VererazuSettings,
): FocusRoundDestination {
  // With four rounds, rounds 1 to 3 lead to a short break and round 4 to the long break or the end
  // of the cycle.
  if (state.currentRound < settings.roundsBeforeLongBreak) return "shortBreak";
  return settings.longBreakMinutes === 0 ? "cycleComplete" : "longBreak";
}

/**
 * The phase after this one, always idle. `progress` is the share of the focus round that was
 * done; only a round done in full can be reopened from its break.
 */
export function getNextStructuredState(
  state: TimerState,
  settings: VererazuSettings,
  progress = 1,
): TimerState {
  if (state.phase === "focus") {
    const destination = getFocusRoundDestination(state, settings);
    if (destination === "cycleComplete") return createInitialState(settings, state.selectedFocusMinutes);
    // Keeps the entries of the rounds before this one, so that a round finished again after
    // reopening has one entry, not two.
    const earlier = state.focusRoundProgresses.slice(0, state.currentRound - 1);
    return enter(destination, settings, {
      ...state,
      focusRoundProgresses: [...earlier, clamp(progress, 0, 1)],
      lastCompletedFocusDurationSeconds: progress >= 1 ? state.phaseDurationSeconds : null,
    });
  }
  const isNewCycle = state.phase === "longBreak";
  return enter("focus", settings, {
    ...state,
    currentRound: isNewCycle ? 1 : Math.min(state.currentRound + 1, settings.roundsBeforeLongBreak),
    focusRoundProgresses: isNewCycle ? [] : state.focusRoundProgresses,
    lastCompletedFocusDurationSeconds: null,
  });
}

function enter(phase: TimerPhase, settings: VererazuSettings, state: TimerState): TimerState {
  // The length comes from the settings anew, so time added to an earlier round does not carry
  // over.
  const seconds = getPhaseDurationSeconds(phase, state.selectedFocusMinutes, settings);
  return {
    ...state,
    elapsedSeconds: 0,
    phase,
    phaseDurationSeconds: seconds,
    remainingSeconds: seconds,
    reopenedFocusRound: false,
    status: "idle",
  };
}

/** From the break after a completed round back into that round, with some more time. */
export function reopenCompletedFocusRound(state: TimerState, extraSeconds: number): TimerState | null {
  const extra = Math.round(extraSeconds);
  const completed = state.lastCompletedFocusDurationSeconds;
  if (state.phase === "focus" || state.status === "idle") return null;
  // Written as negated comparisons so that NaN is refused too; an extra of 0.4 seconds rounds to 0
  // and is refused as well.
  if (completed === null || !(completed > 0) || !(extra > 0)) return null;
  return {
    ...state,
    focusRoundProgresses: state.focusRoundProgresses.slice(0, state.currentRound - 1),
    lastCompletedFocusDurationSeconds: null,
    phase: "focus",
    phaseDurationSeconds: completed + extra,
    remainingSeconds: extra,
    reopenedFocusRound: true,
    status: "running",
  };
}
