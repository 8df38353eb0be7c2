/*
 * Fulfils the preferences interface with constants: both support flags are false, and permission
 * reads resolve to false.
 */
import type { AppPreferencesServices } from "@/core/preferences/preferencesServices";

// The timer's alerts are not built yet: nothing is asked, scheduled or shown.
export const preferencesServices: AppPreferencesServices = {
  areNotificationsSupported: false,
  areAlarmsSupported: false,
  setTimerNotificationsEnabled: () => undefined,
  setTimerFocusAlertsEnabled: () => undefined,
  // A request resolves to a refusal without any system prompt. The async members here never
  // reject, so a caller that awaits one simply goes on.
  requestTimerNotificationPermissionAsync: async () => "denied",
  getTimerNotificationPermissionAsync: async () => false,
  synchronizeTimerFocusAlertsAsync: async () => undefined,
  requestTimerFocusAlertPermissionAsync: async () => "unavailable",
  getTimerFocusAlertPermissionAsync: async () => false,
  // Null stands for no status at all, so callers have to handle it.
  getAndroidAlarmAudioStatusAsync: async () => null,
  stopAndroidTimerSystemAlarmPlaybackAsync: async () => undefined,
  getFocusReminderPermissionAsync: async () => false,
  requestFocusReminderPermissionAsync: async () => "denied",
  replaceFocusReminderNotificationsAsync: async () => undefined,
  cancelFocusReminderNotificationsAsync: async () => undefined,
};
