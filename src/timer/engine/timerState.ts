export const TIMER_PHASES = ["focus", "shortBreak", "longBreak"] as const;
export type TimerPhase = (typeof TIMER_PHASES)[number];

export const TIMER_STATUSES = ["idle", "running", "paused"] as const;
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
