/*
 * Defines what the engine needs from the code that notifies the user, and builds the snapshot
 * those calls receive. createNotificationContext flattens the held timer, its cycle settings and
 * the app options into one plain object, so the receiver need not read the engine's state. The
 * settings come from the held timer and not from the options, because a cycle keeps its own.
 */
import type { TimerNotificationContext } from "@/timer/alerts/notificationTypes";
import type { HeldTimer } from "./heldTimer";
import { isOpenTimerBreak, isOpenTimerFocus } from "./openTimer";
import type { VererazuTimerOptions } from "./vererazuTimer";

type Context = TimerNotificationContext;

/** How the timer reaches the user outside the app. It never waits for these and survives their failure. */
export interface TimerAlerts {
  /**
   * endsAt is a moment in epoch milliseconds, not a length.
   */
  beginTimerNotificationsAsync(endsAt: number, context: Context): Promise<unknown>;
  restoreTimerNotificationsAsync(endsAt: number, context: Context): Promise<unknown>;
  showRunningTimerNotificationAsync(
    endsAt: number,
    remainingSeconds: number,
    context: Context,
  ): Promise<unknown>;
  /**
   * An open timer has no fixed end, so these calls take a moment to suggest a break and that
   * break's length in minutes.
   */
  beginOpenTimerNotificationsAsync(
    suggestAt: number,
    breakMinutes: number,
    context: Context,
  ): Promise<unknown>;
  restoreOpenTimerNotificationsAsync(
    suggestAt: number,
    breakMinutes: number,
    context: Context,
  ): Promise<unknown>;
  showRunningOpenTimerNotificationAsync(
    elapsedSeconds: number,
    suggestAt: number,
    breakMinutes: number,
    context: Context,
  ): Promise<unknown>;
  dismissRunningTimerNotificationAsync(): Promise<unknown>;
  clearTimerNotificationsAsync(): Promise<unknown>;
  /**
   * Used by an undone skip before it shows a paused or ready timer, and by a skip with live status
   * on that leaves nothing running.
   */
  clearTimerNotificationRequestsAsync(): Promise<unknown>;
  cancelLeftoverTimerAlertsAsync(): Promise<unknown>;
  syncPausedTimerLiveStatusAsync(context: Context): Promise<unknown>;
  showPausedTimerNotificationAsync(context: Context): Promise<unknown>;
  syncReadyFocusLiveStatusAsync(context: Context): Promise<unknown>;
  showReadyFocusNotificationAsync(context: Context): Promise<unknown>;
  endRunningTimerLiveStatusAsync(): Promise<unknown>;
}

export function createNotificationContext(
  { state, settings, startedAt }: HeldTimer,
  options: VererazuTimerOptions,
): TimerNotificationContext {
  // True for the focus phase of an open timer only, where the value shown counts up from the
  // elapsed seconds; its break counts down like other phases.
  const isOpenTimer = isOpenTimerFocus(state, settings);
  // An open timer has no last round, so its total stays one ahead: round 3 is shown with a total
  // of 4. A missing start is left out rather than passed as null, and break lengths are rounded to
  // whole seconds, so 0.25 minutes give 15.
  return {
    phase: state.phase,
    status: state.status,
    round: state.currentRound,
    totalRounds: settings.timerKind === "open" ? state.currentRound + 1 : settings.roundsBeforeLongBreak,
    phaseDurationSeconds: state.phaseDurationSeconds,
    timerValueSeconds: isOpenTimer ? state.elapsedSeconds : state.remainingSeconds,
    ...(startedAt === null ? {} : { phaseStartedAt: startedAt }),
    focusMinutes: state.selectedFocusMinutes,
    shortBreakDurationSeconds: Math.round(settings.shortBreakMinutes * 60),
    longBreakDurationSeconds: Math.round(settings.longBreakMinutes * 60),
    longBreakSilent: settings.longBreakSilent,
    silentCompletion: state.phase === "longBreak" && settings.longBreakSilent,
    autoStartNextFocusRound: settings.autoStartFocusRounds,
    isOpenTimer,
    openBreak: isOpenTimerBreak(state, settings),
    intention: options.intention,
    showIntentionOnLockScreen: options.showIntentionOnLockScreen,
    liveStatusEnabled: options.liveStatusEnabled,
    gentleBreakReminderEnabled: options.gentleBreakReminderEnabled,
    ambientAudioMuted: options.ambientAudioMuted,
  };
}
