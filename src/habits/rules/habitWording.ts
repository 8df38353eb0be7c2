/*
 * Turns habit values into the texts that the app shows: checkpoints, setbacks, obstacles,
 * failures, times and dates. The wording itself comes from `appStrings`; the functions here pick
 * the text and work out the numbers in it. Nothing is stored: the setback preview applies a trial
 * miss to a habit and compares the journey before and after. The functions for the next recording
 * day build on one another and recognise "tomorrow" by comparing the finished text.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { type Habit, HABIT_TARGET_STEP, type HabitObstacle, type HabitSetback } from "@/habits/records/habit";
import { HabitCapacityError } from "@/habits/records/habitCapacity";
import { dayNumber, dayOfMonth, habitWeekday, monthOf, yearOf } from "@/habits/records/habitDays";
import { nextHabitDay } from "@/habits/records/habitSchedule";
import { withTrialAttempt } from "./habitCheckInMoments";
import { habitDayJourney } from "./habitJourneyDays";

const texts = appStrings.habits;

const EARLY_CHECKPOINTS = [7, 14, 21];

/**
 * The next goal is the nearest early checkpoint above the credit, then the next multiple of the
 * step, and never beyond the target. Credit 8 of 30 gives 14 with 6 remaining; a credit of exactly
 * 14 moves on to 21, so `remaining` is never 0.
 */
export function habitNextCheckpoint(
  credit: number,
  target: number,
): { at: number; remaining: number } | null {
  if (credit >= target) return null;
  const nextStep = (Math.floor(credit / HABIT_TARGET_STEP) + 1) * HABIT_TARGET_STEP;
  const at = Math.min(target, EARLY_CHECKPOINTS.find((checkpoint) => checkpoint > credit) ?? nextStep);
  return { at, remaining: at - credit };
}

/** Empty for a completed journey. */
export function formatHabitCheckpoint(credit: number, target: number): string {
  const next = habitNextCheckpoint(credit, target);
  // Null in place of the number tells the text that the next checkpoint is the target itself.
  return next ? texts.nextCheckpoint(next.remaining, next.at === target ? null : next.at) : "";
}

/** What recording the day as missed would do. */
export function formatSetbackPreview(habit: Habit, day: LocalDayKey): string {
  // Carries the habit's present setback rule, as the credit it costs depends on the rule applied
  // to the miss. The note and the time are fillers for an attempt that is not saved.
  const miss = { status: "missed", note: "", updatedAt: 0, setbackApplied: habit.setback } as const;
  return formatSetbackChange(habit, withTrialAttempt(habit, day, miss), day);
}

export function formatSetbackChange(before: Habit, after: Habit, day: LocalDayKey): string {
  const old = habitDayJourney(before, day);
  const changed = habitDayJourney(after, day);
  // Credit can run past the target, so both sides are capped: 31 of 30 is shown as 30. The last
  // number is how far `count` rose, with a drop shown as 0.
  return texts.setbackOutcome(
    Math.min(old.progress, before.target),
    Math.min(changed.progress, before.target),
    Math.max(0, changed.count - old.count),
  );
}

/**
 * The short form changes the visible label alone; the accessibility label keeps the full wording.
 */
export function formatHabitObstacleAction(obstacle: HabitObstacle | undefined, short = false) {
  if (!obstacle) {
    const label = short ? texts.obstacleShort : texts.addObstacle;
    return { label, accessibilityLabel: texts.addObstacle, icon: "comment-question-outline" };
  }
  const label = texts.obstacleChosen(texts.obstacles[obstacle]);
  return { label, accessibilityLabel: `${label}. ${texts.changeObstacle}`, icon: "comment-check-outline" };
}

export function formatHabitSetback(setback: HabitSetback): string {
  // Deduction needs its number of days, so it has a text function; the other kinds are looked up
  // by name.
  return setback.kind === "deduct"
    ? texts.deductionSummary(setback.days)
    : texts.setbackSummary[setback.kind];
}

export function formatHabitFailure(error: unknown): string {
  // Anything else that was thrown, even a value that is not an error, reads as a failed save.
  return error instanceof HabitCapacityError ? texts.capacity : texts.saveFailed;
}

export function formatHabitTime(minutes: number): string {
  // Minutes since midnight on a 12-hour clock, where hour 0 is written as 12. So 0 gives 12 and 0,
  // 750 gives 12 and 30 after noon, and 810 gives 1 and 30 after noon.
  return texts.time12(Math.floor(minutes / 60) % 12 || 12, minutes % 60, minutes >= 720);
}

export const habitMonthName = (day: LocalDayKey): string => texts.months[monthOf(day)]!;
export const habitWeekdayName = (day: LocalDayKey): string => texts.weekdays[habitWeekday(day)]!;

export function formatHabitMonth(day: LocalDayKey): string {
  return `${habitMonthName(day)} ${yearOf(day)}`;
}

export function formatHabitDate(day: LocalDayKey): string {
  return `${dayOfMonth(day)} ${formatHabitMonth(day)}`;
}

export function formatHabitDayTitle(day: LocalDayKey, today: LocalDayKey): string {
  // The distance in days is the index: 0 is today, 1 yesterday. Older and future days find nothing
  // there and fall back to the weekday.
  const label = [texts.today, texts.yesterday][dayNumber(today) - dayNumber(day)] ?? habitWeekdayName(day);
  const isThisYear = yearOf(day) === yearOf(today);
  return texts.dayTitle(
    label,
    isThisYear ? `${dayOfMonth(day)} ${habitMonthName(day)}` : formatHabitDate(day),
  );
}

export function formatNextHabitDay(day: LocalDayKey, today: LocalDayKey): string {
  const ahead = dayNumber(day) - dayNumber(today);
  if (ahead === 1) return texts.tomorrow;
  // Weekday names serve for 2 to 6 days ahead. At 7 the name would be today's own, so the full
  // date takes over, as it does for today and past days.
  return ahead > 1 && ahead < 7 ? habitWeekdayName(day) : formatHabitDate(day);
}

export function formatNextHabitRecordingDay(habit: Habit, today: LocalDayKey): string {
  const next = nextHabitDay(habit, today);
  // The schedule may hold no further day, which leaves a text without a date.
  if (!next) return texts.nextScheduledDay;
  const label = formatNextHabitDay(next, today);
  // The text for tomorrow stands alone, while a weekday or a date is put into a phrase.
  return label === texts.tomorrow ? label : texts.onHabitDay(label);
}

/** Promises another chance tomorrow only when tomorrow is due. */
export function formatMissedToday(habit: Habit, today: LocalDayKey): string {
  const next = formatNextHabitRecordingDay(habit, today);
  // Works because the function above hands the text for tomorrow back unchanged; wrapping it there
  // would break this comparison.
  return next === texts.tomorrow ? texts.missedTodayGentle : texts.setbackTodayHint(next);
}
