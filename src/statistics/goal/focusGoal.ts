import { clamp } from "@/core/clamp";
import { asArray, asFields, asInteger } from "@/core/parse";
import { dayAtNoon, isLocalDayKey, type LocalDayKey, startOfDay, toLocalDayKey } from "@/core/time/days";

export const FOCUS_GOAL_MIN_HOURS = 1;
export const FOCUS_GOAL_MAX_HOURS = 12;
export const FOCUS_GOAL_WEEKDAY_COUNT = 7;
export const ALL_FOCUS_GOAL_WEEKDAYS: readonly number[] = [0, 1, 2, 3, 4, 5, 6];

/** The goal from one day on. A paused one keeps its hours and weekdays, for the day it is resumed. */
export interface FocusGoalRevision {
  /** Ascending and never empty; Sunday is 0. */
  activeWeekdays: readonly number[];
  effectiveFromDayKey: LocalDayKey;
  enabled: boolean;
  goalHours: number;
}

/** Every change is kept, so that a past day is judged by the goal that it had. */
export interface FocusGoalPreferences {
  version: 1;
  /** Earliest first, one a day at most. */
  revisions: readonly FocusGoalRevision[];
}

export interface ResolvedFocusGoal {
  goalHours: number;
  revision: FocusGoalRevision;
  targetSeconds: number;
}

export const DEFAULT_FOCUS_GOAL_PREFERENCES: FocusGoalPreferences = { version: 1, revisions: [] };

export const toFocusGoalDayKey = toLocalDayKey;

export function getFocusGoalDayTimestamp(day: string): number | null {
  return isLocalDayKey(day) ? startOfDay(day) : null;
}

export function normalizeFocusGoalHours(hours: number): number {
  return clamp(Math.round(hours), FOCUS_GOAL_MIN_HOURS, FOCUS_GOAL_MAX_HOURS);
}

export function normalizeFocusGoalWeekdays(value: unknown): number[] {
  return ALL_FOCUS_GOAL_WEEKDAYS.filter((weekday) => asArray(value)?.includes(weekday));
}

export function parseFocusGoalRevision(value: unknown): FocusGoalRevision | null {
  const fields = asFields(value) ?? {};
  const { effectiveFromDayKey, enabled } = fields;
  const goalHours = asInteger(fields.goalHours, FOCUS_GOAL_MIN_HOURS, FOCUS_GOAL_MAX_HOURS);
  const activeWeekdays = normalizeFocusGoalWeekdays(fields.activeWeekdays);
  const hasSoundWeekdays =
    activeWeekdays.length > 0 && activeWeekdays.length === asArray(fields.activeWeekdays)?.length;
  return isLocalDayKey(effectiveFromDayKey) && typeof enabled === "boolean" && goalHours && hasSoundWeekdays
    ? { activeWeekdays, effectiveFromDayKey, enabled, goalHours }
    : null;
}

/** All or nothing: without one of its revisions the record would give some days the wrong goal. */
export function parseFocusGoalPreferences(value: unknown): FocusGoalPreferences | null {
  const fields = asFields(value);
  const stored = asArray(fields?.revisions);
  if (fields?.version !== 1 || !stored) return null;
  const revisions = stored.flatMap((one) => parseFocusGoalRevision(one) ?? []);
  const days = new Set(revisions.map((revision) => revision.effectiveFromDayKey));
  if (days.size !== stored.length) return null;
  revisions.sort((a, b) => (a.effectiveFromDayKey < b.effectiveFromDayKey ? -1 : 1));
  return { version: 1, revisions };
}

/** It may begin after today. To judge a day, ask for that day's own. */
export function getLatestFocusGoalRevision({ revisions }: FocusGoalPreferences): FocusGoalRevision | null {
  return revisions.at(-1) ?? null;
}

export function getFocusGoalRevisionForDay(
  preferences: FocusGoalPreferences,
  day: string,
): FocusGoalRevision | null {
  return isLocalDayKey(day) ? revisionInForce(preferences, day) : null;
}

/** Null before the first goal, while it is paused, and on a day of rest. */
export function resolveFocusGoalForDay(
  preferences: FocusGoalPreferences,
  day: string,
): ResolvedFocusGoal | null {
  const revision = revisionInForce(preferences, day);
  if (!revision?.enabled) return null;
  const date = dayAtNoon(day);
  if (!date || !revision.activeWeekdays.includes(date.getDay())) return null;
  return { goalHours: revision.goalHours, revision, targetSeconds: revision.goalHours * 3600 };
}

/** The input replaces all from its day on. One without a weekday or a real day gives the record itself back. */
export function upsertFocusGoalRevision(
  preferences: FocusGoalPreferences,
  { effectiveFromDayKey, enabled, ...input }: FocusGoalRevision,
): FocusGoalPreferences {
  const activeWeekdays = normalizeFocusGoalWeekdays(input.activeWeekdays);
  const goalHours = normalizeFocusGoalHours(input.goalHours);
  // Hours that are no number would make the whole stored record unreadable.
  if (activeWeekdays.length === 0 || !isLocalDayKey(effectiveFromDayKey) || Number.isNaN(goalHours)) {
    return preferences;
  }
  const kept = preferences.revisions.filter((revision) => revision.effectiveFromDayKey < effectiveFromDayKey);
  const before = kept.at(-1);
  const isRepeated =
    before?.enabled === enabled &&
    before.goalHours === goalHours &&
    before.activeWeekdays.join() === activeWeekdays.join();
  if (!isRepeated) kept.push({ activeWeekdays, effectiveFromDayKey, enabled, goalHours });
  return { version: 1, revisions: kept };
}

function revisionInForce({ revisions }: FocusGoalPreferences, day: string): FocusGoalRevision | null {
  for (let index = revisions.length - 1; index >= 0; index -= 1) {
    if (revisions[index]!.effectiveFromDayKey <= day) return revisions[index]!;
  }
  return null;
}
