/*
 * Gives a recurrence its one regular form, in which fields foreign to its kind are empty. Every
 * recurrence made here passes through the same builder, which uses the weekday cleaning that
 * shifting a series also uses. Bad values are dropped without an error, so a caller who needs a
 * fallback must supply it.
 */
import { asInteger } from "@/core/parse";
import { daysBetween, type LocalDayKey } from "@/core/time/days";
import type { PlanningRecurrence, PlanningRecurrenceKind } from "@/intentions/records/planningOccurrence";

export const PLANNING_RECURRENCE_KINDS = ["none", "daily", "weekly", "monthly"] as const;
export const PLANNING_RECURRENCE_COUNT_MAX = 999;

const WEEKDAYS = [0, 1, 2, 3, 4, 5, 6];

/** Whatever does not fit the kind or its range is left out. */
export function createPlanningRecurrence(
  kind: PlanningRecurrenceKind = "none",
  weekdays: readonly unknown[] = [],
  endsOn: LocalDayKey | null = null,
  monthDay: number | null = null,
  endsAfterOccurrences: number | null = null,
): PlanningRecurrence {
  // A single occurrence has neither an end day nor a count, even if they were given.
  const repeats = kind !== "none";
  return {
    kind,
    weekdays: kind === "weekly" ? normalizePlanningWeekdays(weekdays) : [],
    monthDay: kind === "monthly" ? asInteger(monthDay, 1, 31) : null,
    endsOn: repeats ? endsOn : null,
    endsAfterOccurrences: repeats ? asInteger(endsAfterOccurrences, 1, PLANNING_RECURRENCE_COUNT_MAX) : null,
  };
}

/**
 * Filtering the fixed list sorts the result and removes duplicates and foreign values at once: [5,
 * 1, 1, 7] gives [1, 5].
 */
export function normalizePlanningWeekdays(weekdays: readonly unknown[]): number[] {
  return WEEKDAYS.filter((weekday) => weekdays.includes(weekday));
}

/** The same pattern of days, for a series that starts on another weekday. */
export function shiftWeekdays(weekdays: readonly number[], from: LocalDayKey, to: LocalDayKey): number[] {
  // The remainder of a negative distance is negative in JavaScript; adding 7 keeps the sum below
  // from falling under 0. A distance of -3 gives 4, which takes Monday (1) to Friday (5).
  const shift = (daysBetween(from, to) % 7) + 7;
  return normalizePlanningWeekdays(weekdays.map((weekday) => (weekday + shift) % 7));
}
