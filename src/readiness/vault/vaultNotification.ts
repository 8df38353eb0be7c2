/*
 * Puts the one reminder of the thought vault on the device and takes it away again. Scheduling and
 * cancelling share a queue, and both turn a failure into false, so callers need no catch.
 */
import { createQueue } from "@/core/async/queue";
import {
  askForNotifications,
  canAskForNotifications,
  notificationsDeliver,
} from "@/core/notifications/notificationPermission";
import { REMINDERS } from "@/core/notifications/reminders";
import { appStrings } from "@/core/texts/appStrings";
import { notifications, type ShownNotification } from "@/platform/notifications";

export const THOUGHT_VAULT_REMINDER_SCOPE = REMINDERS.thoughtVault.scope;
/** The id of the reminder, and of its channel. With one id there is never more than one. */
const ID = "thought-vault-reminder-v1";
const COLOR = "#326B57";

const texts = appStrings.mentalExercises.mindDump.reminder;
/**
 * Scheduling takes several awaited steps. The queue keeps a cancel from slipping in between them
 * and being undone by the schedule that follows.
 */
const queue = createQueue();

export function isThoughtVaultReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === THOUGHT_VAULT_REMINDER_SCOPE;
}

/** May ask for the permission. False when the reminder would not arrive; never fails. */
export function scheduleThoughtVaultReminderAsync(at: number): Promise<boolean> {
  return queue(async () => {
    if (!notifications.supported || !(await prepareDelivery())) return false;
    // Clears the pending reminder and one that is already displayed before the new time is set. If
    // scheduling then fails, no old reminder is left.
    await remove();
    await notifications.schedule(
      ID,
      {
        title: texts.title,
        body: texts.body,
        data: { scope: THOUGHT_VAULT_REMINDER_SCOPE, url: "/?thoughtVault=review" },
        color: COLOR,
        interruption: "active",
      },
      { kind: "date", at, channelId: ID },
    );
    return true;
  }).catch(() => false);
}

export function cancelThoughtVaultReminderAsync(): Promise<boolean> {
  return queue(remove).then(
    () => true,
    () => false,
  );
}

/**
 * The channel is created first, because its importance is read at the end. The permission alone is
 * not enough: with a channel of importance "none" the answer is still false.
 */
async function prepareDelivery(): Promise<boolean> {
  await notifications.createChannel({
    id: ID,
    name: texts.channelName,
    description: texts.channelDescription,
    importance: "default",
    light: COLOR,
    vibration: [0, 180],
  });
  const known = await notifications.permission();
  const permission = canAskForNotifications(known) ? await askForNotifications() : known;
  return notificationsDeliver(permission) && (await notifications.channelImportance(ID)) !== "none";
}

/**
 * Covers both states of the reminder: cancel is for one still to come, dismiss for one already
 * shown.
 */
function remove() {
  return Promise.all([notifications.cancel(ID), notifications.dismiss(ID)]);
}
