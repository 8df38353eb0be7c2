/*
 * Reads from a notification which day, and which intention, a planning reminder stands for. The
 * target builds on the navigation check, so both accept the same scope.
 */
import { REMINDERS } from "@/core/notifications/reminders";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import type { ShownNotification } from "@/platform/notifications";

export const PLANNING_REMINDER_SCOPE = REMINDERS.planning.scope;

/** The day that a tapped reminder of the plan opens; null for any other notification. */
export function getPlanningReminderNavigation({ content }: ShownNotification): LocalDayKey | null {
  // The payload may belong to any notification, hence the checks before its values are used.
  const { scope, day } = content.data;
  return scope === PLANNING_REMINDER_SCOPE && isLocalDayKey(day) ? day : null;
}

export function getPlanningReminderTarget(
  notification: ShownNotification,
): { day: LocalDayKey; intentionId: string } | null {
  const day = getPlanningReminderNavigation(notification);
  const { intentionId } = notification.content.data;
  return day !== null && typeof intentionId === "string" ? { day, intentionId } : null;
}
