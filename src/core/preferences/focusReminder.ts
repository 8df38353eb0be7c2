/*
 * Holds the rules of the weekly reminder as pure functions over immutable records. Stored text is
 * repaired into a usable record, finished rounds are counted until the offer is due, and enabling
 * merges a checked schedule into the record and ends the offer. Scheduling and parsing share the
 * same weekday and time checks, so what one accepts the other accepts too.
 */
import { clamp } from "@/core/clamp";
import { asArray, asFields, asFinite, asInteger, parseJson } from "@/core/parse";

/** When the weekly invitation to a focus round comes: a minute of the day on some weekdays, Sunday being 0. */
export interface FocusReminderSchedule {
  timeMinutes: number;
  weekdays: number[];
}

export interface FocusReminderPreferences extends FocusReminderSchedule {
  /** Rounds completed while the reminder could still be offered. */
  completedFocusSessions: number;
  enabled: boolean;
  /** Set for good once the user has decided, either way. */
  offerDismissed: boolean;
}

export const FOCUS_REMINDER_TIME_STEP_MINUTES = 15;
export const MAX_FOCUS_REMINDER_COMPLETIONS = 2;
const MINUTES_IN_DAY = 1440;

export const DEFAULT_FOCUS_REMINDER_PREFERENCES: FocusReminderPreferences = {
  completedFocusSessions: 0,
  enabled: false,
  offerDismissed: false,
  timeMinutes: 18 * 60,
  weekdays: [],
};

export function isFocusReminderWeekday(value: unknown): value is number {
  return asInteger(value, 0, 6) !== null;
}

/**
 * Copes with any input: what is not an array gives an empty list, unusable entries are dropped,
 * and duplicates merge, so [3, 1, 3, 7] becomes [1, 3]. The ascending order lets equal choices
 * compare as equal when joined to text.
 */
export function normalizeFocusReminderWeekdays(value: unknown): number[] {
  const weekdays = (asArray(value) ?? []).filter(isFocusReminderWeekday);
  return [...new Set(weekdays)].sort((a, b) => a - b);
}

/**
 * The last accepted minute is 1425, which is 23:45; 1440 would already be the next day.
 */
export function isValidFocusReminderTime(value: unknown): value is number {
  const minutes = asInteger(value, 0, MINUTES_IN_DAY - 1);
  return minutes !== null && minutes % FOCUS_REMINDER_TIME_STEP_MINUTES === 0;
}

/** Null when no weekday remains or the time is not one of the steps. */
export function normalizeFocusReminderSchedule({
  timeMinutes,
  weekdays,
}: FocusReminderSchedule): FocusReminderSchedule | null {
  const valid = normalizeFocusReminderWeekdays(weekdays);
  return valid.length > 0 && isValidFocusReminderTime(timeMinutes) ? { timeMinutes, weekdays: valid } : null;
}

export function enableFocusReminder(
  record: FocusReminderPreferences,
  schedule: FocusReminderSchedule,
): FocusReminderPreferences | null {
  const valid = normalizeFocusReminderSchedule(schedule);
  // A null schedule passes straight through as the result. Otherwise the schedule's two members
  // replace the old ones and the count of rounds is kept.
  return valid && { ...record, ...valid, enabled: true, offerDismissed: true };
}

/** The same record when the round no longer counts toward the offer. */
export function recordFocusReminderCompletion(record: FocusReminderPreferences): FocusReminderPreferences {
  const { completedFocusSessions, enabled, offerDismissed } = record;
  // Returning the very same object lets the caller skip a write by comparing references.
  if (enabled || offerDismissed || completedFocusSessions >= MAX_FOCUS_REMINDER_COMPLETIONS) return record;
  return { ...record, completedFocusSessions: completedFocusSessions + 1 };
}

export function shouldOfferFocusReminder(record: FocusReminderPreferences): boolean {
  return (
    !record.enabled &&
    !record.offerDismissed &&
    record.completedFocusSessions >= MAX_FOCUS_REMINDER_COMPLETIONS
  );
}

/** The first moment of the schedule after now. */
export function getNextFocusReminderOccurrence(
  schedule: FocusReminderSchedule,
  now = new Date(),
): Date | null {
  const valid = normalizeFocusReminderSchedule(schedule);
  if (!valid) return null;
  // Eight days are tried, not seven: if today is the only chosen weekday and its time has passed
  // or is exactly now, the next moment lies at offset 7.
  for (let offset = 0; offset <= 7; offset += 1) {
    // Built from calendar parts in local time, so 18:00 stays 18:00 across a change of the clock,
    // which adding 24 hours at a time would not ensure. A day beyond the month's end rolls over
    // into the next month.
    const moment = new Date(
      now.getFullYear(),
      now.getMonth(),
      now.getDate() + offset,
      Math.floor(valid.timeMinutes / 60),
      valid.timeMinutes % 60,
    );
    if (moment > now && valid.weekdays.includes(moment.getDay())) return moment;
  }
  return null;
}

/**
 * Never rejects a record as a whole: each unusable member falls back by itself. Without any fields
 * the shared default object is returned, so callers must not mutate the result.
 */
export function parseStoredFocusReminderPreferences(text: string | null): FocusReminderPreferences {
  const stored = asFields(parseJson(text ?? ""));
  if (!stored) return DEFAULT_FOCUS_REMINDER_PREFERENCES;
  const weekdays = normalizeFocusReminderWeekdays(stored.weekdays);
  // Rounded down before clamping, so 5.7 becomes 5 and then 2, and -3 becomes 0.
  const completions = Math.floor(asFinite(stored.completedFocusSessions) ?? 0);
  return {
    completedFocusSessions: clamp(completions, 0, MAX_FOCUS_REMINDER_COMPLETIONS),
    enabled: stored.enabled === true && weekdays.length > 0,
    offerDismissed: stored.offerDismissed === true,
    timeMinutes: isValidFocusReminderTime(stored.timeMinutes)
      ? stored.timeMinutes
      : DEFAULT_FOCUS_REMINDER_PREFERENCES.timeMinutes,
    weekdays,
  };
}
