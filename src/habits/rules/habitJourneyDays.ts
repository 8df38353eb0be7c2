/*
 * Lays a habit's journey over calendar days and tells how long it is, what each day shows and
 * which states its legend needs. The replayed credit gives the number of successes still needed,
 * and a search over the schedule turns that number into an end day. Days are handled as numbers
 * for arithmetic and as keys at the edges. The result describes the habit and the today it was
 * made with, so a change of either needs a new one.
 */
import type { LocalDayKey } from "@/core/time/days";
import { type HabitJourney, hasAttempt, isAnswered } from "@/habits/records/habit";
import { dayNumber, dayOfNumber, LAST_HABIT_DAY } from "@/habits/records/habitDays";
import { isHabitDue, scheduledCount } from "@/habits/records/habitSchedule";
import { habitEntriesUpTo, habitEntryOn, habitEvents, habitSuccesses } from "./habitEvents";
import { habitProgressState, lastResetDay } from "./habitProgress";

export type HabitDayState = "success" | "mixed" | "missed" | "unrecorded" | "upcoming" | "rest";
/**
 * A mixed day has no key of its own, as it is covered by those for success and miss; today is
 * added because it can coincide with other states.
 */
export type HabitLegendKey = Exclude<HabitDayState, "mixed"> | "today";

export interface HabitDayCell {
  day: LocalDayKey;
  state: HabitDayState;
  today: boolean;
}

/** A journey laid over the calendar, from its first day to its end. */
export interface HabitJourneyDays {
  /**
   * Calendar days from first to last, rest days included, and at least 1.
   */
  count: number;
  progress: number;
  /**
   * Successful attempts up to today, whatever setbacks later took from the credit.
   */
  successes: number;
  /** Credit that setbacks have taken. */
  losses: number;
  /** Some day holds more than one attempt. */
  legacyAttempts: boolean;
  /**
   * The day of the latest miss that emptied the credit, or undefined without one.
   */
  lastReset: LocalDayKey | undefined;
  /**
   * Index 0 is the journey's first day; the index is not checked against the count.
   */
  dayAt(index: number): LocalDayKey;
  legend(): Set<HabitLegendKey>;
  cell(day: LocalDayKey): HabitDayCell;
}

/**
 * An unfinished journey ends on the earliest day on which its target can still be reached, so every
 * miss and every open day makes it longer.
 */
export function habitDayJourney(habit: HabitJourney, today: LocalDayKey): HabitJourneyDays {
  const entries = habitEntriesUpTo(habit, today);
  const { progress, completedDay } = habitProgressState(habit, today);
  const successes = habitSuccesses(habit, today).length;
  const start = dayNumber(habit.createdDay);
  const todayNumber = dayNumber(today);
  // Once today is answered it can bring no further success, so counting begins tomorrow. A journey
  // that starts in the future counts from its start.
  const firstOpen = Math.max(start, todayNumber) + (isAnswered(habitEntryOn(habit, today)) ? 1 : 0);
  // A completed journey reaches to its last entry up to today, so days recorded after completion
  // are still shown. Otherwise, with 10 of 30 reached, the end is the twentieth due day from the
  // first open one.
  const end = completedDay
    ? dayNumber(entries.at(-1)?.day ?? completedDay)
    : nthDueDay(habit, firstOpen, habit.target - progress);
  const count = Math.max(1, end - start + 1);

  return {
    count,
    progress,
    successes,
    losses: successes - progress,
    legacyAttempts: habitEvents(habit, today).length > entries.length,
    lastReset: lastResetDay(habit, today),
    dayAt: (index) => dayOfNumber(start + index),
    cell: (day) => ({ day, state: habitDayState(habit, day, today), today: day === today }),
    legend() {
      // Where the journey would end had every due day succeeded: day 29 for a daily habit of 30.
      const idealEnd = nthDueDay(habit, start, habit.target);
      // An entry may itself be unrecorded, so having one does not make a day answered.
      const answeredPast = entries.filter(
        (entry) => entry.day < today && (hasAttempt(entry, "success") || hasAttempt(entry, "missed")),
      );
      // Rest and unrecorded days are found by comparing counts instead of walking the days: fewer
      // due days than calendar days means some rest, and more past due days than answered ones
      // means some are open.
      const occurs: Record<HabitLegendKey, boolean> = {
        today: todayNumber >= start && todayNumber <= end,
        rest: scheduledCount(habit, start, end) < count,
        upcoming: scheduledCount(habit, Math.max(start, todayNumber + 1), Math.min(end, idealEnd)) > 0,
        success: successes > 0,
        missed: entries.some((entry) => hasAttempt(entry, "missed")),
        unrecorded: scheduledCount(habit, start, Math.min(end, todayNumber - 1)) > answeredPast.length,
      };
      return new Set((Object.keys(occurs) as HabitLegendKey[]).filter((key) => occurs[key]));
    },
  };
}

export function habitDayState(habit: HabitJourney, day: LocalDayKey, today: LocalDayKey): HabitDayState {
  // Being due is asked first, so a future day of rest is rest and not upcoming.
  if (!isHabitDue(habit, day)) return "rest";
  if (day > today) return "upcoming";
  const entry = habitEntryOn(habit, day);
  // Both outcomes on one day make it mixed, in whichever order they came.
  if (hasAttempt(entry, "missed")) return hasAttempt(entry, "success") ? "mixed" : "missed";
  return hasAttempt(entry, "success") ? "success" : "unrecorded";
}

/** By bisection; the last day there is when none suffices. */
function nthDueDay(habit: HabitJourney, first: number, needed: number): number {
  let high = dayNumber(LAST_HABIT_DAY);
  // A first day beyond the calendar's last one is pulled back to it, and the loop then does not
  // run.
  let low = Math.min(first, high);
  while (low < high) {
    const middle = (low + high) >> 1;
    // The answer stays between low and high. For Mondays only, counted from a Monday with 2
    // needed, a middle 6 days on has 1 and moves low up, while 7 days on has 2 and becomes the new
    // high.
    if (scheduledCount(habit, first, middle) >= needed) high = middle;
    else low = middle + 1;
  }
  return low;
}
