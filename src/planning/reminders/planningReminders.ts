/*
 * Brings the scheduled planning notifications in line with the plan it is given. Calls made while
 * a synchronisation runs share its promise and leave only their data behind, and the loop goes on
 * until no newer data waits. Each pass lists the due reminders, keeps the earliest that fit the
 * capacity and notes whether some were left out. Permission and channel are checked only when
 * there is something to set.
 */
import {
  getPlanningNotificationCapacity,
  PRAYER_NOTIFICATION_SCOPE,
  registerPlanningNotificationCapacityReconciler,
  withLocalNotificationCapacity,
} from "@/core/notifications/notificationCapacity";
import { askForNotifications, notificationsDeliver } from "@/core/notifications/notificationPermission";
import { synchronizeReminders, type WantedReminder } from "@/core/notifications/synchronizeReminders";
import { createSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { PlanningData } from "@/planning/model/planningData";
import { notifications } from "@/platform/notifications";
import { type DueReminder, listDueReminders } from "./dueReminders";
import { PLANNING_REMINDER_SCOPE } from "./planningReminderTarget";

const CHANNEL_ID = "planning-reminders";
const texts = appStrings.planning.notifications;

export type ReminderPermission = "granted" | "denied" | "settings-required";

/** More reminders are due than the plan's share of notifications holds. */
const isTrimmed = createSignal(false);
/**
 * `waiting` holds data no pass has taken yet, `run` the promise all callers share while the loop
 * is going.
 */
let waiting: PlanningData | null = null;
let run: Promise<void> | null = null;

// The plan's share is fixed, so it has nothing to give back when prayer reminders take theirs.
registerPlanningNotificationCapacityReconciler(async () => {});

/** Whatever is handed over during a synchronisation is folded into one more, with the newest data. */
export function synchronizePlanningReminders(data: PlanningData): Promise<void> {
  waiting = data;
  run ??= synchronizeWhileWaiting();
  return run;
}

export function subscribePlanningRemindersTrimmed(listener: (isTrimmed: boolean) => void): () => void {
  listener(isTrimmed.get());
  return isTrimmed.subscribe(() => listener(isTrimmed.get()));
}

export async function requestPlanningReminderPermission(): Promise<ReminderPermission> {
  // Android shows its question only once the app has a channel.
  await createChannel();
  const known = await notifications.permission();
  // Asks only when the answer is still open; otherwise what is known already decides.
  const { granted, canAskAgain } = known.granted || !known.canAskAgain ? known : await askForNotifications();
  return granted ? "granted" : canAskAgain ? "denied" : "settings-required";
}

async function synchronizeWhileWaiting(): Promise<void> {
  // Overwritten by each pass, so callers learn how the newest data fared; an earlier failure no
  // longer counts.
  let failure: { error: unknown } | null = null;
  while (waiting) {
    const data = waiting;
    // Emptied before the first await, so that data handed over during the pass is noticed by the
    // loop.
    waiting = null;
    failure = await withLocalNotificationCapacity(() => synchronizePlanningRemindersNow(data)).then(
      () => null,
      (error: unknown) => ({ error }),
    );
  }
  // No await lies between the last look at `waiting` and this line, so no data can slip in and be
  // left lying.
  run = null;
  if (failure) throw failure.error;
}

async function synchronizePlanningRemindersNow(data: PlanningData): Promise<void> {
  const scheduled = await notifications.scheduled();
  const ofScope = (scope: string) => scheduled.filter(({ content }) => content.data.scope === scope);
  const pending = ofScope(PLANNING_REMINDER_SCOPE);
  const capacity = getPlanningNotificationCapacity(ofScope(PRAYER_NOTIFICATION_SCOPE).length);
  const now = Date.now();
  const due = listDueReminders(data, now);
  const kept = due.slice(0, capacity);
  // An empty list must get through without permission, so that reminders no longer wanted can
  // still be removed.
  await synchronizeReminders(pending, kept.map(toReminder), async () => {
    if (kept.length > 0) await requireDelivery();
  });
  // Not reached when the synchronisation throws; the last known value then stands.
  isTrimmed.set(due.length > capacity);
}

async function requireDelivery(): Promise<void> {
  if (!notificationsDeliver(await notifications.permission())) {
    throw new Error("Planning reminder permission is unavailable");
  }
  await createChannel();
  if ((await notifications.channelImportance(CHANNEL_ID)) === "none") {
    throw new Error("Planning reminder channel is disabled");
  }
}

function toReminder({ id, intentionId, day, title, at }: DueReminder): WantedReminder {
  // The scope is how the next pass finds its own notifications again, and how a tap is recognised
  // as one of the plan's.
  const data = { day, intentionId, scope: PLANNING_REMINDER_SCOPE, scheduledAt: at };
  return { id, at, channelId: CHANNEL_ID, content: { title: texts.title, body: title, data } };
}

function createChannel(): Promise<void> {
  return notifications.createChannel({
    id: CHANNEL_ID,
    name: texts.channelName,
    description: texts.channelDescription,
    importance: "default",
  });
}
