import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

export interface TimerRecipe {
  focusMinutes: number;
  shortBreakMinutes: number;
  longBreakMinutes: number;
  /** Before the long break. */
  rounds: number;
}

export interface TimerSnapshot {
  /** Restored, and without an error. */
  ready: boolean;
  status: TimerStatus;
  phase: TimerPhase;
  round: number;
  /** The active session's, else what stands in the field. */
  intention: string;
  minutes: number;
  endsAt: number | null;
  /** Null for an open timer. */
  recipe: TimerRecipe | null;
}

/** The timer as the companion's commands see it. Home makes it once. */
export interface TimerCommandSurface {
  /** From the timer itself: a drawing may still show what was before a command. */
  read(): TimerSnapshot;
  /** Hears of everything but the passing seconds. */
  subscribe(listener: () => void): () => void;
  /** Also between two rounds, where the status is "idle". */
  isCycleInProgress(): boolean;
  /** For the next cycle; the timer has it after the next drawing. `isDefault`: the preferences hold it already. */
  configure(recipe: TimerRecipe, isDefault: boolean): void;
  intentionChange(text: string): void;
  /** The round button. The status tells afterwards whether it did anything. */
  toggle(): Promise<void>;
  /** True while a start waits for the user's word about alerts. */
  isAsking: { get(): boolean; subscribe(listener: () => void): () => void };
  /** The last cycle's summary was not seen yet, and no new cycle starts before that. */
  isSummaryAwaited(): boolean;
  end(): void;
  extend(seconds: number): boolean;
}
