/*
 * Turns day keys, ranges and clock times into the Arabic labels of the statistics pages.
 */
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { gregorianMonths } from "@/core/texts/calendar";
import type { LocalDayKey } from "@/core/time/days";
import { formatClock } from "@/core/time/formatTime";
import type { StatisticsComparisonRange, StatisticsRange } from "@/intentions/records/statisticsPeriod";

/** "7 مارس 2025". */
export function statisticsDate(day: LocalDayKey): string {
  const [year, month, date] = day.split("-").map(Number);
  // "2025-03-07" gives 2025, 3 and 7; the months are an array from 0, so March is at index 2.
  return `${date} ${gregorianMonths[month! - 1]} ${year}`;
}

export const statisticsTime = formatClock;

export function statisticsRangeLabel({ from, to }: StatisticsRange): string {
  return texts.dateRange(statisticsDate(from), statisticsDate(to));
}

export function statisticsComparisonRangeLabel(range: StatisticsComparisonRange): string {
  const label = statisticsRangeLabel(range);
  // Only null leaves the time out; a value of 0 would still be shown.
  return range.through === null ? label : `${label} · ${texts.throughTime(statisticsTime(range.through))}`;
}
