import { DAY_MS, type LocalDayKey, toLocalDayKey } from "@/core/time/days";

// Every save checks tens of thousands of days, so they are counted as plain numbers here: a date
// of the local calendar costs many times as much, and no change of the clock can move a number.

export const FIRST_HABIT_DAY = "2000-01-01";
export const LAST_HABIT_DAY = "2199-12-31";

const DAY_KEY = /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;

export function habitDay(date: Date = new Date()): LocalDayKey {
  return toLocalDayKey(date);
}

export function isHabitDay(value: unknown): value is LocalDayKey {
  if (typeof value !== "string" || !DAY_KEY.test(value)) return false;
  if (value < FIRST_HABIT_DAY || value > LAST_HABIT_DAY) return false;
  // A day beyond its month's end would count on into the next month.
  return dayOfMonth(value) <= 28 || dayNumber(value) < Date.UTC(yearOf(value), monthOf(value) + 1) / DAY_MS;
}

/** Days since 1970-01-01. */
export function dayNumber(day: LocalDayKey): number {
  return Date.UTC(yearOf(day), monthOf(day), dayOfMonth(day)) / DAY_MS;
}

export function dayOfNumber(number: number): LocalDayKey {
  return new Date(number * DAY_MS).toISOString().slice(0, 10);
}

/** Sunday is 0; day 0 was a Thursday. */
export function weekdayOfNumber(number: number): number {
  return (((number + 4) % 7) + 7) % 7;
}

export function habitWeekday(day: LocalDayKey): number {
  return weekdayOfNumber(dayNumber(day));
}

export function shiftHabitDay(day: LocalDayKey, days: number): LocalDayKey {
  return dayOfNumber(dayNumber(day) + days);
}

/** The day at 12:00 local time. */
export function habitDate(day: LocalDayKey): Date {
  return new Date(yearOf(day), monthOf(day), dayOfMonth(day), 12);
}

export const yearOf = (day: LocalDayKey) => twoDigits(day, 0) * 100 + twoDigits(day, 2);
/** January is 0. */
export const monthOf = (day: LocalDayKey) => twoDigits(day, 5) - 1;
export const dayOfMonth = (day: LocalDayKey) => twoDigits(day, 8);

function twoDigits(text: string, at: number): number {
  return (text.charCodeAt(at) - 48) * 10 + text.charCodeAt(at + 1) - 48;
}
