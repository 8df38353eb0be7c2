import type { LocalDayKey } from "@/core/time/days";
import { type Habit, HABIT_TARGET_STEP, type HabitAttempt, isLiveHabit } from "@/habits/records/habit";
import { habitDayHasSuccess, habitEntryOn } from "./habitEvents";
import { countsForDay, habitProgress } from "./habitProgress";
import { habitRuns, longestArchivedRun } from "./habitStats";

/** What a success achieves. */
export interface HabitCheckInMoments {
  milestone: number | undefined;
  /** Told once, on the step that passes the best earlier run. */
  record: number | undefined;
  /** Never for a day with a single habit. */
  dayComplete: boolean;
}

const EARLY_MILESTONES = [3, 7, 14, 21];
const SHORTEST_RUN_WORTH_BEATING = 3;

export function habitMilestoneReached(before: number, after: number, target: number): number | undefined {
  const isMilestone = EARLY_MILESTONES.includes(after) || after % HABIT_TARGET_STEP === 0;
  return isMilestone && before < after && after < target ? after : undefined;
}

/** The habit as it would stand with another current attempt on the day; for previews, never stored. */
export function withTrialAttempt(habit: Habit, day: LocalDayKey, attempt: HabitAttempt): Habit {
  const others = habit.entries.filter((entry) => entry.day !== day);
  return { ...habit, entries: [...others, { ...habitEntryOn(habit, day), day, ...attempt }] };
}

/** Asked before the success is saved. */
export function habitCheckInMoments(
  habit: Habit,
  day: LocalDayKey,
  habits: readonly Habit[],
): HabitCheckInMoments {
  const before = habitProgress(habit, day);
  const runs = habitRuns(withTrialAttempt(habit, day, { status: "success", note: "", updatedAt: 0 }), day);
  const best = Math.max(runs.longestEarlier, longestArchivedRun(habit, day));
  const others = habits.filter(
    (other) => other.id !== habit.id && isLiveHabit(other) && countsForDay(other, day),
  );
  return {
    milestone: habitMilestoneReached(before, before + 1, habit.target),
    record: best >= SHORTEST_RUN_WORTH_BEATING && runs.latest === best + 1 ? runs.latest : undefined,
    dayComplete: others.length > 0 && others.every((other) => habitDayHasSuccess(other, day)),
  };
}
