/*
 * Checks unknown values field by field and turns them into planned intentions or occurrence
 * states, or gives null as soon as a rule is broken. An intention's recurrence is parsed on its
 * own, with the intention's first day and the data version, and a refused recurrence refuses the
 * whole intention. States come after intentions, because each must name an id that the caller has
 * already accepted. Some contradictions are mended instead of refused, so a result can differ from
 * what came in.
 */
import { asArray, asFields, asInteger, asOneOf, type Fields } from "@/core/parse";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import type { PlanningRecurrence } from "@/intentions/records/planningOccurrence";
import {
  LAST_MINUTE_OF_DAY,
  normalizePlanningNotes,
  normalizePlanningTitle,
  PLANNING_NOTES_MAX_LENGTH,
  PLANNING_TITLE_MAX_LENGTH,
} from "@/planning/model/plannedIntention";
import {
  type PlannedIntention,
  type PlanningOccurrenceState,
  UNSCHEDULED_OCCURRENCE_KEY,
} from "@/planning/model/planningData";
import { isPlanningFocusPlan } from "@/planning/model/planningFocusPlan";
import {
  normalizePlanningWeekdays,
  PLANNING_RECURRENCE_COUNT_MAX,
  PLANNING_RECURRENCE_KINDS,
} from "@/planning/model/planningRecurrence";

// oxlint-disable-next-line no-control-regex
const ID = /^[^\u0000-\u001f\u007f]{1,160}$/;
/** The last moment of the year 9999. */
const LATEST_TIME = 253_402_300_799_999;
const STATUSES = ["open", "completed", "dismissed"] as const;

/**
 * A type guard, so that a day which passes is a LocalDayKey for the compiler too; callers may hand
 * in their own check.
 */
type DayCheck = (value: unknown) => value is LocalDayKey;

/** `version` is that of the data: what later versions added may be missing from older ones. */
export function parseIntention(
  value: unknown,
  version: number,
  isDay: DayCheck = isLocalDayKey,
): PlannedIntention | null {
  const fields = asFields(value);
  if (!fields) return null;
  const { id, title, notes, createdAt, updatedAt, archivedAt, scheduledDate, reminderMinutes } = fields;
  // A destructuring default replaces only undefined. Before version 4 an absent categoryId or
  // focusPlan thus becomes null; from version 4 on it stays undefined, and the checks below refuse
  // it.
  const missing = version < 4 ? null : undefined;
  const { categoryId = missing, focusPlan = missing } = fields;
  // Lengths are measured on the text as it came, before normalizing. A title of nothing but
  // whitespace is refused, while empty notes pass.
  if (
    !isId(id) ||
    !isText(title, PLANNING_TITLE_MAX_LENGTH) ||
    !title.trim() ||
    !isText(notes, PLANNING_NOTES_MAX_LENGTH) ||
    !isTime(createdAt) ||
    !isTime(updatedAt) ||
    !(archivedAt === null || isTime(archivedAt)) ||
    !(categoryId === null || isId(categoryId)) ||
    !(focusPlan === null || isPlanningFocusPlan(focusPlan)) ||
    !(scheduledDate === null || isDay(scheduledDate)) ||
    !isNullOrWithin(reminderMinutes, 0, LAST_MINUTE_OF_DAY)
  ) {
    return null;
  }
  const recurrence = parseRecurrence(asFields(fields.recurrence), scheduledDate, version);
  if (!recurrence) return null;
  const { kind, endsOn } = recurrence;
  // An intention without a day has nothing to repeat from, so it passes only with kind "none", no
  // end and no reminder.
  if (!scheduledDate && (kind !== "none" || endsOn !== null || reminderMinutes !== null)) return null;
  // Day keys compare as text in the order of the days. A series from 2024-01-31 that ends on
  // 2024-01-01 is kept, but loses its end and is archived at its updatedAt, unless it has an
  // archivedAt already.
  const endsBeforeStart = scheduledDate !== null && endsOn !== null && endsOn < scheduledDate;
  return {
    id,
    title: normalizePlanningTitle(title),
    notes: normalizePlanningNotes(notes),
    categoryId,
    scheduledDate,
    recurrence: endsBeforeStart ? { ...recurrence, endsOn: null } : recurrence,
    reminderMinutes,
    focusPlan,
    createdAt,
    updatedAt: Math.max(createdAt, updatedAt),
    archivedAt: archivedAt ?? (endsBeforeStart ? updatedAt : null),
  };
}

