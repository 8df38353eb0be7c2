import type { LocalDayKey } from "@/core/time/days";
import type { HabitJourney, HabitSchedule } from "./habit";
import { dayNumber, habitDay, habitWeekday, shiftHabitDay, weekdayOfNumber } from "./habitDays";

type Scheduled = Pick<HabitJourney, "createdDay" | "schedules">;

const LOOK_AHEAD_DAYS = 14;

/** How many items stand at the head of a sorted list, by binary search. */
export function countWhile<T>(sorted: readonly T[], isAtHead: (item: T) => boolean): number {
  let low = 0;
  let high = sorted.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (isAtHead(sorted[middle]!)) low = middle + 1;
    else high = middle;
  }
  return low;
}

export function scheduleOn({ schedules }: Scheduled, day = habitDay()): HabitSchedule | undefined {
  const last = schedules[schedules.length - 1];
  if (last && last.from <= day) return last;
  return schedules[countWhile(schedules, ({ from }) => from <= day) - 1];
}

export function isHabitDue(habit: Scheduled, day = habitDay()): boolean {
  return day >= habit.createdDay && (scheduleOn(habit, day)?.weekdays.includes(habitWeekday(day)) ?? false);
}

/** The first due day of the two weeks after the day. */
export function nextHabitDay(habit: Scheduled, day = habitDay()): LocalDayKey | undefined {
  for (let ahead = 1; ahead <= LOOK_AHEAD_DAYS; ahead += 1) {
    const next = shiftHabitDay(day, ahead);
    if (isHabitDue(habit, next)) return next;
  }
  return undefined;
}

/** Due days from one day number to another, both included. Years cost as little as a week. */
export function scheduledCount({ schedules }: Scheduled, first: number, last: number): number {
  let count = 0;
  for (let index = 0; index < schedules.length; index += 1) {
    const { from, weekdays } = schedules[index]!;
    const next = schedules[index + 1];
    const start = Math.max(first, dayNumber(from));
    const length = Math.min(last + 1, next ? dayNumber(next.from) : Infinity) - start;
    if (length <= 0) continue;
    count += Math.floor(length / 7) * weekdays.length;
    for (let day = start; day < start + (length % 7); day += 1) {
      if (weekdays.includes(weekdayOfNumber(day))) count += 1;
    }
  }
  return count;
}
