import type { ShownNotification } from "@/platform/notifications";

export function isFocusReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === "focus-routine-reminder";
}
