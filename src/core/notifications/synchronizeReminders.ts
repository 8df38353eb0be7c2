import { type NotificationContent, notifications, type ShownNotification } from "@/platform/notifications";
import { areRemindersLost } from "./areRemindersLost";
import type { ReminderScope } from "./reminders";

export interface WantedReminder {
  id: string;
  at: number;
  channelId: string;
  content: NotificationContent & { data: { scope: ReminderScope } };
}

/**
 * Makes an owner's pending notifications the wanted ones, and touches only what differs. `prepare` runs
 * when the outdated ones are gone; if it fails, none is added. One that the device refuses doesn't keep
 * the others from being set. The caller sees to it that two runs of one owner never overlap.
 */
export async function synchronizeReminders(
  own: readonly ShownNotification[],
  wanted: readonly WantedReminder[],
  prepare?: () => Promise<void>,
): Promise<void> {
  const kept = areRemindersLost(own, Date.now())
    ? []
    : own.filter((pending) => wanted.some((reminder) => isSame(reminder, pending)));
  for (const pending of own) {
    if (kept.includes(pending)) continue;
    await notifications.cancel(pending.id);
    await notifications.dismiss(pending.id);
  }
  await prepare?.();

  const failures: unknown[] = [];
  for (const { id, content, at, channelId } of wanted) {
    if (kept.some((pending) => pending.id === id)) continue;
    await notifications
      .schedule(id, content, { kind: "date", at, channelId })
      .catch((error: unknown) => failures.push(error));
  }
  if (failures.length > 0) throw failures.at(-1);
}

/** The time is not compared, as not every device tells it: what depends on it belongs into the id or the data. */
function isSame({ id, content }: WantedReminder, pending: ShownNotification): boolean {
  const { title, body, data } = pending.content;
  return (
    id === pending.id &&
    content.title === title &&
    content.body === body &&
    Object.entries(content.data).every(([key, value]) => data[key] === value)
  );
}
