import { NATIVE_PICKER_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import type { AlarmPermissionAnswer } from "@/core/preferences/preferencesServices";
import { androidApiLevel } from "@/platform/androidApiLevel";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { canScheduleExactAlarms } from "@/platform/exactAlarms";
import { openSystemPage } from "@/platform/links";
import { notifications } from "@/platform/notifications";
import { type AlarmScheduleAnswer, type CompletionAlarm, timerModule } from "./timerModule";

/**
 * Alarms that also sound on a silent phone. A build without the timer's module has notifications ring as
 * alarms instead; only telling whether they can be heard, and a button that stops them, need the module.
 * Nothing here rejects.
 */

const ALARM_SCHEDULE_TIMEOUT_MS = 8000;
/** From here on the user has to allow exact alarms. */
export const API_LEVEL_WITH_ACCESS = 31;

/** A browser's notification neither rings like an alarm nor comes once the app is closed. */
export function areCompletionAlarmsSupported(): boolean {
  return (notifications.hasChannels && notifications.outlivesApp) || hasAlarmModule();
}

/** Whether alarms of the app's own ring, and not notifications. */
export function hasAlarmModule(): boolean {
  return Boolean(timerModule()?.replaceAndroidCompletionAlarmScheduleAsync);
}

export async function getAndroidExactAlarmAccessAsync(): Promise<boolean> {
  const level = androidApiLevel();
  if (level !== null && level < API_LEVEL_WITH_ACCESS) return true;
  try {
    const answer =
      (await timerModule()?.isExactAlarmAccessGrantedAsync?.()) ?? (await canScheduleExactAlarms());
    return answer ?? false;
  } catch {
    return false;
  }
}

/** Sends the user to the system's page and judges by what holds on the return. */
export async function requestAndroidExactAlarmAccessAsync(): Promise<AlarmPermissionAnswer> {
  if (await getAndroidExactAlarmAccessAsync()) return "granted";
  const returned = waitForReturn();
  try {
    // The page may answer only when the user comes back, or never.
    const page = openAccessSettings().then((hasOpened) => (hasOpened ? returned.promise : false));
    const hasReturned = await waitForNativeOperation(Promise.race([returned.promise, page]), {
      timeoutMs: NATIVE_PICKER_TIMEOUT_MS,
    });
    if (!hasReturned) return "unavailable";
    return (await getAndroidExactAlarmAccessAsync()) ? "granted" : "denied";
  } catch {
    return "unavailable";
  } finally {
    returned.stop();
  }
}

function openAccessSettings(): Promise<boolean> {
  const module = timerModule();
  return module?.openExactAlarmAccessSettingsAsync?.() ?? openSystemPage("exactAlarms");
}

/** Settles once the app has been away and is in front again. */
function waitForReturn(): { promise: Promise<true>; stop: () => void } {
  let stop = () => {};
  const promise = new Promise<true>((resolve) => {
    let hasLeft = getAppActivity() !== "active";
    stop = onAppActivityChange((activity) => {
      if (activity !== "active") hasLeft = true;
      else if (hasLeft) resolve(true);
    });
  });
  return { promise, stop };
}

export async function replaceAndroidTimerSystemAlarmScheduleAsync(
  alarms: readonly CompletionAlarm[],
): Promise<AlarmScheduleAnswer> {
  const none = { scheduledCount: 0, alarmVolumeZero: false };
  try {
    const replaced = timerModule()?.replaceAndroidCompletionAlarmScheduleAsync?.(alarms);
    if (!replaced) return { ...none, status: "unavailable" };
    return await waitForNativeOperation(replaced, { timeoutMs: ALARM_SCHEDULE_TIMEOUT_MS });
  } catch {
    return { ...none, status: "failed" };
  }
}

export async function cancelAndroidTimerSystemAlarmScheduleAsync(): Promise<void> {
  try {
    const cancelled = timerModule()?.cancelAndroidCompletionAlarmScheduleAsync?.();
    if (cancelled) await waitForNativeOperation(cancelled, { timeoutMs: ALARM_SCHEDULE_TIMEOUT_MS });
  } catch {
    // The next schedule takes the place of this one.
  }
}

/** Null when the device can't tell. */
export async function getAndroidAlarmAudioStatusAsync(): Promise<{ audible: boolean } | null> {
  try {
    return (await timerModule()?.getAndroidAlarmAudioStatusAsync?.()) ?? null;
  } catch {
    return null;
  }
}

export async function stopAndroidTimerSystemAlarmPlaybackAsync(): Promise<void> {
  try {
    await timerModule()?.stopAndroidCompletionAlarmPlaybackAsync?.();
  } catch {
    // The alarm has a button of its own.
  }
}
