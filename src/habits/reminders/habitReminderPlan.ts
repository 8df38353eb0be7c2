import { groupBy } from "@/core/groupBy";
import { REMINDERS } from "@/core/notifications/reminders";
import type { LocalDayKey } from "@/core/time/days";
import {
  EVERY_WEEKDAY,
  type Habit,
  type HabitsData,
  isAnswered,
  isLiveHabit,
  latestWeekdays,
} from "@/habits/records/habit";
import { habitDate, habitDay, shiftHabitDay } from "@/habits/records/habitDays";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { isHabitComplete } from "@/habits/rules/habitProgress";

export interface HabitReminderSlot {
  key: string;
  day: LocalDayKey;
  minutes: number;
  scheduledAt: number;
}

const MOST_SLOTS = REMINDERS.habits.share;

export function remindingHabits(data: HabitsData, today: LocalDayKey): Habit[] {
  return data.habits.filter(
    (habit) => isLiveHabit(habit) && habit.reminderEnabled && !isHabitComplete(habit, today),
  );
}

/** The next reminders in time order. Habits of one minute share one, and a recorded day needs none. */
export function habitReminderPlan(data: HabitsData, now = new Date()): HabitReminderSlot[] {
  const today = habitDay(now);
  const habits = remindingHabits(data, today);
  if (habits.length === 0) return [];
  const groups = [...groupBy(habits, (habit) => habit.reminderMinutes ?? data.reminderMinutes)];
  groups.sort(([a], [b]) => a - b);
  // Far enough for a habit of one day a week to fill the share, also when its schedule is still to begin.
  const starts = habits.flatMap(({ schedules }) => schedules.at(-1)?.from ?? []);
  const horizon = shiftHabitDay(
    starts.reduce((a, b) => (a > b ? a : b), today),
    7 * MOST_SLOTS,
  );

  const slots: HabitReminderSlot[] = [];
  for (let day = today; day <= horizon && slots.length < MOST_SLOTS; day = shiftHabitDay(day, 1)) {
    for (const [minutes, group] of groups) {
      const scheduledAt = habitDate(day).setHours(Math.floor(minutes / 60), minutes % 60, 0, 0);
      const isOpen = group.some((habit) => isHabitDue(habit, day) && !isAnswered(habitEntryOn(habit, day)));
      if (isOpen && scheduledAt > now.getTime())
        slots.push({ key: `${day}-${minutes}`, day, minutes, scheduledAt });
    }
  }
  return slots.slice(0, MOST_SLOTS);
}

/** The weekdays on which the next reminder at the shared time would find a habit to remind of. */
export function habitReminderWeekdays(data: HabitsData, now = new Date()): number[] {
  const today = habitDay(now);
  const habits = remindingHabits(data, today);
  const hasPassed = now.getHours() * 60 + now.getMinutes() >= data.reminderMinutes;
  return EVERY_WEEKDAY.filter((weekday) => {
    const ahead = (weekday - now.getDay() + 7) % 7;
    const day = shiftHabitDay(today, ahead === 0 && hasPassed ? 7 : ahead);
    return habits.some((habit) => habit.createdDay <= day && latestWeekdays(habit).includes(weekday));
  });
}
