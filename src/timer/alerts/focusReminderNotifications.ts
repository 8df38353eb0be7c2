/*
 * Plans one weekly notification for each chosen weekday and answers whether such reminders can
 * reach the user. Replacing and cancelling go through one queue, so their removals and schedules
 * don't mix; the permission functions stay outside it. Reaching the user takes both the app's
 * permission and a channel that is not switched off, which is why the two are read together.
 */
import { createQueue } from "@/core/async/queue";
import {
  askForNotifications,
  canAskForNotifications,
  notificationsDeliver,
} from "@/core/notifications/notificationPermission";
import { REMINDERS } from "@/core/notifications/reminders";
import { type FocusReminderSchedule, normalizeFocusReminderSchedule } from "@/core/preferences/focusReminder";
import type { NotificationPermissionAnswer } from "@/core/preferences/preferencesServices";
import { appStrings } from "@/core/texts/appStrings";
import { notifications, type ShownNotification } from "@/platform/notifications";
import { ALERT_COLOR } from "./notificationChannels";

const SCOPE = REMINDERS.focusRoutine.scope;
const CHANNEL_ID = "focus-routine-reminder-v1";
const WEEKDAYS = [0, 1, 2, 3, 4, 5, 6];

const texts = appStrings.preferences.focusReminder;
const enqueue = createQueue();

/**
 * The id depends on the weekday alone, as in focus-routine-reminder-v1-1, so removal needs no
 * record of what was planned.
 */
const reminderId = (weekday: number) => `${CHANNEL_ID}-${weekday}`;

export function isFocusReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === SCOPE;
}

export async function getFocusReminderPermissionAsync(): Promise<boolean> {
  try {
    const [permission, isOn] = await Promise.all([notifications.permission(), isChannelOn()]);
    return notificationsDeliver(permission) && isOn;
  } catch {
    // A state that can't be read counts as not allowed; the caller gets no error.
    return false;
  }
}

export async function requestFocusReminderPermissionAsync(): Promise<NotificationPermissionAnswer> {
  try {
    // On Android, creating a channel that exists leaves the user's own settings for it untouched,
    // so this may run at every request.
    await createChannel();
    const [permission, isOn] = await Promise.all([notifications.permission(), isChannelOn()]);
    // No question is possible, be it because permission is there already or because it was refused
    // for good. Only the settings can help if something is still switched off.
    if (!canAskForNotifications(permission)) {
      return notificationsDeliver(permission) && isOn ? "granted" : "settings-required";
    }
    if (!notificationsDeliver(await askForNotifications())) return "denied";
    return (await isChannelOn()) ? "granted" : "settings-required";
  } catch {
    return "denied";
  }
}

/** All reminders of the schedule, or none when one of them fails. */
export async function replaceFocusReminderNotificationsAsync(schedule: FocusReminderSchedule): Promise<void> {
  const valid = normalizeFocusReminderSchedule(schedule);
  // Thrown before the queue is entered, so an invalid schedule leaves the present reminders as
  // they are.
  if (!valid) throw new Error("Invalid focus reminder schedule.");
  await enqueue(async () => {
    await createChannel();
    await removeAll();
    // Waits for every attempt, failed or not. With Promise.all the clean-up could start while
    // others were still being scheduled, and those would stay behind.
    const results = await Promise.allSettled(
      valid.weekdays.map((weekday) => scheduleReminder(weekday, valid.timeMinutes)),
    );
    const failed = results.find((result) => result.status === "rejected");
    if (!failed) return;
    await removeAll();
    // The caller gets the first failure in the order of the weekdays, after the partial week has
    // been removed.
    throw failed.reason;
  });
}

export function cancelFocusReminderNotificationsAsync(): Promise<void> {
  return enqueue(removeAll);
}

function createChannel(): Promise<void> {
  return notifications.createChannel({
    id: CHANNEL_ID,
    name: texts.channelName,
    description: texts.channelDescription,
    importance: "default",
    light: ALERT_COLOR,
    vibration: [0, 180],
  });
}

/** Switched off by the user in the system's settings. One that was never created counts as on. */
async function isChannelOn(): Promise<boolean> {
  return (await notifications.channelImportance(CHANNEL_ID)) !== "none";
}

function scheduleReminder(weekday: number, timeMinutes: number): Promise<string> {
  // Minutes since midnight are split here: 1110 gives hour 18 and minute 30.
  return notifications.schedule(
    reminderId(weekday),
    {
      title: texts.notificationTitle,
      body: texts.notificationBody,
      color: ALERT_COLOR,
      interruption: "active",
      data: { kind: "focus-reminder", scope: SCOPE, url: "/" },
    },
    {
      kind: "weekly",
      weekday,
      hour: Math.floor(timeMinutes / 60),
      minute: timeMinutes % 60,
      channelId: CHANNEL_ID,
    },
  );
}

async function removeAll(): Promise<void> {
  // All seven weekdays, not only those chosen now, because the earlier schedule may have used
  // others. Reminders already on display are dismissed as well as the pending ones.
  const ids = WEEKDAYS.map(reminderId);
  await Promise.all([
    ...ids.map((id) => notifications.cancel(id)),
    ...ids.map((id) => notifications.dismiss(id)),
  ]);
}
