import type { VererazuSettings } from "@/core/preferences/timerSettings";
import type { ReadonlySignal } from "@/core/state/signal";
import type { FocusRoundDestination, TimerPhase, TimerState } from "./timerState";

/** What the home screen hands to the timer on every render; the timer works with the latest values. */
export interface VererazuTimerOptions extends VererazuTimerEvents {
  /** The preset or the user's own settings; a cycle under way keeps those it began with. */
  settings: VererazuSettings;
  isPreferencesReady: boolean;
  notificationsEnabled: boolean;
  liveStatusEnabled: boolean;
  timerFocusAlertsEnabled: boolean;
  gentleBreakReminderEnabled: boolean;
  showIntentionOnLockScreen: boolean;
  /** Empty when there is none. */
  intention: string;
  ambientAudioMuted: boolean;
  /** Runs before each save. The timer waits for it only briefly and saves even when it fails. */
  beforeSessionPersist?: () => Promise<unknown>;
}

/** What the timer tells its owner. One that throws is reported and does not disturb the timer. */
export interface VererazuTimerEvents {
  /**
   * `continuing`: the round belongs to a cycle under way. The last two come only with a round
   * that began by itself and ended while nobody watched: where it led, and when it ended.
   */
  onFocusSessionStarted?: (
    plannedSeconds: number,
    continuing: boolean,
    completedDestination?: FocusRoundDestination,
    completedAt?: number,
  ) => void;
  /** The time focused in the current round: with every shown second, and with `saveNow` at a checkpoint. */
  onFocusSessionProgress?: (focusedSeconds: number, saveNow: boolean) => void;
  onFocusPaused?: (round: FocusRoundKey) => void;
  onFocusRoundObserved?: (observation: FocusRoundObservation) => void;
  onFocusRoundCompleted?: (
    durationSeconds: number,
    destination: FocusRoundDestination,
    completedInForeground: boolean,
    completedAt: number,
    reopened: boolean,
  ) => void;
  /** The round that had just completed runs again; its first length must not count twice. */
  onFocusRoundReopened?: (completedDurationSeconds: number) => void;
  onFocusRoundReopenUndone?: (completedDurationSeconds: number) => void;
  /** A focus round was skipped and can no longer be brought back. Comes before `onPhaseSkipCommitted`. */
  onFocusRoundSkipped?: (skipped: SkippedFocusRound) => void;
  /** Any skip became final. When it ended the cycle, `onFocusCycleCompleted` follows. */
  onPhaseSkipCommitted?: (skip: CommittedPhaseSkip) => void;
  /** The user ended a cycle outside its long break. */
  onFocusSessionAbandoned?: (focusedSeconds: number, cancelledStart: boolean) => void;
  onFocusCycleCompleted?: () => void;
  onManualCycleEnded?: (end: ManualCycleEnd) => void;
  onSoundCueRequested?: (cue: TimerSoundCue) => void;
  onSoundCueCancelled?: () => void;
}

export type TimerSoundCue =
  | "regularRoundCompleted"
  | "cycleCompleted"
  | "shortBreakCompleted"
  | "longBreakCompleted";

export interface FocusRoundKey {
  /** When the cycle began, in milliseconds; the same for all its rounds. */
  cycleSeed: number | null;
  round: number;
  reopened: boolean;
}

export interface FocusRoundObservation {
  cycleSeed: number | null;
  round: number;
  /** The round ends its cycle. */
  final: boolean;
  /** It ended before the user's eyes. */
  foreground: boolean;
  completedAt: number;
  /** The planned length of a structured round, the focused time of an open one. */
  durationSeconds: number;
  kind: "structured" | "open";
  /** Only on the structured round that was running when it ended. */
  reopened?: boolean;
}

interface SkippedFocusRound extends FocusRoundKey {
  focusedSeconds: number;
  destination: FocusRoundDestination;
}

interface CommittedPhaseSkip {
  cycleSeed: number | null;
  round: number;
  phase: TimerPhase;
  nextPhase: TimerPhase;
  /** The last round (in a cycle without a long break) or the long break was skipped. */
  endedCycle: boolean;
}

interface ManualCycleEnd {
  cycleSeed: number | null;
  completedAt: number;
  /** Focused in the round that was cut off. */
  focusSeconds: number;
  cancelledStart: boolean;
}

/** The timer without its running seconds: it changes only when something other than the time did. */
export interface TimerView extends Omit<TimerState, "remainingSeconds" | "elapsedSeconds"> {
  /** Until then every operation refuses. */
  isReady: boolean;
  hasRestoreError: boolean;
  /** When the cycle began, in milliseconds; null before its first start. */
  cycleSeed: number | null;
  completedRounds: number;
  /** False only at the untouched start of a cycle. */
  isCycleInProgress: boolean;
  /** The settings of the current cycle. */
  runtimeSettings: VererazuSettings;
  /** The end of the running countdown. */
  phaseEndsAt: number | null;
}

/** Each answers false, null or nothing, and changes nothing, when it does not apply. */
export interface VererazuTimerOperations {
  retryRestore(): void;
  /** The length of a cycle that has not begun: the focus dial. */
  selectFocusMinutes(minutes: number): void;
  /** Starts the waiting phase, pauses a running one, resumes a paused one. */
  toggleTimer(): void;
  startNextFocusRound(): boolean;
  /** Answers the phase now current. */
  skipPhase(): TimerPhase | null;
  undoPhaseSkip(): boolean;
  commitPendingPhaseSkip(): void;
  /** Takes up the round that has just completed again; answers the id for its undo. */
  extendCompletedFocusWithUndo(minutes: number): number | null;
  addRunningFocusMinutesWithUndo(minutes: number): number | null;
  extendRunningFocusBySeconds(seconds: number): boolean;
  finishReopenedFocusEarly(): void;
  undoFocusExtension(id: number): boolean;
  dismissFocusExtensionUndo(id: number): void;
  startOpenBreak(minutes: number, autoStartFocusRounds: boolean): boolean;
  /** Ends the session. */
  resetTimer(): void;
}

/** What `useVererazuTimer(options)` gives the home screen. */
export interface VererazuTimer extends TimerView, VererazuTimerOperations {
  /** Changes with every shown second. Only what draws the time subscribes to it, with `useSignal`. */
  time: ReadonlySignal<TimerState>;
  /** The fields above as they are at this moment, which may be ahead of the last drawing. */
  view: ReadonlySignal<TimerView>;
}
