/*
 * Answers whether prayer notifications would be delivered, either from the current permission
 * alone or after asking for it; where the platform has no notifications, both ways give false
 * without reading the permission.
 */
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import {
  askForNotifications,
  canAskForNotifications,
  notificationsDeliver,
} from "@/core/notifications/notificationPermission";
import { notifications } from "@/platform/notifications";
import { configurePrayerChannels } from "./prayerChannels";

const readPermission = () => waitForNativeOperation(notifications.permission(), { timeoutMs: 5000 });

export async function isPrayerNotificationPermissionGranted(): Promise<boolean> {
  return notifications.supported && notificationsDeliver(await readPermission());
}

export async function requestPrayerNotificationPermission(): Promise<boolean> {
  if (!notifications.supported) return false;
  // Android shows its question only to an app that has a channel.
  await configurePrayerChannels();
  const permission = await readPermission();
  // The question is put only while the system still allows one; otherwise the permission just read
  // decides.
  return notificationsDeliver(canAskForNotifications(permission) ? await askForNotifications() : permission);
}
