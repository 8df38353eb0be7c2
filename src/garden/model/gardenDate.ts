/*
 * Writes local day keys as dates, week ranges and day labels, with the month names taken from the
 * app's texts.
 */
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { addDays, type LocalDayKey, toLocalDayKey } from "@/core/time/days";

function partsOf(key: LocalDayKey) {
  const [year, month = 1, day] = key.split("-").map(Number);
  return { year, month: appStrings.intentions.reflection.months[month - 1], day };
}

export function gardenDate(key: LocalDayKey): string {
  const { day, month, year } = partsOf(key);
  return `${day} ${month} ${year}`;
}

/** The seven days from the given one; a month or year that both ends share is named once. */
export function gardenWeekRange(week: LocalDayKey): string {
  // Six days on, not seven, since the first day counts too.
  const end = addDays(week, 6);
  const first = partsOf(week);
  const last = partsOf(end);
  if (first.year !== last.year) return `${gardenDate(week)} – ${gardenDate(end)}`;
  // A week from the 3rd puts just "3" before the dash; one from the 28th of a 30-day month ends on
  // the 4th, so its month is named too.
  return `${first.month === last.month ? first.day : `${first.day} ${first.month}`} – ${gardenDate(end)}`;
}

export function gardenDayLabel(day: LocalDayKey, now: number): string {
  const today = toLocalDayKey(now);
  if (day === today) return growthStrings.dayToday;
  return day === addDays(today, -1) ? growthStrings.dayYesterday : gardenDate(day);
}
