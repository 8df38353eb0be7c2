import type { FocusReminderSchedule } from "./focusReminder";

export type NotificationPermissionAnswer = "granted" | "denied" | "settings-required";
export type AlarmPermissionAnswer = "granted" | "denied" | "unavailable";

/** What carries out the user's choice of timer alerts. None of it rejects. */
export interface TimerAlertServices {
  /** The device can show notifications at all. */
  areNotificationsSupported: boolean;
  /** The device has alarms that also sound on a silent phone. */
  areAlarmsSupported: boolean;
  setTimerNotificationsEnabled(on: boolean): void;
  setTimerFocusAlertsEnabled(on: boolean): void;
  requestTimerNotificationPermissionAsync(): Promise<NotificationPermissionAnswer>;
  getTimerNotificationPermissionAsync(): Promise<boolean>;
  /** Looks again whether the timer's alerts may use alarms. */
  synchronizeTimerFocusAlertsAsync(): Promise<unknown>;
  /** May send the user to the system's settings and wait for the return. */
  requestTimerFocusAlertPermissionAsync(): Promise<AlarmPermissionAnswer>;
  getTimerFocusAlertPermissionAsync(): Promise<boolean>;
  /** Null when the device can't tell. */
  getAndroidAlarmAudioStatusAsync(): Promise<{ audible: boolean } | null>;
  stopAndroidTimerSystemAlarmPlaybackAsync(): Promise<void>;
}

export interface FocusReminderServices {
  getFocusReminderPermissionAsync(): Promise<boolean>;
  requestFocusReminderPermissionAsync(): Promise<NotificationPermissionAnswer>;
  /** Rejects when not every reminder could be scheduled; none is left then. */
  replaceFocusReminderNotificationsAsync(schedule: FocusReminderSchedule): Promise<void>;
  cancelFocusReminderNotificationsAsync(): Promise<void>;
}

/** The features that act on preferences stand above them, so the root hands them down. */
export type AppPreferencesServices = TimerAlertServices & FocusReminderServices;
