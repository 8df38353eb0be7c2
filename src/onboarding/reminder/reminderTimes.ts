import type { NotificationAskState } from "@/core/notifications/notificationPermission";

// Minutes after midnight.
const REMINDER_TIME_STEP = 30;
const EARLIEST = 8 * 60;
const LATEST = 22 * 60;
const EVENING = 20 * 60;
const USUAL_TIMES = [8 * 60, 16 * 60, EVENING];
const LEAST_DISTANCE = 90;

/** Whoever has time now will likely have it tomorrow too, unless it is night. */
export function suggestedReminderTime(now: Date): number {
  const time = Math.round((now.getHours() * 60 + now.getMinutes()) / REMINDER_TIME_STEP) * REMINDER_TIME_STEP;
  return time < EARLIEST || time > LATEST ? EVENING : time;
}

/** The suggestion between the two nearest usual times that are not almost the same. */
export function reminderTimeChoices(suggested: number): number[] {
  const distance = (time: number) => Math.abs(time - suggested);
  const others = USUAL_TIMES.filter((time) => distance(time) >= LEAST_DISTANCE)
    .sort((a, b) => distance(a) - distance(b))
    .slice(0, 2);
  return [...others, suggested].sort((a, b) => a - b);
}

export function offersReminderAsk(permission: NotificationAskState, isExperimentOn: boolean): boolean {
  return isExperimentOn && permission === "askable";
}
