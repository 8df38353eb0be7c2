import type { LocalDayKey } from "@/core/time/days";
import { DEFAULT_WEEK_START_DAY } from "@/core/time/weeks";
import { statisticsDayCount, type StatisticsRange } from "@/intentions/records/statisticsPeriod";
import { dayNumber, dayOfNumber, weekdayOfNumber, weekStartNumber } from "./dayNumbers";

export const STATISTICS_CHART_MODES = ["auto", "day", "week", "month"] as const;
export type StatisticsChartMode = (typeof STATISTICS_CHART_MODES)[number];
export type StatisticsChartUnit = "day" | "week" | "month" | "year";

export interface DayTotal {
  day: LocalDayKey;
  seconds: number;
}

/** The days of one column of the chart. */
export interface StatisticsBucket extends StatisticsRange {
  seconds: number;
}

export function statisticsChartUnit(
  range: StatisticsRange,
  mode: StatisticsChartMode = "auto",
): StatisticsChartUnit {
  if (mode !== "auto") return mode;
  const days = statisticsDayCount(range);
  return days <= 7 ? "day" : days <= 70 ? "week" : days <= 1096 ? "month" : "year";
}

/** A mode that would need more than some 370 columns is left out. */
export function statisticsAvailableChartModes(range: StatisticsRange): StatisticsChartMode[] {
  const days = statisticsDayCount(range);
  return STATISTICS_CHART_MODES.filter(
    (mode) => (mode !== "day" || days <= 366) && (mode !== "week" || days <= 1820),
  );
}

/** The chosen mode where the range offers it. The choice itself stays, for a range that does. */
export function effectiveChartMode(range: StatisticsRange, mode: StatisticsChartMode): StatisticsChartMode {
  return statisticsAvailableChartModes(range).includes(mode) ? mode : "auto";
}

/** Every day of the range lies in exactly one bucket, with or without focus. */
export function statisticsBuckets(
  days: readonly DayTotal[],
  range: StatisticsRange,
  mode: StatisticsChartMode = "auto",
  weekStartDay: number = DEFAULT_WEEK_START_DAY,
): StatisticsBucket[] {
  const unit = statisticsChartUnit(range, mode);
  const secondsByDay = new Map(days.map(({ day, seconds }) => [day, seconds]));
  const first = dayNumber(range.from);
  const end = first + statisticsDayCount(range);
  const buckets: StatisticsBucket[] = [];
  let lastGroup: string | number | null = null;
  for (let number = first; number < end; number += 1) {
    const day = dayOfNumber(number);
    const group = unit === "week" ? weekStartNumber(number, weekStartDay) : day.slice(0, KEY_LENGTHS[unit]);
    if (group !== lastGroup) buckets.push({ from: day, to: day, seconds: 0 });
    lastGroup = group;
    const bucket = buckets[buckets.length - 1]!;
    bucket.to = day;
    bucket.seconds += secondsByDay.get(day) ?? 0;
  }
  return buckets;
}

/** How much of a day's key all days of one unit share. */
const KEY_LENGTHS = { day: 10, month: 7, year: 4 };

/** The range begins or ends inside the bucket's week, month or year. */
export function statisticsBucketIsPartial(
  { from, to }: StatisticsRange,
  unit: StatisticsChartUnit,
  weekStartDay: number = DEFAULT_WEEK_START_DAY,
): boolean {
  if (unit === "day") return false;
  const opensUnit = (number: number) =>
    unit === "week"
      ? weekdayOfNumber(number) === weekStartDay
      : dayOfNumber(number).endsWith(unit === "year" ? "-01-01" : "-01");
  return !opensUnit(dayNumber(from)) || !opensUnit(dayNumber(to) + 1);
}
