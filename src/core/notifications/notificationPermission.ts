import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { type NotificationPermission, notifications } from "@/platform/notifications";

/** "quiet": they arrive without a sound until the user is asked. "unsupported": the device could not tell. */
export type NotificationAskState = "granted" | "askable" | "quiet" | "blocked" | "unsupported";

const READ_TIMEOUT_MS = 5000;

export function notificationAskState({
  granted,
  canAskAgain,
  partial,
}: NotificationPermission): Exclude<NotificationAskState, "unsupported"> {
  if (granted || partial === "ephemeral") return "granted";
  if (!canAskAgain) return "blocked";
  return partial === "provisional" ? "quiet" : "askable";
}

export async function readNotificationAskState(): Promise<NotificationAskState> {
  if (!notifications.supported) return "unsupported";
  try {
    const permission = notifications.permission();
    return notificationAskState(await waitForNativeOperation(permission, { timeoutMs: READ_TIMEOUT_MS }));
  } catch {
    return "unsupported";
  }
}

export function canAskForNotifications({ granted, canAskAgain, partial }: NotificationPermission): boolean {
  return !granted && canAskAgain && partial !== "ephemeral";
}

export function notificationsDeliver({ granted, partial }: NotificationPermission): boolean {
  return granted || partial !== undefined;
}

/** Reminders that arrive without a sound until the user is asked: the app asks for none, so they are never on. */
export const requestQuietNotificationsAsync = (): Promise<boolean> => Promise.resolve(false);

/** Shows the system's question. It may stay open for long, so the wait has a limit. */
export function askForNotifications(): Promise<NotificationPermission> {
  return waitForNativeOperation(notifications.askPermission(), { timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS });
}
