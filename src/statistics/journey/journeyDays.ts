/*
 * Merges raw focus records into one total per valid day and returns the totals in date order,
 * without days that have no seconds.
 */
import type { StatisticsJourneyDay } from "@/intentions/records/statistics";
import { isValidStatisticsDay } from "@/intentions/records/statisticsPeriod";

export type JourneyDay = StatisticsJourneyDay;

/** One record for each day with focus, earliest first. */
export function normalizeJourneyDays(records: readonly JourneyDay[]): JourneyDay[] {
  const days = new Map<string, JourneyDay>();
  for (const { day, seconds, rounds } of records) {
    if (!isValidStatisticsDay(day)) continue;
    // A fresh total is built for each day, so adding to it leaves the caller's records unchanged.
    const total = days.get(day) ?? { day, seconds: 0, rounds: 0 };
    total.seconds += asCount(seconds);
    total.rounds += asCount(rounds);
    days.set(day, total);
  }
  // Map keys are unique, so the comparison never meets two equal days.
  return [...days.values()].filter((day) => day.seconds > 0).sort((a, b) => (a.day < b.day ? -1 : 1));
}

function asCount(value: number): number {
  // 59.6 counts as 60, while NaN, infinite and negative values count as 0.
  return Number.isFinite(value) && value > 0 ? Math.round(value) : 0;
}
