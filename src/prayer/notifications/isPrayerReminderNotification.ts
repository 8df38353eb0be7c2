/*
 * Knows a prayer reminder by the scope in its data, whatever its text says.
 */
import { PRAYER_NOTIFICATION_SCOPE } from "@/core/notifications/notificationCapacity";
import type { ShownNotification } from "@/platform/notifications";

export function isPrayerReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === PRAYER_NOTIFICATION_SCOPE;
}
