import type { VererazuSettings } from "@/core/preferences/timerSettings";
import type { TimerState } from "./timerState";

/** The cycle under way. Its times are absolute, so that it stays right while nobody looks. */
export interface HeldTimer {
  state: TimerState;
  settings: VererazuSettings;
  /** The end of the running countdown. */
  endsAt: number | null;
  /** From when a running open focus counts. */
  startedAt: number | null;
  /** When round 1 began; plants and summaries are known by it. */
  cycleSeed: number | null;
}

/** A skip that the user may still take back. */
export interface PendingPhaseSkip {
  commitTimeout: ReturnType<typeof setTimeout>;
  skippedAt: number;
  nextState: TimerState;
  previousState: TimerState;
  previousEndsAt: number | null;
  previousStartedAt: number | null;
  settings: VererazuSettings;
}

/** An extension of a focus round that the user may still take back. */
export type FocusExtensionUndo = ReopenedRoundUndo | AddedMinutesUndo;

interface ExtensionUndo {
  id: number;
  expiresAt: number;
  round: number;
}

export interface ReopenedRoundUndo extends ExtensionUndo {
  source: "completedFocus";
  completedDurationSeconds: number;
  /** The break that the round was taken up from. */
  previousState: TimerState;
  previousEndsAt: number | null;
}

export interface AddedMinutesUndo extends ExtensionUndo {
  source: "runningFocus";
  addedSeconds: number;
  phaseDurationAfterExtension: number;
}
