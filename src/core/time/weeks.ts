import { type LocalDayKey, startOfWeek } from "./days";

/** Weekday numbers as in `Date.getDay`, in the order in which they are offered: Saturday, Sunday, Monday. */
export const WEEK_START_DAYS = [6, 0, 1] as const;
export type WeekStartDay = (typeof WEEK_START_DAYS)[number];
export const DEFAULT_WEEK_START_DAY: WeekStartDay = 6;

export function isWeekStartDay(value: unknown): value is WeekStartDay {
  return WEEK_START_DAYS.includes(value as WeekStartDay);
}

/** The first day of the week that holds the day. */
export function weekStartDayKey(day: LocalDayKey, weekStartDay: WeekStartDay): LocalDayKey {
  return startOfWeek(day, weekStartDay);
}

/** The seven weekday numbers, beginning with the week's first. */
export function orderedWeekdays(weekStartDay: WeekStartDay): number[] {
  return Array.from({ length: 7 }, (_, index) => (weekStartDay + index) % 7);
}
