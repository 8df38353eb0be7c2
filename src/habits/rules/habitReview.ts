/*
 * Finds the past due days that still lack an answer, lists or counts them, and decides whether to
 * prompt for them. `reviewWindow` sets the range of days for a habit and a scope, and the queue
 * and the index both build on it. The queue tests each day of the range, while the index gets its
 * count from the schedule and the recorded days and searches for a single day when `next` is
 * called. Both must keep to the same idea of a recorded day and the same order, or the count and
 * the items drift apart. Deferral is stored on the habit and affects the prompt alone.
 */
import { rememberedFor } from "@/core/state/rememberedFor";
import type { LocalDayKey } from "@/core/time/days";
import {
  type Habit,
  type HabitEntry,
  type HabitsData,
  hasAttempt,
  isLiveHabit,
} from "@/habits/records/habit";
import { dayNumber, dayOfNumber, isHabitDay, shiftHabitDay } from "@/habits/records/habitDays";
import { countWhile, isHabitDue, scheduledCount } from "@/habits/records/habitSchedule";
import { habitEntryOn, inDayOrder } from "./habitEvents";
import { habitProgressState, lastResetDay } from "./habitProgress";

/** A past due day without an answer. */
export interface HabitReviewItem {
  habitId: string;
  day: LocalDayKey;
}

/** The days after the last reset, or those up to it. */
export type HabitReviewScope = "current" | "older";

export interface HabitReviewIndex {
  /**
   * Includes days that were put off, and does not shrink as days are skipped.
   */
  count: number;
  /** Some of the days have not been put off. */
  prompt: boolean;
  /** The newest day whose review key is not among the skipped. */
  next(skipped?: ReadonlySet<string>): { remaining: number; item: HabitReviewItem | undefined };
}

export function habitReviewKey({ habitId, day }: HabitReviewItem): string {
  return `${habitId}:${day}`;
}

/**
 * An entry alone is not an answer: one that holds neither a success nor a miss leaves its day open
 * unless the review of it was dismissed.
 */
function isRecorded(entry: HabitEntry | undefined): boolean {
  return entry?.reviewDismissed === true || hasAttempt(entry, "success") || hasAttempt(entry, "missed");
}

/**
 * Day order matters to `recordedBefore`, which counts the leading days below a bound; in stored
 * order one late day in front would cut the count short.
 */
const recordedDays = rememberedFor((entries: readonly HabitEntry[]) =>
  inDayOrder(entries)
    .filter(isRecorded)
    .map(({ day }) => dayNumber(day)),
);

function isPending(habit: Habit, day: LocalDayKey): boolean {
  return isHabitDue(habit, day) && !isRecorded(habitEntryOn(habit, day));
}

/** Day numbers; `end` is not included. */
function reviewWindow(habit: Habit, today: LocalDayKey, scope: HabitReviewScope) {
  // A habit completed on some day has nothing to review from that day on, so its completion
  // replaces today as the end.
  const start = dayNumber(habit.createdDay);
  const end = dayNumber(habitProgressState(habit, today).completedDay ?? today);
  const reset = lastResetDay(habit, today);
  // Without a reset this equals `start`, which leaves the older scope empty and gives the whole
  // range to the current one.
  const afterReset = reset === undefined ? start : dayNumber(reset) + 1;
  // With days 0 to 5, today on 6 and a reset on 3, older is 0 up to 4 and current is 4 up to 6. A
  // reset on the end day puts the current start beyond its end, so callers must accept a start
  // above the end.
  return scope === "older" ? { start, end: Math.min(end, afterReset) } : { start: afterReset, end };
}

function reviewed(habits: readonly Habit[], habitId: string | undefined): Habit[] {
  return habits.filter((habit) => isLiveHabit(habit) && (habitId === undefined || habit.id === habitId));
}

function newestFirst(a: HabitReviewItem, b: HabitReviewItem): number {
  // Two habits can wait on the same day; the id then fixes the order, so the queue and `next`
  // agree on which comes first.
  if (a.day === b.day) return a.habitId.localeCompare(b.habitId);
  return a.day > b.day ? -1 : 1;
}

export function habitReviewDays(
  habit: Habit,
  today: LocalDayKey,
  scope: HabitReviewScope = "current",
): HabitReviewItem[] {
  if (!isLiveHabit(habit)) return [];
  const { start, end } = reviewWindow(habit, today, scope);
  // Counts back from the last day of the range, so the result is newest first. The 0 covers a
  // start beyond the end.
  return Array.from({ length: Math.max(0, end - start) }, (_, back) => dayOfNumber(end - 1 - back))
    .filter((day) => isPending(habit, day))
    .map((day) => ({ habitId: habit.id, day }));
}

export function habitReviewQueue(
  habits: readonly Habit[],
  today: LocalDayKey,
  habitId?: string,
  scope: HabitReviewScope = "current",
): HabitReviewItem[] {
  return reviewed(habits, habitId)
    .flatMap((habit) => habitReviewDays(habit, today, scope))
    .sort(newestFirst);
}

