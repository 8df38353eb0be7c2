import { DAY_MS, type LocalDayKey } from "@/core/time/days";

// Ten years are 3,650 days. Counted as plain numbers they need no time zone, which is the slow part of a date.

/** Days since 1 January 1970, for a valid key. */
export function dayNumber(day: LocalDayKey): number {
  return Date.UTC(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1, Number(day.slice(8))) / DAY_MS;
}

export function dayOfNumber(number: number): LocalDayKey {
  return new Date(number * DAY_MS).toISOString().slice(0, 10);
}

/** Sunday is 0; day 0 was a Thursday. */
export function weekdayOfNumber(number: number): number {
  return (number + 4) % 7;
}

export function weekStartNumber(number: number, weekStartDay: number): number {
  return number - ((weekdayOfNumber(number) - weekStartDay + 7) % 7);
}
