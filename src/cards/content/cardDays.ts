import { addDays, daysBetween, isLocalDayKey, startOfDay, toLocalDayKey } from "@/core/time/days";

/** A day that a deck or a subject may have its exam on. */
export function isCardDayKey(value: unknown): value is string {
  return isLocalDayKey(value) && value.startsWith("20");
}

/** Fails with "invalid_day": a date that is none would stop every plan that counts the days to it. */
export function requireCardDay(key: string | null | undefined): void {
  if (key && !isCardDayKey(key)) throw new Error("invalid_day");
}

export function localDayKey(time: number): string {
  return toLocalDayKey(time);
}

export function startOfLocalDay(time: number): number {
  return startOfDay(toLocalDayKey(time));
}

/** The first moment after the day that lies `days` days after the time's own. */
export function endOfLocalDay(time: number, days = 0): number {
  return startOfDay(addDays(toLocalDayKey(time), days + 1));
}

/** 0 for today, negative for a day that is over. */
export function daysUntil(key: string, time: number): number {
  return daysBetween(toLocalDayKey(time), key);
}
