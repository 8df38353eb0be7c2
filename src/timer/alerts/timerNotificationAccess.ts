/*
 * Registers the timer's channels and button categories and turns the system's permission into
 * simple answers. isPermitted and request configure first and then read the permission, while
 * canAsk only reads it. They share the isConfigured flag, which lives as long as the created
 * object.
 */
import {
  askForNotifications,
  canAskForNotifications,
  notificationsDeliver,
} from "@/core/notifications/notificationPermission";
import type { NotificationPermissionAnswer } from "@/core/preferences/preferencesServices";
import { notifications } from "@/platform/notifications";
import { TIMER_CATEGORIES } from "./notificationActions";
import { TIMER_CHANNELS } from "./notificationChannels";

/** Whether the timer may show notifications. None of the answers rejects. */
export function createTimerNotificationAccess() {
  let isConfigured = false;

  async function configure(): Promise<void> {
    if (isConfigured) return;
    await Promise.all(TIMER_CHANNELS.map((channel) => notifications.createChannel(channel)));
    const categories = Object.entries(TIMER_CATEGORIES);
    await Promise.all(categories.map(([id, actions]) => notifications.setCategory(id, actions)));
    // Set only after every channel and category went through, so the next call repeats a failed
    // attempt.
    isConfigured = true;
  }

  return {
    async isPermitted(): Promise<boolean> {
      try {
        await configure();
        return notificationsDeliver(await notifications.permission());
      } catch {
        return false;
      }
    },
    /** The user has not allowed them yet, and the system would still show its question. */
    async canAsk(): Promise<boolean> {
      try {
        const permission = await notifications.permission();
        return !notificationsDeliver(permission) && canAskForNotifications(permission);
      } catch {
        return false;
      }
    },
    async request(): Promise<NotificationPermissionAnswer> {
      try {
        await configure();
        const permission = await notifications.permission();
        if (canAskForNotifications(permission)) {
          // The answer to the question counts here, not the permission read before it.
          return notificationsDeliver(await askForNotifications()) ? "granted" : "denied";
        }
        // No question can be shown, so a permission that does not deliver can only be changed in
        // the settings.
        return notificationsDeliver(permission) ? "granted" : "settings-required";
      } catch {
        return "denied";
      }
    },
  };
}
