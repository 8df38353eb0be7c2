/*
 * Sorts the habits into the tab's segments for one given day and counts that day's successes. The
 * groups are picked independently, so one habit may stand in more than one.
 */
import type { LocalDayKey } from "@/core/time/days";
import type { Habit } from "@/habits/records/habit";
import { habitDayHasSuccess } from "@/habits/rules/habitEvents";
import { countsForDay, isHabitComplete, sortHabitsByCompletion } from "@/habits/rules/habitProgress";

export type HabitSegment = "today" | "all" | "completed";

export interface HabitGroups extends Record<HabitSegment, Habit[]> {
  /** How many of today's have a success. */
  done: number;
  /** It takes two habits to make a day worth announcing. */
  isAllDone: boolean;
}

export function groupHabits(habits: readonly Habit[], day: LocalDayKey): HabitGroups {
  const today = habits.filter((habit) => countsForDay(habit, day));
  // Counted within `today`, so other habits never raise it; one success out of one still leaves
  // `isAllDone` false.
  const done = today.filter((habit) => habitDayHasSuccess(habit, day)).length;
  return {
    today,
    all: sortHabitsByCompletion(habits, day),
    completed: habits.filter((habit) => isHabitComplete(habit, day)),
    done,
    isAllDone: today.length >= 2 && done === today.length,
  };
}
