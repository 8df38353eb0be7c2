/*
 * Reads a habit's entries as a history in day order and answers questions about single days.
 * Entries may be stored in any order, so the lookups first go through one sorted view, and the
 * attempts within the days are flattened into one list of events. The cuts and lookups by day rely
 * on that sorting. Both derived lists depend on the entries array alone, which must therefore be
 * replaced and never changed in place.
 */
import { rememberedFor } from "@/core/state/rememberedFor";
import type { LocalDayKey } from "@/core/time/days";
import {
  currentAttemptIndex,
  type HabitAttempt,
  habitAttempts,
  type HabitEntry,
  type HabitJourney,
  type HabitObstacle,
  hasAttempt,
} from "@/habits/records/habit";
import { habitDay } from "@/habits/records/habitDays";
import { countWhile } from "@/habits/records/habitSchedule";

export interface HabitEvent extends HabitAttempt {
  /**
   * The day of the entry that holds the attempt; several events may share it.
   */
  day: LocalDayKey;
  /** Among the day's attempts, from 0. */
  attemptIndex: number;
}

type Entries = readonly HabitEntry[];

/**
 * A day is expected to have one entry at most: the order of two entries for the same day would not
 * be defined by this comparison.
 */
export const inDayOrder = rememberedFor((entries: Entries): Entries => {
  // Mostly they are in order already, and the phone's engine sorts even those the long way.
  const isOrdered = entries.every((entry, index) => index === 0 || entries[index - 1]!.day < entry.day);
  // Sorting works on a copy, since the stored array belongs to the habit.
  return isOrdered ? entries : [...entries].sort((a, b) => (a.day < b.day ? -1 : 1));
});

const allEvents = rememberedFor((entries: Entries) => {
  const events: HabitEvent[] = [];
  for (const entry of inDayOrder(entries)) {
    const attempts = habitAttempts(entry);
    for (let attemptIndex = 0; attemptIndex < attempts.length; attemptIndex += 1) {
      const { status, note, updatedAt, setbackApplied, obstacle } = attempts[attemptIndex]!;
      const event: HabitEvent = { day: entry.day, attemptIndex, status, note, updatedAt };
      // Optional fields are set only when present, so an event without a setback has no such key.
      if (setbackApplied) event.setbackApplied = setbackApplied;
      if (obstacle) event.obstacle = obstacle;
      events.push(event);
    }
  }
  return events;
});

function upTo<T extends { day: LocalDayKey }>(sorted: readonly T[], day: LocalDayKey): readonly T[] {
  const count = countWhile(sorted, (item) => item.day <= day);
  // When nothing is cut off the shared array itself is returned, so callers must not change it.
  return count === sorted.length ? sorted : sorted.slice(0, count);
}

/** Every attempt up to the day, in the order in which they count. */
export function habitEvents(habit: HabitJourney, day = habitDay()): readonly HabitEvent[] {
  return upTo(allEvents(habit.entries), day);
}

export function habitEntriesUpTo(habit: HabitJourney, day: LocalDayKey): Entries {
  return upTo(inDayOrder(habit.entries), day);
}

export function habitEntryOn(habit: HabitJourney, day: LocalDayKey): HabitEntry | undefined {
  const sorted = inDayOrder(habit.entries);
  // The number of entries before the day is also the place of the first one on or after it. With
  // entries on days 0 and 2, asking for day 1 finds place 1, which holds day 2, so the answer is
  // undefined.
  const entry = sorted[countWhile(sorted, (other) => other.day < day)];
  return entry?.day === day ? entry : undefined;
}

/** The day's current attempt, unless another one is named. */
export function habitAttemptOn(
  habit: HabitJourney,
  day: LocalDayKey,
  index?: number,
): HabitAttempt | undefined {
  const entry = habitEntryOn(habit, day);
  // Index 0 is honoured as the first attempt, and an index beyond the last gives undefined.
  return entry && habitAttempts(entry)[index ?? currentAttemptIndex(entry)];
}

export function habitAttemptObstacle(
  habit: HabitJourney,
  day = habitDay(),
  index?: number,
): HabitObstacle | undefined {
  return habitAttemptOn(habit, day, index)?.obstacle;
}

/**
 * One success among the day's attempts suffices, even when a later attempt was a miss.
 */
export function habitDayHasSuccess(habit: HabitJourney, day = habitDay()): boolean {
  return hasAttempt(habitEntryOn(habit, day), "success");
}

/**
 * Successful attempts, not days: a day with two successes appears twice.
 */
export function habitSuccesses(habit: HabitJourney, day = habitDay()): HabitEvent[] {
  return habitEvents(habit, day).filter(({ status }) => status === "success");
}
