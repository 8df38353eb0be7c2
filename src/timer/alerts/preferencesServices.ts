import type { AppPreferencesServices } from "@/core/preferences/preferencesServices";
import { notifications } from "@/platform/notifications";
import {
  areCompletionAlarmsSupported,
  getAndroidAlarmAudioStatusAsync,
  getAndroidExactAlarmAccessAsync,
  requestAndroidExactAlarmAccessAsync,
  stopAndroidTimerSystemAlarmPlaybackAsync,
} from "./exactAlarms";
import {
  cancelFocusReminderNotificationsAsync,
  getFocusReminderPermissionAsync,
  replaceFocusReminderNotificationsAsync,
  requestFocusReminderPermissionAsync,
} from "./focusReminderNotifications";
import { timerNotifications } from "./timerNotifications";

/** What carries out the choices of the preferences. */
export const preferencesServices: AppPreferencesServices = {
  ...timerNotifications,
  areNotificationsSupported: notifications.supported,
  areAlarmsSupported: areCompletionAlarmsSupported(),
  requestTimerFocusAlertPermissionAsync: requestAndroidExactAlarmAccessAsync,
  getTimerFocusAlertPermissionAsync: getAndroidExactAlarmAccessAsync,
  getAndroidAlarmAudioStatusAsync,
  stopAndroidTimerSystemAlarmPlaybackAsync,
  getFocusReminderPermissionAsync,
  requestFocusReminderPermissionAsync,
  replaceFocusReminderNotificationsAsync,
  cancelFocusReminderNotificationsAsync,
};
