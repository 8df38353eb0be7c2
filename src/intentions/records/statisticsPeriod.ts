/*
 * Resolves the period a user picks into a range of local days, finds the earlier range it is
 * compared with, and filters records by day and category. A period is validated and resolved
 * first; the resulting range then goes to the comparison together with the same period and moment.
 * Days are text keys of the form YYYY-MM-DD, so plain string comparison is also date order, and
 * much of the code here relies on that. Nothing is stored between calls, and the current moment is
 * always passed in.
 */
import {
  addDays,
  dayAtNoon,
  daysBetween,
  isLocalDayKey,
  type LocalDayKey,
  startOfDay,
  startOfWeek,
  toLocalDayKey,
} from "@/core/time/days";
import { DEFAULT_WEEK_START_DAY } from "@/core/time/weeks";

export const STATISTICS_PRESETS = ["last-seven", "today", "week", "month", "all", "custom"] as const;
export type StatisticsPreset = (typeof STATISTICS_PRESETS)[number];

/** What the user looks at; the two days only with "custom". */
export interface StatisticsPeriod {
  preset: StatisticsPreset;
  from?: LocalDayKey;
  to?: LocalDayKey;
}

/** Both days included. */
export interface StatisticsRange {
  from: LocalDayKey;
  to: LocalDayKey;
}

export interface StatisticsComparisonRange extends StatisticsRange {
  /** The moment up to which focus counts; null for whole days. */
  through: number | null;
}

export interface StatisticsFilter {
  day?: LocalDayKey;
  categoryId?: string;
  categoryIds?: readonly string[];
}

/**
 * The lower bound is compared as text, which works because the key check comes first and the parts
 * have a fixed width.
 */
export function isValidStatisticsDay(value: unknown): value is LocalDayKey {
  return isLocalDayKey(value) && value >= "1970-01-01";
}

/**
 * Accepts unknown input, so the shape is checked before any field is read. The two days matter
 * only for "custom", where both must be valid and in order; a one-day period with equal ends
 * passes.
 */
export function isValidStatisticsPeriod(value: unknown): value is StatisticsPeriod {
  if (typeof value !== "object" || value === null) return false;
  const { preset, from, to } = value as StatisticsPeriod;
  if (!STATISTICS_PRESETS.includes(preset)) return false;
  return preset !== "custom" || (isValidStatisticsDay(from) && isValidStatisticsDay(to) && from <= to);
}

/** The start of the day; null for no real day, or one before 1970. */
export function parseStatisticsDay(text: string): Date | null {
  return isValidStatisticsDay(text) ? new Date(startOfDay(text)) : null;
}

export function shiftStatisticsDay(day: LocalDayKey, days: number): LocalDayKey {
  if (!isValidStatisticsDay(day)) throw new Error("Invalid statistics date");
  return addDays(day, days);
}

/** Both ends counted; 0 when one of them is no day. */
export function statisticsDayCount({ from, to }: StatisticsRange): number {
  // The difference alone leaves out one end: 2 March to 4 March differ by 2 and count as 3 days.
  return isValidStatisticsDay(from) && isValidStatisticsDay(to) ? daysBetween(from, to) + 1 : 0;
}

/** The days that a period covers at a moment; "all" begins with the first day that has data. */
export function resolveStatisticsRange(
  period: StatisticsPeriod,
  now: number,
  firstDataDay: LocalDayKey | null,
  weekStartDay: number = DEFAULT_WEEK_START_DAY,
): StatisticsRange {
  // This check is what makes the non-null assertions on the custom days below hold.
  if (!isValidStatisticsPeriod(period)) throw new Error("Invalid statistics period");
  const today = toLocalDayKey(now);
  switch (period.preset) {
    case "custom":
      if (period.to! > today) throw new Error("Future statistics period");
      return { from: period.from!, to: period.to! };
    case "last-seven":
      // Today is one of the seven days, hence six days back.
      return { from: shiftStatisticsDay(today, -6), to: today };
    case "week":
      return { from: startOfWeek(today, weekStartDay), to: today };
    case "month":
      return { from: firstOfMonth(today), to: today };
    case "all":
      // Data that begins today or later, or no data at all, gives just today, so the range never
      // starts after its end.
      return { from: firstDataDay !== null && firstDataDay < today ? firstDataDay : today, to: today };
    case "today":
      return { from: today, to: today };
  }
}

/** A range that still runs is compared with the same elapsed part of the span before it. */
export function statisticsComparisonRanges(
  period: StatisticsPeriod,
  range: StatisticsRange,
  now: number,
): { current: StatisticsComparisonRange; previous: StatisticsComparisonRange } | null {
  // The whole history has no span before it.
  if (period.preset === "all") return null;
  const dayCount = statisticsDayCount(range);
  // The range is already over, so whole days are compared and the range moves back by its own
  // length: 2–4 March is 3 days and is set against 27 February–1 March.
  if (range.to < toLocalDayKey(now)) {
    return {
      current: { ...range, through: null },
      previous: {
        from: shiftStatisticsDay(range.from, -dayCount),
        to: shiftStatisticsDay(range.to, -dayCount),
        through: null,
      },
    };
  }
  // From here the range includes today, which is only partly over, so both sides are cut off at
  // the same time of day.
  const current = { ...range, through: now };
  if (period.preset === "month") {
    const lastOfPrevious = addDays(firstOfMonth(range.to), -1);
    // Joins the previous month with today's day number. The result may be no real day, such as
    // 2026-02-31, but it serves only for the text comparison: it sorts after 2026-02-28, and the
    // real last day is taken instead.
    const sameDay = lastOfPrevious.slice(0, 8) + range.to.slice(8);
    const to = sameDay < lastOfPrevious ? sameDay : lastOfPrevious;
    return { current, previous: { from: firstOfMonth(to), to, through: atTimeOfDay(to, now) } };
  }
  // A begun week moves by a full seven days so that weekdays line up: Sunday to Tuesday is set
  // against the Sunday to Tuesday before. Other ranges move by their own length and end right
  // before the current one begins.
  const shift = period.preset === "week" ? 7 : dayCount;
  const to = shiftStatisticsDay(range.to, -shift);
  return {
    current,
    previous: { from: shiftStatisticsDay(range.from, -shift), to, through: atTimeOfDay(to, now) },
  };
}

export function matchesStatisticsFilter(
  record: { day: LocalDayKey; seconds: number; categoryId: string },
  range: StatisticsRange,
  filter: StatisticsFilter,
): boolean {
  // The conditions all have to hold, so a single category and a list of categories narrow each
  // other. Absent fields and an empty list restrict nothing, and records without focus time are
  // left out in any case.
  return (
    record.day >= range.from &&
    record.day <= range.to &&
    record.seconds > 0 &&
    (!filter.day || record.day === filter.day) &&
    (!filter.categoryId || record.categoryId === filter.categoryId) &&
    (!filter.categoryIds?.length || filter.categoryIds.includes(record.categoryId))
  );
}

function firstOfMonth(day: LocalDayKey): LocalDayKey {
  // The first eight characters are the year and month with their hyphens, as in "2026-03-".
  return `${day.slice(0, 8)}01`;
}

function atTimeOfDay(day: LocalDayKey, moment: number): number {
  // The hours are set on the local date instead of subtracting multiples of 24 hours, which would
  // shift the time of day across a clock change. Starting from noon keeps the date on the intended
  // day.
  const date = dayAtNoon(day)!;
  const time = new Date(moment);
  date.setHours(time.getHours(), time.getMinutes(), time.getSeconds(), time.getMilliseconds());
  return date.getTime();
}
