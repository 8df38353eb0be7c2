import { AbsentProvider } from "@/core/kit/absent";
import type { ShownNotification } from "@/platform/notifications";

// Prayer reminders are not built yet: this module gives the shell what it asks of them.

export const PrayerRemindersProvider = AbsentProvider;

export function isPrayerReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === "prayer-reminder-v1";
}