export function parseOccurrenceState(
  value: unknown,
  acceptedIntentionIds: ReadonlySet<string>,
  isDay: DayCheck = isLocalDayKey,
): PlanningOccurrenceState | null {
  const fields = asFields(value);
  if (!fields) return null;
  const { intentionId, occurrenceDate, completedAt, linkedPathId, sourceSessionId, updatedAt } = fields;
  const status = asOneOf(fields.status, STATUSES);
  // A completed state needs its time. An open or dismissed one may carry a completedAt, which is
  // dropped in the result.
  if (
    !status ||
    !isId(intentionId) ||
    !acceptedIntentionIds.has(intentionId) ||
    !(occurrenceDate === UNSCHEDULED_OCCURRENCE_KEY || isDay(occurrenceDate)) ||
    !isTime(updatedAt) ||
    !(completedAt === null || isTime(completedAt)) ||
    (status === "completed" && completedAt === null) ||
    !(linkedPathId === null || isId(linkedPathId)) ||
    !(sourceSessionId === null || isId(sourceSessionId))
  ) {
    return null;
  }
  return {
    intentionId,
    occurrenceDate,
    status,
    completedAt: status === "completed" ? completedAt : null,
    linkedPathId,
    sourceSessionId,
    updatedAt,
  };
}

function parseRecurrence(
  fields: Fields | null,
  firstDay: LocalDayKey | null,
  version: number,
): PlanningRecurrence | null {
  const kind = asOneOf(fields?.kind, PLANNING_RECURRENCE_KINDS);
  if (!fields || !kind) return null;
  // Stands in for a monthDay absent from version 1 data: 2024-01-31 gives 31. Without a first day
  // it is null, and the monthly recurrence is refused below.
  const firstMonthDay = kind === "monthly" && firstDay ? Number(firstDay.slice(-2)) : null;
  const {
    endsOn,
    monthDay = version < 2 ? firstMonthDay : undefined,
    endsAfterOccurrences = version < 3 ? null : undefined,
  } = fields;
  // Weekdays of other kinds are dropped without complaint; a weekly recurrence with none left
  // after normalizing is refused.
  const weekdays = kind === "weekly" ? normalizePlanningWeekdays(asArray(fields.weekdays) ?? []) : [];
  // A monthDay must be there for "monthly" and null for every other kind, and "none" cannot have a
  // count of occurrences.
  if (
    !(endsOn === null || isLocalDayKey(endsOn)) ||
    !isNullOrWithin(monthDay, 1, 31) ||
    !isNullOrWithin(endsAfterOccurrences, 1, PLANNING_RECURRENCE_COUNT_MAX) ||
    (kind === "weekly" && weekdays.length === 0) ||
    (kind === "monthly") !== (monthDay !== null) ||
    (kind === "none" && endsAfterOccurrences !== null)
  ) {
    return null;
  }
  return { kind, weekdays, monthDay, endsOn, endsAfterOccurrences };
}

function isId(value: unknown): value is string {
  return typeof value === "string" && ID.test(value);
}

function isText(value: unknown, longest: number): value is string {
  return typeof value === "string" && value.length <= longest;
}

/**
 * NaN fails both comparisons and Infinity the upper one, so neither passes as a time.
 */
function isTime(value: unknown): value is number {
  return typeof value === "number" && value >= 0 && value <= LATEST_TIME;
}

function isNullOrWithin(value: unknown, least: number, most: number): value is number | null {
  return value === null || asInteger(value, least, most) !== null;
}
