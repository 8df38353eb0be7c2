import type { AppPreferences } from "@/core/preferences/appPreferences";
import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import { onAppReturn } from "@/core/state/onAppReturn";
import { openSystemPage } from "@/platform/links";

/** Why the chosen alerts can't reach the user: what the system took away. */
export type TimerAlertRepairReason = "notifications" | "alarmPermission" | "alarmVolume";
type TimerAlertStatusLine = "off" | TimerAlertRepairReason;

/**
 * "left-app": a page of the system's settings is open, and the user is expected back. "blocked": only
 * the settings could help, and none opens from here.
 */
type TimerAlertRepairAnswer = "left-app" | "settled" | "blocked";

export function getTimerAlertRepairReason(alerts: {
  alarmAudioNeedsAttention: boolean;
  needsRepair: boolean;
  notificationsEnabled: boolean;
}): TimerAlertRepairReason | null {
  if (!alerts.needsRepair) return null;
  if (!alerts.notificationsEnabled) return "notifications";
  return alerts.alarmAudioNeedsAttention ? "alarmVolume" : "alarmPermission";
}

/** What still works without the repair. */
export function getTimerAlertFallbackMode(reason: TimerAlertRepairReason): TimerAlertMode {
  return reason === "notifications" ? "off" : "standard";
}

export function getTimerAlertStatusLine(alerts: {
  alertMode: TimerAlertMode;
  configured: boolean;
  repairReason: TimerAlertRepairReason | null;
}): TimerAlertStatusLine | null {
  if (!alerts.configured) return null;
  return alerts.alertMode === "off" ? "off" : alerts.repairReason;
}

/** Carries a repair out, also past a visit to the system's settings. */
export function createTimerAlertRepair(configureTimerAlerts: AppPreferences["configureTimerAlerts"]) {
  let modeOnReturn: TimerAlertMode | null = null;

  async function openAppSettings(mode: TimerAlertMode): Promise<TimerAlertRepairAnswer> {
    modeOnReturn = mode;
    if (await openSystemPage("app")) return "left-app";
    modeOnReturn = null;
    return "blocked";
  }

  async function openSoundSettings(): Promise<TimerAlertRepairAnswer> {
    const hasOpened = (await openSystemPage("sound")) || (await openSystemPage("app"));
    return hasOpened ? "left-app" : "settled";
  }

  return {
    async repair(
      reason: TimerAlertRepairReason,
      mode: TimerAlertMode,
      currentMode: TimerAlertMode,
    ): Promise<TimerAlertRepairAnswer> {
      if (reason === "alarmVolume" && mode === currentMode) return openSoundSettings();
      const { notificationPermission, alarmAudioAudible } = await configureTimerAlerts(mode);
      if (notificationPermission === "settings-required") return openAppSettings(mode);
      if (reason === "alarmVolume" && alarmAudioAudible === false) return openSoundSettings();
      return "settled";
    },
    /** The user may have allowed in the settings what was missing. */
    followReturn: () =>
      onAppReturn(() => {
        const mode = modeOnReturn;
        if (mode === null) return;
        modeOnReturn = null;
        configureTimerAlerts(mode).catch(() => undefined);
      }),
  };
}
