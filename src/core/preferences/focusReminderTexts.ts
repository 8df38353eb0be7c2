/*
 * Turns the reminder's numbers into the words shown to the user, with every word taken from the
 * shared texts.
 */
import { appStrings } from "@/core/texts/appStrings";
import { hasSystemPages } from "@/platform/links";

const texts = appStrings.preferences.focusReminder;

export const blockedText = hasSystemPages
  ? texts.permissionBlocked
  : appStrings.preferences.notificationsBlockedInBrowser;

/** A minute of the day on a 12-hour clock: "6:00" and the word after it. */
export function clockTime(timeMinutes: number): { value: string; suffix: string } {
  const hour = Math.floor(timeMinutes / 60);
  const minute = String(timeMinutes % 60).padStart(2, "0");
  // Hours 0 and 12 both leave 0 and are shown as 12: minute 0 gives "12:00" with the morning word,
  // 780 gives "1:00" with the afternoon word.
  return { value: `${hour % 12 || 12}:${minute}`, suffix: hour < 12 ? texts.timeAm : texts.timePm };
}

export function clockText(timeMinutes: number): string {
  const { value, suffix } = clockTime(timeMinutes);
  return `${value} ${suffix}`;
}

export function weekdaysText(weekdays: readonly number[]): string {
  // Counts entries only, so the days must be distinct, as normalised schedules are.
  if (weekdays.length === 7) return texts.everyDay;
  return weekdays.map((day) => texts.weekDaysShort[day]).join(texts.weekdaySeparator);
}
