/*
 * Keeps the list of room reminders in the device record and brings the system's scheduled
 * notifications into line with it. Each change goes through one queue, updates the record first
 * and then reconciles the notifications with what was stored. The record therefore decides, and a
 * notification of this scope that it lacks is not wanted.
 */
import { createQueue } from "@/core/async/queue";
import {
  askForNotifications,
  canAskForNotifications,
  notificationsDeliver,
} from "@/core/notifications/notificationPermission";
import { REMINDERS } from "@/core/notifications/reminders";
import { synchronizeReminders } from "@/core/notifications/synchronizeReminders";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { notifications } from "@/platform/notifications";
import type { Clock } from "@/rooms/client/clock";
import type { RoomReminder } from "./deviceRecord";
import { ROOM_REMINDER_SCOPE } from "./roomReminderTarget";
import type { RoomStorage } from "./roomStorage";

const CHANNEL_ID = "focus-room-reminders";
const LEAD_MS = 600_000;
/**
 * With less than half a minute to go until the notification, none is scheduled.
 */
const LEAST_NOTICE_MS = 30_000;
const texts = focusRoomsStrings.notifications;

/**
 * The same room and start give the same id, which is how a reminder is replaced or cancelled
 * without a search.
 */
const reminderId = (code: string, startsAt: number) => `focus-room-${code}-${startsAt}`;

/**
 * Drops what is due or past, then keeps the soonest up to this feature's share. For a session at
 * 12:00 the reminder is due at 11:50, and at 11:50 sharp it is already out.
 */
function earliestToCome(reminders: RoomReminder[], now: number): RoomReminder[] {
  return reminders
    .filter(({ startsAt }) => startsAt - LEAD_MS > now)
    .sort((a, b) => a.startsAt - b.startsAt)
    .slice(0, REMINDERS.focusRooms.share);
}

export async function requestRoomReminderPermission(): Promise<"granted" | "denied"> {
  await notifications.createChannel({
    id: CHANNEL_ID,
    name: texts.channelName,
    description: texts.channelDescription,
    importance: "default",
  });
  const known = await notifications.permission();
  // Asks only where asking is still possible; otherwise the known answer stands.
  const permission = canAskForNotifications(known) ? await askForNotifications() : known;
  return notificationsDeliver(permission) ? "granted" : "denied";
}

/**
 * Looks only at notifications of its own scope, so that other reminders of the app are left alone.
 */
async function reconcile(wanted: RoomReminder[]): Promise<void> {
  const pending = (await notifications.scheduled()).filter(
    ({ content }) => content.data.scope === ROOM_REMINDER_SCOPE,
  );
  const reminders = wanted.map(({ code, id, name, startsAt }) => ({
    id,
    at: startsAt - LEAD_MS,
    channelId: CHANNEL_ID,
    content: {
      // A reminder that is pending keeps its words when the room gets another name.
      title: pending.find((reminder) => reminder.id === id)?.content.title ?? texts.title(name),
      body: texts.body,
      data: { code, scope: ROOM_REMINDER_SCOPE, startsAt },
    },
  }));
  await synchronizeReminders(pending, reminders);
}

export type RoomReminders = ReturnType<typeof createRoomReminders>;

/** Notifications ten minutes before a room's session. */
export function createRoomReminders(device: RoomStorage["device"], clock: Clock) {
  const queue = createQueue();

  // `now` is read when the change runs, not when it was queued.
  async function change(wanted: (reminders: RoomReminder[]) => RoomReminder[], now = clock.now()) {
    const { reminders } = await device.update((record) => ({
      ...record,
      reminders: earliestToCome(wanted(record.reminders), now),
    }));
    await reconcile(reminders);
  }

  return {
    schedule: (code: string, name: string, startsAt: number) =>
      queue(async () => {
        const permission = await requestRoomReminderPermission();
        // The clock is read after the question, which may have stood open for long. A session 10
        // minutes 20 seconds away leaves 20 seconds, so nothing is scheduled, though the answer is
        // still "granted".
        if (permission === "granted" && startsAt - LEAD_MS - clock.now() >= LEAST_NOTICE_MS) {
          const id = reminderId(code, startsAt);
          // Leaves out an entry with the same id first, so scheduling twice keeps one reminder.
          await change((all) => [...all.filter((other) => other.id !== id), { code, id, name, startsAt }]);
        }
        return permission;
      }),
    cancel: (code: string, startsAt: number) =>
      queue(() => change((all) => all.filter(({ id }) => id !== reminderId(code, startsAt)))),
    cancelAll: () => queue(() => change(() => [])),
    // Does not queue, so it may miss a change that is still waiting.
    list: () => device.load().then((record) => record.reminders),
    // Changes nothing itself: the filter in `change` removes what is past, and the notifications
    // are reconciled once more.
    prune: (now?: number) => queue(() => change((all) => all, now)),
  };
}
