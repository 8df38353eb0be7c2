import type { VererazuSettings } from "@/core/preferences/timerSettings";

const TIMER_PHASES = ["focus", "shortBreak", "longBreak"] as const;
export type TimerPhase = (typeof TIMER_PHASES)[number];

const TIMER_STATUSES = ["idle", "running", "paused"] as const;
export type TimerStatus = (typeof TIMER_STATUSES)[number];

/** What follows a finished focus round of a structured cycle. */
export type FocusRoundDestination = "shortBreak" | "longBreak" | "cycleComplete";

/** Durations are whole seconds. */
export interface TimerState {
  /** From 1; the open timer goes on counting. */
  currentRound: number;
  /** Counts up in an open focus, 0 everywhere else. */
  elapsedSeconds: number;
  /** One share (0 to 1) for each finished focus round of this cycle; empty for the open timer. */
  focusRoundProgresses: readonly number[];
  /** The round completed in full just before this break: the one that can be reopened. */
  lastCompletedFocusDurationSeconds: number | null;
  /** A break of the open timer is always "shortBreak". */
  phase: TimerPhase;
  phaseDurationSeconds: number;
  /** What a countdown has left, 0 in an open focus. */
  remainingSeconds: number;
  /** The current focus round had been completed and the user took it up again. */
  reopenedFocusRound: boolean;
  /** The focus length of this cycle; the dial may set it apart from the settings. */
  selectedFocusMinutes: number;
  /** Idle: not started, or waiting for the next round. */
  status: TimerStatus;
}

export const MIN_TIMER_MINUTES = 5;

export function isTimerPhase(value: unknown): value is TimerPhase {
  return TIMER_PHASES.includes(value as TimerPhase);
}

export function isTimerStatus(value: unknown): value is TimerStatus {
  return TIMER_STATUSES.includes(value as TimerStatus);
}

/** Tells apart the settings that shape a cycle. */
export function createSettingsKey(settings: VererazuSettings): string {
  return [
    settings.focusMinutes,
    settings.longBreakMinutes,
    settings.longBreakSilent ? 1 : 0,
    settings.modeId,
    settings.roundsBeforeLongBreak,
    settings.shortBreakMinutes,
    settings.timerKind,
  ].join(":");
}

export function createCycleSettingsKey(settings: VererazuSettings): string {
  return `${createSettingsKey(settings)}:${settings.autoStartFocusRounds ? 1 : 0}`;
}

export function getPhaseDurationSeconds(
  phase: TimerPhase,
  selectedFocusMinutes: number,
  settings: VererazuSettings,
): number {
  const minutes = {
    focus: selectedFocusMinutes,
    shortBreak: settings.shortBreakMinutes,
    longBreak: settings.longBreakMinutes,
  }[phase];
  return Math.round(minutes * 60);
}

export function createInitialState(
  settings: VererazuSettings,
  selectedFocusMinutes = settings.focusMinutes,
): TimerState {
  const isOpen = settings.timerKind === "open";
  const phaseDurationSeconds = Math.round((isOpen ? settings.focusMinutes : selectedFocusMinutes) * 60);
  return {
    currentRound: 1,
    elapsedSeconds: 0,
    focusRoundProgresses: [],
    lastCompletedFocusDurationSeconds: null,
    phase: "focus",
    phaseDurationSeconds,
    remainingSeconds: isOpen ? 0 : phaseDurationSeconds,
    reopenedFocusRound: false,
    selectedFocusMinutes,
    status: "idle",
  };
}

/** False only at the untouched start of a cycle. */
export function isFocusCycleInProgress(state: TimerState, settings: VererazuSettings): boolean {
  if (settings.timerKind === "open") return state.status !== "idle" || state.currentRound > 1;
  const isUntouched =
    state.currentRound === 1 &&
    state.phase === "focus" &&
    state.status === "idle" &&
    state.remainingSeconds === state.phaseDurationSeconds;
  return !isUntouched;
}

/** The cycle waits for the user to start its next round. */
export function isReadyNextFocusState(state: TimerState, settings: VererazuSettings): boolean {
  return state.phase === "focus" && state.status === "idle" && isFocusCycleInProgress(state, settings);
}

/** Whether new settings may replace those of the current cycle at once. */
export function shouldApplyRequestedSettings(
  state: TimerState,
  current: VererazuSettings,
  requested: VererazuSettings,
): boolean {
  return (
    createCycleSettingsKey(current) !== createCycleSettingsKey(requested) &&
    !isFocusCycleInProgress(state, current)
  );
}
