import type { NotificationPresentation, ShownNotification } from "@/platform/notifications";
import { PRAYER_NOTIFICATION_SCOPE } from "./notificationCapacity";

const REMINDER_SCOPES: readonly unknown[] = [
  "focus-routine-reminder",
  "cards-review-v1",
  "habit-review-v1",
  "thought-vault-reminder",
  "focus-room-reminder-v1",
];

const HIDDEN: NotificationPresentation = { banner: false, list: false, sound: false, badge: false };

let isPrayerSuppressed = false;
let areRemindersSuppressed = false;

/** While the app speaks the prayer itself. */
export function setPrayerReminderPresentationSuppressed(on: boolean): void {
  isPrayerSuppressed = on;
}
export const isPrayerReminderPresentationSuppressed = () => isPrayerSuppressed;

/** While a reminder of any kind would disturb what is on the screen. */
export function setFocusReminderPresentationSuppressed(on: boolean): void {
  areRemindersSuppressed = on;
}

/** How a notification shows that arrives while the app is in front. */
export async function handleNotification({ content }: ShownNotification): Promise<NotificationPresentation> {
  const { scope, kind } = content.data;
  if (scope === PRAYER_NOTIFICATION_SCOPE && isPrayerSuppressed) return HIDDEN;
  if (scope === "vardel-campaign-v1") return { ...HIDDEN, list: true, priority: "high" };
  if (REMINDER_SCOPES.includes(scope) && areRemindersSuppressed) return { ...HIDDEN, priority: "low" };
  // The timer plays its own cue and shows the new phase.
  if (scope === "vererazu-timer") return { ...HIDDEN, list: kind === "timer-status", priority: "low" };
  return { banner: true, list: true, sound: true, badge: false, priority: "default" };
}
