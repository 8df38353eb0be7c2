import { createListeners } from "@/core/state/listeners";
import type { NotificationPresentation, ShownNotification } from "@/platform/notifications";
import { reminderKind, REMINDERS } from "./reminders";

const HIDDEN: NotificationPresentation = { banner: false, list: false, sound: false, badge: false };

let isPrayerSuppressed = false;
let areRemindersSuppressed = false;
const heldBack = createListeners<[ShownNotification]>();

/** Hears of each reminder that a running round keeps from showing, as it may matter all the same. */
export const onReminderHeldBack = heldBack.add;

/** Keeps prayer reminders from showing while the app speaks the prayer itself. */
export function setPrayerReminderPresentationSuppressed(on: boolean): void {
  isPrayerSuppressed = on;
}
export const isPrayerReminderPresentationSuppressed = () => isPrayerSuppressed;

/** Keeps the reminders that are quiet in focus from showing while a round runs. */
export function setFocusReminderPresentationSuppressed(on: boolean): void {
  areRemindersSuppressed = on;
}
export const isFocusReminderPresentationSuppressed = () => areRemindersSuppressed;

/** How a notification shows that arrives while the app is in front. */
export async function handleNotification(notification: ShownNotification): Promise<NotificationPresentation> {
  const { scope, kind } = notification.content.data;
  const reminder = reminderKind(notification);
  if (reminder === "prayers" && isPrayerSuppressed) return HIDDEN;
  if (scope === "vardel-campaign-v1") return { ...HIDDEN, list: true, priority: "high" };
  if (reminder && REMINDERS[reminder].isQuietInFocus && areRemindersSuppressed) {
    heldBack.notify(notification);
    return { ...HIDDEN, priority: "low" };
  }
  // The timer plays its own cue and shows the new phase.
  if (reminder === "timer") return { ...HIDDEN, list: kind === "timer-status", priority: "low" };
  return { banner: true, list: true, sound: true, badge: false, priority: "default" };
}
