import type { LocalDayKey } from "@/core/time/days";
import { DEFAULT_WEEK_START_DAY, type WeekStartDay, weekStartDayKey } from "@/core/time/weeks";
import {
  type Habit,
  HABIT_OBSTACLES,
  habitAttempts,
  type HabitJourney,
  habitJourneys,
  type HabitObstacle,
  hasAttempt,
} from "@/habits/records/habit";
import { dayNumber, habitDay, shiftHabitDay } from "@/habits/records/habitDays";
import { isHabitDue, nextHabitDay } from "@/habits/records/habitSchedule";
import {
  habitDayHasSuccess,
  habitEntriesUpTo,
  habitEntryOn,
  habitEvents,
  habitSuccesses,
} from "./habitEvents";
import { habitProgress } from "./habitProgress";

export interface HabitStats {
  /** Successful attempts of the current journey. */
  total: number;
  progress: number;
  /** The streak that is still alive. */
  current: number;
  /** The longest streak of any journey. */
  best: number;
  /** The last due day before this one has no answer. */
  hasUnknown: boolean;
  weekDue: number;
  weekSuccess: number;
}

/** Successful due days in a row. A miss or a due day left out ends a run; a rest day does not. */
interface Runs {
  longestEarlier: number;
  /** The run that is still open, and the day of its last success. */
  latest: number;
  lastDay: LocalDayKey | undefined;
}

const LOOK_BACK_DAYS = 14;

export function habitRuns(habit: HabitJourney, day: LocalDayKey): Runs {
  let longestEarlier = 0;
  let latest = 0;
  let lastDay: LocalDayKey | undefined;
  for (const event of habitEvents(habit, day)) {
    const isSuccess = event.status === "success";
    if (event.status === "unrecorded" || (isSuccess && event.day === lastDay)) continue;
    if (!isSuccess || lastDay === undefined || !isNextDueDay(habit, lastDay, event.day)) {
      longestEarlier = Math.max(longestEarlier, latest);
      latest = 0;
    }
    if (isSuccess) latest += 1;
    lastDay = isSuccess ? event.day : undefined;
  }
  return { longestEarlier, latest, lastDay };
}

function isNextDueDay(habit: HabitJourney, day: LocalDayKey, dueDay: LocalDayKey): boolean {
  return dayNumber(dueDay) === dayNumber(day) + 1 || nextHabitDay(habit, day) === dueDay;
}

export function longestArchivedRun(habit: Habit, day: LocalDayKey): number {
  const runs = (habit.archivedJourneys ?? []).map((journey) => habitRuns(journey, day));
  return runs.reduce((best, { longestEarlier, latest }) => Math.max(best, longestEarlier, latest), 0);
}

export function habitStats(
  habit: Habit,
  day = habitDay(),
  weekStartDay: WeekStartDay = DEFAULT_WEEK_START_DAY,
): HabitStats {
  const { longestEarlier, latest, lastDay } = habitRuns(habit, day);
  const isAlive = lastDay !== undefined && (lastDay === day || (nextHabitDay(habit, lastDay) ?? "") >= day);
  const weekStart = weekStartDayKey(day, weekStartDay);
  const weekDue = Array.from({ length: 7 }, (_, index) => shiftHabitDay(weekStart, index)).filter((other) =>
    isHabitDue(habit, other),
  );
  return {
    total: habitSuccesses(habit, day).length,
    progress: habitProgress(habit, day),
    current: isAlive ? latest : 0,
    best: Math.max(longestEarlier, latest, longestArchivedRun(habit, day)),
    hasUnknown: isLastDueDayOpen(habit, day),
    weekDue: weekDue.length,
    weekSuccess: weekDue.filter((other) => other <= day && habitDayHasSuccess(habit, other)).length,
  };
}

function isLastDueDayOpen(habit: HabitJourney, day: LocalDayKey): boolean {
  for (let back = 1; back <= LOOK_BACK_DAYS; back += 1) {
    const earlier = shiftHabitDay(day, -back);
    if (!isHabitDue(habit, earlier)) continue;
    const entry = habitEntryOn(habit, earlier);
    return !hasAttempt(entry, "success") && !hasAttempt(entry, "missed");
  }
  return false;
}

/** Days with a success, over all of the habit's journeys; two of these can share a day. */
export function habitLifetimeDays(habit: Habit, day = habitDay()): number {
  const successes = habitJourneys(habit)
    .flatMap((journey) => habitEntriesUpTo(journey, day))
    .filter((entry) => hasAttempt(entry, "success"));
  return new Set(successes.map((entry) => entry.day)).size;
}

/** Among equals, the one that is offered first. */
export function mostCommonHabitObstacle(habit: Habit): HabitObstacle | undefined {
  const misses = habitJourneys(habit)
    .flatMap(({ entries }) => entries.filter((entry) => hasAttempt(entry, "missed")))
    .flatMap(habitAttempts)
    .filter(({ status }) => status === "missed");
  const counts = HABIT_OBSTACLES.map((key) => misses.filter(({ obstacle }) => obstacle === key).length);
  const most = Math.max(...counts);
  return most > 0 ? HABIT_OBSTACLES[counts.indexOf(most)] : undefined;
}
