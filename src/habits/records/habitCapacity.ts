import { currentAttemptIndex, habitJourneys, type HabitsData } from "./habit";

export const MAX_HABITS = 100;
export const MAX_HABIT_DELETIONS = 10_000;
/** Attempts in all, archived journeys included. */
export const MAX_HABIT_RECORDS = 40_000;
export const MAX_HABIT_ATTEMPTS_PER_DAY = 100;
/** In one journey. */
export const MAX_HABIT_SCHEDULES = 1000;
/** Of all habits together. */
export const MAX_ARCHIVED_JOURNEYS = 1000;

export class HabitCapacityError extends Error {
  override readonly name = "HabitCapacityError";

  constructor() {
    super("Habit capacity reached");
  }
}

export function assertHabitCapacity(data: HabitsData): void {
  const journeys = data.habits.flatMap(habitJourneys);
  let attempts = 0;
  for (const { entries } of journeys) for (const entry of entries) attempts += currentAttemptIndex(entry) + 1;
  if (
    data.habits.length > MAX_HABITS ||
    (data.deletedHabits?.length ?? 0) > MAX_HABIT_DELETIONS ||
    journeys.length - data.habits.length > MAX_ARCHIVED_JOURNEYS ||
    journeys.some(({ schedules }) => schedules.length > MAX_HABIT_SCHEDULES) ||
    attempts > MAX_HABIT_RECORDS
  )
    throw new HabitCapacityError();
}
