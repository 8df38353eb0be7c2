/*
 * Turns raw day records into all that the journey page shows. The records are first normalized and
 * cut off at today; milestones, records, weeks and the time away are then worked out from that one
 * list, so they agree with each other. Nothing is stored, and today is passed in, so equal input
 * gives an equal result.
 */
import type { LocalDayKey } from "@/core/time/days";
import { DEFAULT_WEEK_START_DAY } from "@/core/time/weeks";
import { dayNumber, dayOfNumber, weekStartNumber } from "@/statistics/period/dayNumbers";
import { type JourneyDay, normalizeJourneyDays } from "./journeyDays";
import { type JourneyMilestone, journeyMilestones, type JourneyNextMilestone } from "./journeyMilestones";
import { type JourneyRecords, journeyRecords } from "./journeyRecords";

export const JOURNEY_WEEK_COUNT = 8;
export const JOURNEY_RETURN_MIN_DAYS = 3;

export interface JourneyWeek {
  from: LocalDayKey;
  /**
   * Inclusive: the seventh day, or today in the current week.
   */
  to: LocalDayKey;
  seconds: number;
  activeDays: number;
  current: boolean;
}

/** All the user's focus so far. */
export interface FocusJourney {
  totalSeconds: number;
  focusDays: number;
  rounds: number;
  reached: JourneyMilestone[];
  next: JourneyNextMilestone | null;
  records: JourneyRecords;
  /** Oldest first. */
  weeks: JourneyWeek[];
  /** Since the last day with focus; null when there never was one. */
  daysAway: number | null;
  welcomeBack: boolean;
}

export function buildStatisticsJourney(
  records: readonly JourneyDay[],
  today: LocalDayKey,
  weekStartDay: number = DEFAULT_WEEK_START_DAY,
): FocusJourney {
  // Day keys are zero-padded from year to day, so comparing them as text compares them by date.
  // The steps below need one entry a day, in ascending order.
  const days = normalizeJourneyDays(records).filter(({ day }) => day <= today);
  const { reached, next, totals } = journeyMilestones(days);
  const last = days.at(-1);
  // Counted in whole days: focus on the 15th and today the 18th give 3, just enough for the
  // welcome.
  const daysAway = last ? dayNumber(today) - dayNumber(last.day) : null;
  return {
    totalSeconds: totals.seconds,
    focusDays: totals.days,
    rounds: totals.rounds,
    reached,
    next,
    records: journeyRecords(days, today, weekStartDay),
    weeks: journeyWeeks(days, today, JOURNEY_WEEK_COUNT, weekStartDay),
    daysAway,
    welcomeBack: daysAway !== null && daysAway >= JOURNEY_RETURN_MIN_DAYS,
  };
}

export function journeyWeeks(
  days: readonly JourneyDay[],
  today: LocalDayKey,
  count = JOURNEY_WEEK_COUNT,
  weekStartDay: number = DEFAULT_WEEK_START_DAY,
): JourneyWeek[] {
  // The first day of the oldest week: with eight weeks, 49 days before the start of the current
  // one.
  const first = weekStartNumber(dayNumber(today), weekStartDay) - 7 * (count - 1);
  const weeks = Array.from({ length: count }, (_, index): JourneyWeek => {
    const current = index === count - 1;
    const start = first + 7 * index;
    return {
      from: dayOfNumber(start),
      to: current ? today : dayOfNumber(start + 6),
      seconds: 0,
      activeDays: 0,
      current,
    };
  });
  const firstDay = dayOfNumber(first);
  for (const { day, seconds } of days) {
    if (day < firstDay || day > today) continue;
    // The check above keeps the index in range. Counted from 26 January, 15 March is day 48 and
    // falls in week 6, 16 March is day 49 and opens week 7.
    const week = weeks[Math.floor((dayNumber(day) - first) / 7)]!;
    week.seconds += seconds;
    // Counts entries, so a day given twice would count as two.
    week.activeDays += 1;
  }
  return weeks;
}
