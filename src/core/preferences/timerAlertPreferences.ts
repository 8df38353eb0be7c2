/*
 * Turns the chosen alert mode into permission questions, service switches and stored preferences,
 * and keeps these in step with the system afterwards. The two operations ask the user and end in
 * apply, which sets the services and the state together. The function start sets up three watchers
 * on that same state, so a change made by an operation also decides which permissions are followed
 * from then on. The followers write back to the state when the system's answer differs from what
 * is stored.
 */
import { createShared } from "@/core/async/shared";
import type { TimerAlertMode } from "./experiencePreferences";
import type {
  AlarmPermissionAnswer,
  NotificationPermissionAnswer,
  TimerAlertServices,
} from "./preferencesServices";
import { type PreferencesAccess, UNKNOWN_ALARM } from "./preferencesState";
import { atEachReturn, watchValues } from "./preferenceWatch";

export interface TimerAlertConfiguration {
  /**
   * "skipped" means that the question was not put to the user in this run.
   */
  notificationPermission: NotificationPermissionAnswer | "skipped";
  focusAlertPermission: AlarmPermissionAnswer | "skipped";
  /**
   * Null when the audio status was not asked for or the service gave none.
   */
  alarmAudioAudible: boolean | null;
}

/** Applies the user's choice of timer alerts and follows what the system allows of it. */
export function createTimerAlertPreferences(
  { state, patch, changeExperience }: PreferencesAccess,
  services: TimerAlertServices,
) {
  const experience = () => state.get().experiencePreferences;
  /** Two dialogs that ask at once show the system's question once. */
  const requestNotificationPermissionOnce = createShared(() =>
    services.requestTimerNotificationPermissionAsync(),
  );

  // Sets the prompted mark on every path, including a refusal, so that a later start does not ask
  // again.
  function apply(timerAlertMode: TimerAlertMode, notificationsEnabled: boolean, withAlarms: boolean) {
    services.setTimerNotificationsEnabled(notificationsEnabled);
    services.setTimerFocusAlertsEnabled(withAlarms);
    changeExperience({
      notificationPermissionPrompted: true,
      notificationsEnabled,
      timerAlertMode,
      timerFocusAlertsEnabled: withAlarms,
    });
  }

  /** Asks before the very first start. */
  async function prepareTimerNotificationsForStart(): Promise<NotificationPermissionAnswer | "skipped"> {
    // Runs before the first await, so an already prompted user gets "skipped" without any dialog.
    if (experience().notificationPermissionPrompted || !services.areNotificationsSupported) return "skipped";
    const answer = await requestNotificationPermissionOnce();
    // Read after the dialog has closed, since the preferences may have changed while it was open.
    const { timerAlertMode, timerFocusAlertsEnabled } = experience();
    const isGranted = answer === "granted";
    // The mode "off" becomes "standard" even on a refusal; the enabled switch then carries the
    // refusal. With "assured" granted but the alarm switch off, the call is apply("assured", true,
    // false).
    apply(
      timerAlertMode === "off" ? "standard" : timerAlertMode,
      isGranted,
      isGranted && timerFocusAlertsEnabled,
    );
    return answer;
  }

  async function configureTimerAlerts(mode: TimerAlertMode): Promise<TimerAlertConfiguration> {
    const result: TimerAlertConfiguration = {
      notificationPermission: "skipped",
      focusAlertPermission: "skipped",
      alarmAudioAudible: null,
    };
    // Without notification support any chosen mode is stored as "off".
    if (mode === "off" || !services.areNotificationsSupported) {
      apply("off", false, false);
      return result;
    }
    // Set before the question is put; the branches below settle it again through apply once the
    // answers are in.
    services.setTimerFocusAlertsEnabled(mode === "assured");
    result.notificationPermission = await requestNotificationPermissionOnce();
    if (result.notificationPermission !== "granted") {
      // The chosen mode is kept beside switches that are off. That pair tells the first watcher to
      // go on looking for a permission granted later.
      apply(mode, false, false);
      return result;
    }
    if (mode === "standard") {
      apply("standard", true, false);
      return result;
    }
    result.focusAlertPermission = await services.requestTimerFocusAlertPermissionAsync();
    const isAccessGranted = result.focusAlertPermission === "granted";
    // The audio status is only asked for once access is granted; otherwise audibility stays null.
    const audio = isAccessGranted ? await services.getAndroidAlarmAudioStatusAsync() : null;
    result.alarmAudioAudible = audio?.audible ?? null;
    // Refused alarm access leaves the mode at "assured" with notifications on and only the alarm
    // switch off, so followAlarmAccess can turn it on later.
    apply("assured", true, isAccessGranted);
    patch({
      alarm: {
        isAccessKnown: services.areAlarmsSupported,
        isAccessGranted,
        isAudible: result.alarmAudioAudible,
      },
    });
    // Comes after apply, so the alarm switch is already on when the alarms are synchronized.
    if (isAccessGranted) await services.synchronizeTimerFocusAlertsAsync();
    return result;
  }

  /** The user may withdraw the permission in the system's settings at any time, and give it back. */
  async function followNotificationPermission(isCurrent: () => boolean) {
    const isAllowed = await services.getTimerNotificationPermissionAsync();
    // The wait may outlast the watcher's interest; a late answer must not overwrite newer state.
    if (!isCurrent()) return;
    services.setTimerNotificationsEnabled(isAllowed);
    // The state is written only on a difference, while the service is told each time.
    if (isAllowed !== experience().notificationsEnabled) {
      changeExperience({ notificationsEnabled: isAllowed });
    }
  }

  async function followAlarmAccess(isCurrent: () => boolean) {
    // Whoever comes back to the app has noticed a sounding alarm.
    await services.stopAndroidTimerSystemAlarmPlaybackAsync();
    const [isAccessGranted, audio] = await Promise.all([
      services.getTimerFocusAlertPermissionAsync(),
      services.getAndroidAlarmAudioStatusAsync(),
    ]);
    if (!isCurrent()) return;
    patch({ alarm: { isAccessKnown: true, isAccessGranted, isAudible: audio?.audible ?? null } });
    // Access that was refused at first and granted later in the system's settings.
    if (isAccessGranted && !experience().timerFocusAlertsEnabled) {
      changeExperience({ timerFocusAlertsEnabled: true });
    }
  }

  function start(): () => void {
    // Each watcher picks the few values it depends on.
    const stops = [
      watchValues(
        state,
        ({ isPreferencesReady, experiencePreferences: now }) => [
          isPreferencesReady,
          now.notificationsEnabled,
          // Alerts that were chosen and not allowed, as opposed to none.
          now.notificationPermissionPrompted && now.timerAlertMode !== "off",
        ],
        (isReady, isEnabled, areWanted) => {
          // Until the preferences are ready, the state does not yet speak for the user, so no
          // service is touched.
          if (!isReady) return;
          if (!isEnabled) services.setTimerNotificationsEnabled(false);
          // After a refusal in mode "assured", isEnabled is false but areWanted is true, so the
          // permission is still followed. With mode "off" and notifications off, nothing is.
          if (isEnabled || areWanted) return atEachReturn(followNotificationPermission);
        },
      ),
      watchValues(
        state,
        ({ isPreferencesReady, experiencePreferences: now }) => [
          isPreferencesReady,
          now.notificationsEnabled,
          now.timerFocusAlertsEnabled,
        ],
        (isReady, isEnabled, withAlarms) => {
          if (!isReady) return;
          services.setTimerFocusAlertsEnabled(withAlarms);
          // Nobody awaits this call, so a failure is swallowed here instead of becoming an
          // unhandled rejection.
          if (isEnabled && withAlarms) services.synchronizeTimerFocusAlertsAsync().catch(() => undefined);
        },
      ),
      watchValues(
        state,
        ({ isPreferencesReady, experiencePreferences: now }) => [
          isPreferencesReady && now.notificationsEnabled && now.timerAlertMode === "assured",
        ],
        (usesAlarms) => {
          // Depends on the mode and not on the alarm switch; otherwise access that was first
          // refused would not be noticed when granted.
          if (usesAlarms && services.areAlarmsSupported) return atEachReturn(followAlarmAccess);
          patch({ alarm: UNKNOWN_ALARM });
        },
      ),
    ];
    return () => stops.forEach((stop) => stop());
  }

  return { operations: { prepareTimerNotificationsForStart, configureTimerAlerts }, start };
}
