import { createQueue } from "@/core/async/queue";
import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { fitsIntoPool } from "@/core/notifications/notificationCapacity";
import { canAskForNotifications, notificationsDeliver } from "@/core/notifications/notificationPermission";
import { REMINDERS } from "@/core/notifications/reminders";
import { synchronizeReminders, type WantedReminder } from "@/core/notifications/synchronizeReminders";
import { appStrings } from "@/core/texts/appStrings";
import type { HabitsData } from "@/habits/records/habit";
import { type NotificationPermission, notifications, type ShownNotification } from "@/platform/notifications";
import { habitReminderPlan, type HabitReminderSlot } from "./habitReminderPlan";

/** The scope of habit reminders, and the id of their channel. */
export const HABIT_NOTIFICATION_SCOPE = REMINDERS.habits.scope;

/** "off": nothing to remind of. "denied": there is, but no notification would arrive. */
export type HabitReminderResult = "off" | "denied" | "ready";

const texts = appStrings.habits;
const inOrder = createQueue();

export function isHabitReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === HABIT_NOTIFICATION_SCOPE;
}

function createChannel(): Promise<void> {
  return notifications.createChannel({
    id: HABIT_NOTIFICATION_SCOPE,
    name: texts.reminderTitle,
    importance: "default",
  });
}

async function delivers(permission: NotificationPermission): Promise<boolean> {
  return (
    notificationsDeliver(permission) &&
    (await notifications.channelImportance(HABIT_NOTIFICATION_SCOPE)) !== "none"
  );
}

/** Brings the scheduled notifications in line with the data; runs never overlap. */
export function synchronizeHabitReminders(data: HabitsData): Promise<HabitReminderResult> {
  return inOrder(async () => {
    const plan = habitReminderPlan(data);
    const unscheduled = plan.length === 0 ? "off" : "denied";
    if (!notifications.supported) return unscheduled;
    const scheduled = await notifications.scheduled();
    const own = scheduled.filter(isHabitReminderNotification);
    await createChannel();
    const slots = (await delivers(await notifications.permission())) ? plan : [];
    // With nothing to add, a full pool must not keep our outdated reminders from going.
    if (slots.length > 0 && !fitsIntoPool(scheduled, own, slots.length)) {
      throw new Error("Local notification capacity is temporarily unavailable");
    }
    await synchronizeReminders(own, slots.map(toReminder));
    return slots.length > 0 ? "ready" : unscheduled;
  });
}

function toReminder({ key, scheduledAt }: HabitReminderSlot): WantedReminder {
  return {
    id: `${HABIT_NOTIFICATION_SCOPE}-${key}`,
    at: scheduledAt,
    channelId: HABIT_NOTIFICATION_SCOPE,
    content: {
      title: texts.reminderTitle,
      body: texts.reminderBody,
      data: { scope: HABIT_NOTIFICATION_SCOPE, signature: String(scheduledAt) },
    },
  };
}

/** True when reminders can be delivered afterwards. */
export function requestHabitReminderPermission(): Promise<boolean> {
  async function ask() {
    if (!notifications.supported) return false;
    // Android asks only once the app has a channel.
    await createChannel();
    const permission = await notifications.permission();
    return delivers(canAskForNotifications(permission) ? await notifications.askPermission() : permission);
  }
  return waitForNativeOperation(ask(), { timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS });
}
