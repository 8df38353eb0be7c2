import { addDays, type LocalDayKey, startOfWeek, toLocalDayKey } from "@/core/time/days";
import { monthGrid } from "@/core/time/monthGrid";

/** The plan's weeks begin on Sunday, whatever the user prefers elsewhere. */
const FIRST_WEEKDAY = 0;

export const toPlanningDayKey = toLocalDayKey;

/** The day at 12:00. A day beyond its month rolls over; text of another form gives an invalid date. */
export function fromPlanningDayKey(key: string): Date {
  const match = /^(\d{4})-(\d{2})-(\d{2})$/.exec(key);
  if (!match) return new Date(NaN);
  const date = new Date(2000, 0, 1, 12);
  date.setFullYear(Number(match[1]), Number(match[2]) - 1, Number(match[3]));
  return date;
}

/** For sorting: the earlier day first. */
export function comparePlanningDayKeys(first: LocalDayKey, second: LocalDayKey): number {
  return first < second ? -1 : first > second ? 1 : 0;
}

export function getPlanningWeek(day: LocalDayKey): LocalDayKey[] {
  const start = startOfWeek(day, FIRST_WEEKDAY);
  return Array.from({ length: 7 }, (_, index) => addDays(start, index));
}

export function getPlanningMonthGrid(day: LocalDayKey): LocalDayKey[] {
  return monthGrid(day, FIRST_WEEKDAY);
}
