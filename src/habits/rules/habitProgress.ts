import type { LocalDayKey } from "@/core/time/days";
import {
  currentAttemptIndex,
  HABIT_TARGET_STEP,
  type HabitJourney,
  type HabitSetback,
} from "@/habits/records/habit";
import { habitDay } from "@/habits/records/habitDays";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { habitDayHasSuccess, habitEntryOn, habitEvents } from "./habitEvents";

export interface HabitProgressState {
  /** The credit; it goes on beyond the target. */
  progress: number;
  /** When the credit last rose to the target without falling below it since. */
  completedDay: LocalDayKey | undefined;
}

export function creditAfterSetback(credit: number, setback: HabitSetback): number {
  if (setback.kind === "deduct") return Math.max(0, credit - setback.days);
  return setback.kind === "reset" ? 0 : credit;
}

/**
 * A habit never changes in place, and a single tap asks a dozen times about the same day: without
 * this, years of entries would be replayed for each.
 */
function oncePerDay<T>(replay: (habit: HabitJourney, day: LocalDayKey) => T) {
  const latest = new WeakMap<HabitJourney, { day: LocalDayKey; outcome: T }>();
  return (habit: HabitJourney, day = habitDay()): T => {
    const known = latest.get(habit);
    if (known?.day === day) return known.outcome;
    const outcome = replay(habit, day);
    latest.set(habit, { day, outcome });
    return outcome;
  };
}

/** Progress is never stored: it is replayed from the attempts. */
export const habitProgressState = oncePerDay((habit, day): HabitProgressState => {
  const { target, setback } = habit;
  let progress = 0;
  let completedDay: LocalDayKey | undefined;
  for (const event of habitEvents(habit, day)) {
    if (event.status === "success") progress += 1;
    else if (event.status === "missed")
      progress = creditAfterSetback(progress, event.setbackApplied ?? setback);
    completedDay = progress < target ? undefined : (completedDay ?? event.day);
  }
  return { progress, completedDay };
});

export function habitProgress(habit: HabitJourney, day = habitDay()): number {
  return habitProgressState(habit, day).progress;
}

export function isHabitComplete(habit: HabitJourney, day: LocalDayKey): boolean {
  return habitProgress(habit, day) >= habit.target;
}

/** A completed journey asks for nothing more, but the success that completed it belongs to its day. */
export function countsForDay(habit: HabitJourney, day: LocalDayKey): boolean {
  return isHabitDue(habit, day) && (habitDayHasSuccess(habit, day) || !isHabitComplete(habit, day));
}

export const lastResetDay = oncePerDay(
  (habit, day) =>
    habitEvents(habit, day).findLast(
      (event) => event.status === "missed" && (event.setbackApplied ?? habit.setback).kind === "reset",
    )?.day,
);

/** The places, from 0, of the counted steps that were filled in at creation. */
export function habitBackfilledSteps(habit: HabitJourney, day = habitDay()): Set<number> {
  if (!habit.entries.some(({ backfilled }) => backfilled)) return new Set();
  const steps: boolean[] = [];
  for (const event of habitEvents(habit, day)) {
    if (event.status === "missed") {
      steps.length = creditAfterSetback(steps.length, event.setbackApplied ?? habit.setback);
    } else if (event.status === "success") {
      const entry = habitEntryOn(habit, event.day);
      steps.push(entry?.backfilled === true && event.attemptIndex === currentAttemptIndex(entry));
    }
  }
  return new Set(steps.flatMap((isBackfilled, place) => (isBackfilled ? [place] : [])));
}

/** The last full thirty reached, if any; the target itself is no milestone. */
export function habitMilestones(habit: HabitJourney, day = habitDay()): number[] {
  const reached = Math.floor(habitProgress(habit, day) / HABIT_TARGET_STEP) * HABIT_TARGET_STEP;
  const milestone = Math.min(reached, habit.target - HABIT_TARGET_STEP);
  return milestone > 0 ? [milestone] : [];
}

export function sortHabitsByCompletion<T extends HabitJourney>(habits: readonly T[], day = habitDay()): T[] {
  const completed = habits.filter((habit) => isHabitComplete(habit, day));
  return [...habits.filter((habit) => !completed.includes(habit)), ...completed];
}
