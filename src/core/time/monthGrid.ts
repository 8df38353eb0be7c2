import { addDays, dayAtNoon, type LocalDayKey, startOfWeek, toLocalDayKey } from "./days";

/** "YYYY-MM": months compare as their keys do. */
export function monthOf(day: LocalDayKey): string {
  return day.slice(0, 7);
}

/** The first day of the month that lies so many months from the day's; no valid key beyond the year 9999. */
export function firstOfMonth(day: LocalDayKey, monthsLater = 0): LocalDayKey {
  const date = dayAtNoon(day);
  if (!date) throw new RangeError("invalid_day");
  date.setMonth(date.getMonth() + monthsLater, 1);
  return toLocalDayKey(date);
}

/** The 42 days of the six weeks that show the day's month. */
export function monthGrid(day: LocalDayKey, firstWeekday: number): LocalDayKey[] {
  const start = startOfWeek(firstOfMonth(day), firstWeekday);
  return Array.from({ length: 42 }, (_, index) => addDays(start, index));
}

export function inRowsOfSeven<T>(days: readonly T[]): T[][] {
  return Array.from({ length: Math.ceil(days.length / 7) }, (_, row) => days.slice(row * 7, row * 7 + 7));
}
