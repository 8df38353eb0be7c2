/*
 * Brings the notifications on the device in line with a reminder plan. A pass reads the
 * permission, the pending reminders and the recorded days, removes from the plan what is over or
 * already served, clears shown reminders that are no longer wanted, and gives the difference to
 * synchronizeReminders. The record of days is what lets a later pass know that today's reminder
 * has already come.
 */
import { createQueue } from "@/core/async/queue";
import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { fitsIntoPool } from "@/core/notifications/notificationCapacity";
import { canAskForNotifications, notificationsDeliver } from "@/core/notifications/notificationPermission";
import { REMINDERS } from "@/core/notifications/reminders";
import { synchronizeReminders } from "@/core/notifications/synchronizeReminders";
import { reminder as texts } from "@/core/texts/cards/reminder";
import { toLocalDayKey } from "@/core/time/days";
import { notifications, type ShownNotification } from "@/platform/notifications";
import { readCardReminderSlots, writeCardReminderSlots } from "./cardReminder";
import type { CardReminderSlot } from "./cardReminderPlan";

/** The scope of card reminders, and the id of their channel. */
export const CARD_REMINDER_SCOPE = REMINDERS.cards.scope;

/**
 * Passes share the device's list and the stored record, so they run one after another; two at once
 * would each work from lists that the other is changing.
 */
const inTurn = createQueue();

export function isCardReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === CARD_REMINDER_SCOPE;
}

function setUpChannel(): Promise<void> {
  return notifications.createChannel({ id: CARD_REMINDER_SCOPE, name: texts.title, importance: "default" });
}

export async function areCardRemindersAllowed(): Promise<boolean> {
  if (!notificationsDeliver(await notifications.permission())) return false;
  // Permission alone is not enough, since the card channel can be switched off by itself.
  return (await notifications.channelImportance(CARD_REMINDER_SCOPE)) !== "none";
}

/** Asks the user where that is still possible; true when reminders can be delivered afterwards. */
export function requestCardReminderPermission(): Promise<boolean> {
  async function ask() {
    // The channel is created first because its importance is read once the question has been
    // answered.
    await setUpChannel();
    if (canAskForNotifications(await notifications.permission())) await notifications.askPermission();
    return areCardRemindersAllowed();
  }
  return waitForNativeOperation(ask(), { timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS });
}

/** Makes the device's pending reminders those of the plan, and touches only what differs. */
export function synchronizeCardReminders(
  plan: readonly CardReminderSlot[],
  enabled: boolean,
): Promise<"off" | "denied" | "ready"> {
  return inTurn(async () => {
    await setUpChannel();
    const isOn = enabled && (await areCardRemindersAllowed());
    // The full list is kept beside the own one, because the capacity check needs the notifications
    // of other features too.
    const pending = await notifications.scheduled();
    const own = pending.filter(isCardReminderNotification);
    const recorded = await readCardReminderSlots();
    const now = Date.now();
    const today = toLocalDayKey(now);
    // A day whose time has come has had its reminder, wherever a later plan would move it.
    const served = Object.fromEntries(
      Object.entries(recorded).filter(([day, at]) => day >= today && at <= now),
    );
    // If today's reminder came at 20:00 and the user picks 21:00 at 20:10, the new slot is still
    // ahead, but its day is in served and it is dropped.
    const wanted = isOn ? plan.filter(({ day, at }) => at > now && !(day in served)).map(toReminder) : [];

    // The id depends on the day alone, so a shown reminder stays only if that same day is still
    // wanted.
    for (const { id } of (await notifications.shown()).filter(isCardReminderNotification)) {
      if (!wanted.some((reminder) => reminder.id === id)) await notifications.dismiss(id);
    }
    await synchronizeReminders(own, wanted, async () => {
      const fits = wanted.length <= REMINDERS.cards.share && fitsIntoPool(pending, own, wanted.length);
      // Thrown before the record is written, so the stored days never name reminders that had no
      // room.
      if (isOn && !fits) throw new Error("card_reminder_capacity");
      // Served days are written back with the wanted ones; without them the next pass would forget
      // today's reminder and could plan a second. When reminders are off, only served days remain.
      await writeCardReminderSlots({
        ...served,
        ...Object.fromEntries(wanted.map(({ day, at }) => [day, at])),
      });
    });
    // Off is the user's choice and denied is the system's; in both cases wanted was empty, so the
    // same pass has worked towards no reminders.
    return isOn ? "ready" : enabled ? "denied" : "off";
  });
}

function toReminder({ day, at, examTitle, last }: CardReminderSlot) {
  const dayTitle = examTitle === null ? texts.notificationTitle : texts.examTitle(examTitle);
  // The last reminder announces the pause even if an exam is near, so the exam title gives way.
  const title = last ? texts.pausedTitle : dayTitle;
  const body = last ? texts.pausedBody : texts.notificationBody;
  // Time and words are part of the signature while the id stays the same for a day, so a changed
  // hour or title can be told from an unchanged reminder.
  const data = { scope: CARD_REMINDER_SCOPE, signature: JSON.stringify([at, title, body]) };
  const id = `${CARD_REMINDER_SCOPE}-${day}`;
  return { id, day, at, channelId: CARD_REMINDER_SCOPE, content: { title, body, data } };
}
