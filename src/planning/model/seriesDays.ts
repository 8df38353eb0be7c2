/*
 * Calculates on which days a series falls, without walking through it day by day. One function
 * gives a day's number in the series, another the day for a number, and both must agree on the
 * weekly offsets and on a skipped first month. The test for a single day builds on the number and
 * adds deletion and the two kinds of end. Keys are read into calendar numbers in UTC, optionally
 * through a cache that the caller owns.
 */
import { addDays, DAY_MS, type LocalDayKey } from "@/core/time/days";
import { firstOfMonth, monthOf } from "@/core/time/monthGrid";
import type { PlannedIntention } from "./planningData";

type Series = Pick<PlannedIntention, "scheduledDate" | "recurrence">;

interface CalendarDay {
  /** Days since 1970, without a time zone, so that no clock change disturbs a distance. */
  number: number;
  weekday: number;
  /** Year times 12 plus month. */
  month: number;
  dayOfMonth: number;
  monthLength: number;
}

/** One listing reads each key once, however many series ask for it. */
export type DayCache = Map<LocalDayKey, CalendarDay>;

/** The day's place in the series, from 1; its end and the states of its days do not count. */
export function getPlanningOccurrenceOrdinal(
  { scheduledDate, recurrence }: Series,
  day: LocalDayKey,
  cache?: DayCache,
): number | null {
  // Keys of the form YYYY-MM-DD sort as text in the order of their days, so no parsing is needed.
  if (!scheduledDate || day < scheduledDate) return null;
  if (recurrence.kind === "none") return day === scheduledDate ? 1 : null;
  const first = readDay(scheduledDate, cache);
  const asked = readDay(day, cache);
  const distance = asked.number - first.number;
  switch (recurrence.kind) {
    case "daily":
      return distance + 1;
    case "weekly":
      if (!recurrence.weekdays.includes(asked.weekday)) return null;
      // Sums, for each chosen weekday, how often it has come up to the asked day; one not yet
      // reached adds 0. From Tuesday 2025-03-04 with Monday and Thursday, 2025-03-17 is 13 days
      // on: Monday (offset 6) and Thursday (offset 2) add 2 each, so it is the 4th.
      return recurrence.weekdays.reduce(
        (sum, weekday) => sum + Math.floor((distance - daysUntil(weekday, first)) / 7) + 1,
        0,
      );
    case "monthly": {
      const monthDay = recurrence.monthDay ?? first.dayOfMonth;
      // In a shorter month the series falls on the last day: the 31st becomes 28 February 2025.
      if (asked.dayOfMonth !== Math.min(monthDay, asked.monthLength)) return null;
      return asked.month - first.month - skippedMonths(monthDay, first) + 1;
    }
    default:
      return null;
  }
}

/** The inverse of the ordinal. */
export function getDayOfOrdinal({ scheduledDate, recurrence }: Series, ordinal: number): LocalDayKey | null {
  if (!scheduledDate) return null;
  const first = readDay(scheduledDate);
  const steps = ordinal - 1;
  switch (recurrence.kind) {
    case "none":
      return steps === 0 ? scheduledDate : null;
    case "daily":
      return addDays(scheduledDate, steps);
    case "weekly": {
      // Offsets are sorted from the first day on, not from Sunday: from a Tuesday, Monday and
      // Thursday give [2, 6].
      const offsets = recurrence.weekdays.map((weekday) => daysUntil(weekday, first)).sort((a, b) => a - b);
      const offset = offsets[steps % offsets.length];
      // Without weekdays the remainder by 0 is NaN, which finds no offset.
      if (offset === undefined) return null;
      // Ordinal 4 of that series has 3 steps: one full week plus offset 6, or 13 days.
      return addDays(scheduledDate, 7 * Math.floor(steps / offsets.length) + offset);
    }
    case "monthly": {
      const monthDay = recurrence.monthDay ?? first.dayOfMonth;
      // Counts from the first of the month, so that a late day can't spill into the next month;
      // the day itself is cut to the month's length afterwards.
      const month = firstOfMonth(scheduledDate, skippedMonths(monthDay, first) + steps);
      const dayOfMonth = Math.min(monthDay, readDay(month).monthLength);
      return `${monthOf(month)}-${String(dayOfMonth).padStart(2, "0")}`;
    }
  }
}

export function planningIntentionOccursOn(
  intention: PlannedIntention,
  day: LocalDayKey,
  cache?: DayCache,
): boolean {
  const { endsOn, endsAfterOccurrences } = intention.recurrence;
  // The end day itself still belongs to the series.
  if (intention.archivedAt !== null || (endsOn && day > endsOn)) return false;
  const ordinal = getPlanningOccurrenceOrdinal(intention, day, cache);
  // No count means no upper limit.
  return ordinal !== null && ordinal >= 1 && ordinal <= (endsAfterOccurrences ?? Infinity);
}

/**
 * From 0, when the weekday is that of the first day, to 6.
 */
function daysUntil(weekday: number, from: CalendarDay): number {
  return (weekday - from.weekday + 7) % 7;
}

/** The first month does not count when the series' day of it has passed. */
function skippedMonths(monthDay: number, first: CalendarDay): number {
  // A series on the 10th that starts on 15 March skips March, and 10 April becomes its number 1.
  return Math.min(monthDay, first.monthLength) < first.dayOfMonth ? 1 : 0;
}

function readDay(key: LocalDayKey, cache?: DayCache): CalendarDay {
  const known = cache?.get(key);
  if (known) return known;
  const [year, month, dayOfMonth] = key.split("-").map(Number) as [number, number, number];
  const date = new Date(0);
  // The date starts at midnight UTC and the setter returns its milliseconds, so the division gives
  // whole days.
  const number = date.setUTCFullYear(year, month - 1, dayOfMonth) / DAY_MS;
  const weekday = date.getUTCDay();
  // The month from the key counts from 1 and so names the following month here; day 0 of that is
  // the last day of the asked one. This moves the date, so the weekday must be read before.
  date.setUTCMonth(month, 0);
  const day = { number, weekday, month: year * 12 + month, dayOfMonth, monthLength: date.getUTCDate() };
  cache?.set(key, day);
  return day;
}
