import { clamp } from "@/core/clamp";
import type { LocalDayKey } from "@/core/time/days";
import {
  shiftStatisticsDay,
  statisticsDayCount,
  type StatisticsRange,
} from "@/intentions/records/statisticsPeriod";
import {
  type FocusGoalPreferences,
  getFocusGoalRevisionForDay,
  resolveFocusGoalForDay,
} from "@/statistics/goal/focusGoal";
import { dayNumber, dayOfNumber } from "@/statistics/period/dayNumbers";
import type { DayTotal } from "@/statistics/period/statisticsBuckets";

/** A day against the goal that it had. `rest`: a goal was in force, but not on this weekday. */
export function statisticsGoalDay(goals: FocusGoalPreferences, day: LocalDayKey, seconds: number) {
  const goal = resolveFocusGoalForDay(goals, day);
  if (!goal) {
    const rest = getFocusGoalRevisionForDay(goals, day)?.enabled ?? false;
    return { goal, rest, remaining: 0, extra: 0, progress: 0 };
  }
  return {
    goal,
    rest: false,
    remaining: Math.max(0, goal.targetSeconds - seconds),
    extra: Math.max(0, seconds - goal.targetSeconds),
    progress: clamp(seconds / goal.targetSeconds, 0, 1),
  };
}

/** The days that had a goal, and those that reached it. Today is not over, and is never judged. */
export function statisticsGoalConsistency(
  goals: FocusGoalPreferences,
  days: readonly DayTotal[],
  range: StatisticsRange,
  today: LocalDayKey,
) {
  const secondsByDay = new Map(days.map(({ day, seconds }) => [day, seconds]));
  const first = dayNumber(range.from);
  const end = first + statisticsDayCount(completedPart(range, today));
  const result = { eligible: 0, achieved: 0 };
  for (let number = first; number < end; number += 1) {
    const day = dayOfNumber(number);
    const goal = resolveFocusGoalForDay(goals, day);
    if (!goal) continue;
    result.eligible += 1;
    if ((secondsByDay.get(day) ?? 0) >= goal.targetSeconds) result.achieved += 1;
  }
  return result;
}

/** Of the days before today; the average is that of the days with focus. */
export function statisticsFocusRhythm(days: readonly DayTotal[], range: StatisticsRange, today: LocalDayKey) {
  const completed = completedPart(range, today);
  const active = days.filter(
    ({ day, seconds }) => day >= completed.from && day <= completed.to && seconds > 0,
  );
  const total = active.reduce((sum, { seconds }) => sum + seconds, 0);
  return {
    activeDays: active.length,
    averageActiveSeconds: active.length > 0 ? Math.round(total / active.length) : 0,
    completedDays: Math.max(0, statisticsDayCount(completed)),
  };
}

function completedPart({ from, to }: StatisticsRange, today: LocalDayKey): StatisticsRange {
  return { from, to: to < today ? to : shiftStatisticsDay(today, -1) };
}