/** The same days as the queue, counted without walking them. */
export function createHabitReviewIndex(
  habits: readonly Habit[],
  today: LocalDayKey,
  habitId?: string,
  scope: HabitReviewScope = "current",
): HabitReviewIndex {
  // Habits without an open day are dropped here, which spares `next` a fruitless search through
  // their whole range.
  const indexes = reviewed(habits, habitId)
    .map((habit) => indexHabit(habit, today, scope))
    .filter(({ count }) => count > 0);
  const count = indexes.reduce((sum, index) => sum + index.count, 0);
  return {
    count,
    prompt: indexes.some(({ prompt }) => prompt),
    next(skipped = new Set()) {
      // Keys that name no open day of these habits are left out, as subtracting them would make
      // `remaining` too low.
      const skips = [...skipped].filter((key) => indexes.some((index) => index.holds(key))).length;
      // Each habit offers its own newest day and the first after sorting wins. `remaining` counts
      // that day too: with three open days and none skipped it is 3.
      const [item] = indexes.flatMap((index) => index.newest(skipped) ?? []).sort(newestFirst);
      return { remaining: count - skips, item };
    },
  };
}

function indexHabit(habit: Habit, today: LocalDayKey, scope: HabitReviewScope) {
  // The returned functions keep using this range and these recorded days, so an index describes
  // the habits and the today it was made with.
  const { start, end } = reviewWindow(habit, today, scope);
  const recorded = recordedDays(habit.entries);
  const recordedBefore = (number: number) => countWhile(recorded, (day) => day < number);
  // Every entry lies on a due day, so the due days less the recorded ones are the open ones.
  const countFrom = (first: number) =>
    first < end ? scheduledCount(habit, first, end - 1) - (recordedBefore(end) - recordedBefore(first)) : 0;
  // The prompt counts from the day after the deferral. With days 0 and 1 open, today on 2 and a
  // deferral through 1, the count is 2 but the prompt's range is empty.
  const { id: habitId, reviewDeferredThrough } = habit;
  return {
    count: countFrom(start),
    prompt:
      countFrom(reviewDeferredThrough ? Math.max(start, dayNumber(reviewDeferredThrough) + 1) : start) > 0,
    holds(key: string): boolean {
      // Cut by the length of the id, so a colon inside an id does no harm. Rebuilding the key then
      // rejects those of other habits, and the day is checked before it is turned into a number.
      const day = key.slice(habitId.length + 1);
      if (key !== habitReviewKey({ habitId, day }) || !isHabitDay(day)) return false;
      return dayNumber(day) >= start && dayNumber(day) < end && isPending(habit, day);
    },
    newest(skipped: ReadonlySet<string>): HabitReviewItem | undefined {
      // Recorded days are passed over by number, before a day key is built or the schedule is
      // asked.
      const answered = new Set(recorded);
      for (let number = end - 1; number >= start; number -= 1) {
        if (answered.has(number)) continue;
        const item = { habitId, day: dayOfNumber(number) };
        if (isHabitDue(habit, item.day) && !skipped.has(habitReviewKey(item))) return item;
      }
      return undefined;
    },
  };
}

export function hasHabitReviewPrompt(habits: readonly Habit[], today: LocalDayKey): boolean {
  // Uses the default scope, so days from before a reset raise no prompt.
  return createHabitReviewIndex(habits, today).prompt;
}

/** What a row that leads to the review shows; null when no day waits, before a reset or after it. */
export function habitReviewOffer(
  habits: readonly Habit[],
  today: LocalDayKey,
): { count: number; prompt: boolean } | null {
  // These values describe the current scope alone. A count of 0 in a non-null result means that
  // the open days all lie up to the last reset.
  const { count, prompt } = createHabitReviewIndex(habits, today);
  return count > 0 || createHabitReviewIndex(habits, today, undefined, "older").count > 0
    ? { count, prompt }
    : null;
}

/** Quiets the prompt for the days so far; the review still offers them. */
export function deferHabitReview(data: HabitsData, today: LocalDayKey, habitId?: string): HabitsData {
  if (!isHabitDay(today)) throw new Error("Invalid review date");
  // Today is still running and not yet up for review, so the deferral ends the day before.
  const yesterday = shiftHabitDay(today, -1);
  // A habit never deferred compares as the empty string, before any day. Those deferred through
  // yesterday or later are left out, so a deferral never moves back.
  const waiting = reviewed(data.habits, habitId).filter(
    (habit) => (habit.reviewDeferredThrough ?? "") < yesterday,
  );
  // The day before a valid today is checked as well before it is stored. With nothing to change
  // the same object comes back.
  if (!isHabitDay(yesterday) || waiting.length === 0) return data;
  return {
    ...data,
    habits: data.habits.map((habit) =>
      waiting.includes(habit) ? { ...habit, reviewDeferredThrough: yesterday } : habit,
    ),
  };
}
