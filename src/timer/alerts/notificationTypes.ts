import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

/** What the timer engine tells the alerts with every call: the running phase and what follows it. */
export interface TimerNotificationContext {
  phase: TimerPhase;
  status: TimerStatus;
  round: number;
  /** For the open timer the current round plus 1. */
  totalRounds: number;
  phaseDurationSeconds: number;
  /** Seconds focused in an open focus, seconds left in every other phase. */
  timerValueSeconds: number;
  /** When the running open focus began, in milliseconds. */
  phaseStartedAt?: number;
  /** The focus length chosen for this cycle. */
  focusMinutes: number;
  shortBreakDurationSeconds: number;
  /** 0: the cycle ends without a long break. */
  longBreakDurationSeconds: number;
  longBreakSilent: boolean;
  /** The current phase is a long break that ends without a sound. */
  silentCompletion: boolean;
  autoStartNextFocusRound: boolean;
  /** The open timer is in a focus phase. */
  isOpenTimer: boolean;
  /** The open timer is in a break. */
  openBreak: boolean;
  intention: string;
  showIntentionOnLockScreen: boolean;
  liveStatusEnabled: boolean;
  gentleBreakReminderEnabled: boolean;
  ambientAudioMuted: boolean;
}

export type TimerNotificationKind =
  | "timer-complete"
  | "timer-scheduled-complete"
  | "timer-gentle-reminder"
  | "timer-status";

/** Travels with a timer notification and comes back with a tap on it. */
export interface TimerNotificationData {
  /** Absent on a status notification of a phase without an end. */
  endsAt?: number;
  /** Where the timer stands when a button of the notification may still act. */
  expectedPhase: TimerPhase;
  expectedRound: number;
  kind: TimerNotificationKind;
  phase: TimerPhase;
  phaseToken: string;
  round: number;
  scope: "vererazu-timer";
  url: "/";
  /** These two only on the status notification. */
  status?: TimerStatus;
  timerValueSeconds?: number;
}
