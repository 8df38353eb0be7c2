import type { LocalDayKey } from "@/core/time/days";
import type { SessionStatus } from "./session";
import type { StatisticsComparisonRange, StatisticsRange } from "./statisticsPeriod";

/** One focus session in a list or an export. */
export interface StatisticsSessionRow {
  id: string;
  startedAt: number;
  day: LocalDayKey;
  seconds: number;
  rounds: number;
  /** The intention, or the title given afterwards to a session without one; may be empty. */
  text: string;
  categoryId: string;
  categoryName: string;
  status: SessionStatus;
  pathId: string | null;
}

/** The last row of the page before. */
export interface StatisticsCursor {
  startedAt: number;
  id: string;
}

export interface StatisticsSessionPage {
  sessions: StatisticsSessionRow[];
  cursor: StatisticsCursor | null;
}

export interface StatisticsDay {
  day: LocalDayKey;
  seconds: number;
  rounds: number;
  sessions: number;
}

export interface StatisticsCategory {
  id: string;
  name: string;
  color: string;
  seconds: number;
}

export interface StatisticsSnapshot {
  range: StatisticsRange;
  days: StatisticsDay[];
  /** Most seconds first. */
  categories: StatisticsCategory[];
  dayCategories: (StatisticsCategory & { day: LocalDayKey })[];
  /** By the local hour of the start; hours without sessions are left out. */
  hours: { hour: number; sessions: number }[];
  seconds: number;
  rounds: number;
  sessions: number;
  calmSeconds: number;
  comparison: {
    current: number;
    previous: number;
    currentRange: StatisticsComparisonRange;
    previousRange: StatisticsComparisonRange;
  } | null;
}

/** A day can stand twice, once for its finished sessions and once for the running one. */
export interface StatisticsJourneyDay {
  day: LocalDayKey;
  seconds: number;
  rounds: number;
}
