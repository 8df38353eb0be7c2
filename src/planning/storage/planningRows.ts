/*
 * Translates intentions and occurrence states to database rows and back. Writing yields objects
 * keyed by column name, while reading takes bare arrays of values whose meaning lies in their
 * position alone. The column lists fix that order for the query, the types and the destructuring,
 * so all of them must change together. Rows being read are only reshaped here, apart from the
 * focus plan, which is checked.
 */
import { asArray, parseJson } from "@/core/parse";
import type { PlannedIntention, PlanningOccurrenceState } from "@/planning/model/planningData";
import { isPlanningFocusPlan } from "@/planning/model/planningFocusPlan";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";

/**
 * The place in the list is no part of an intention, so `sort_order` is joined to the row only when
 * it is saved.
 */
type IntentionRow = ReturnType<typeof toIntentionRow> & { sort_order: number };
type StateRow = ReturnType<typeof toStateRow>;
/**
 * Gives each position the type of the column named there: the second of an intention's values is
 * `sort_order`, hence a number.
 */
type ValuesOf<Row, Columns extends readonly (keyof Row)[]> = { [At in keyof Columns]: Row[Columns[At]] };

/** In the order in which they are read. */
export const INTENTION_COLUMNS = [
  "id",
  "sort_order",
  "title",
  "notes",
  "category_id",
  "created_at",
  "updated_at",
  "archived_at",
  "scheduled_date",
  "recurrence_kind",
  "recurrence_weekdays",
  "recurrence_end_date",
  "recurrence_month_day",
  "recurrence_occurrence_count",
  "reminder_minutes",
  "focus_plan",
] as const;
export const STATE_COLUMNS = [
  "intention_id",
  "occurrence_date",
  "status",
  "completed_at",
  "linked_path_id",
  "source_session_id",
  "updated_at",
] as const;

export type IntentionValues = ValuesOf<IntentionRow, typeof INTENTION_COLUMNS>;
export type StateValues = ValuesOf<StateRow, typeof STATE_COLUMNS>;

/**
 * Without `sort_order`, two rows of an intention are equal even if its place differs; whoever
 * compares them has to look at the place as well.
 */
export function toIntentionRow({ recurrence, focusPlan, ...intention }: PlannedIntention) {
  return {
    id: intention.id,
    title: intention.title,
    notes: intention.notes,
    category_id: intention.categoryId,
    created_at: intention.createdAt,
    updated_at: intention.updatedAt,
    archived_at: intention.archivedAt,
    scheduled_date: intention.scheduledDate,
    recurrence_kind: recurrence.kind,
    recurrence_weekdays: JSON.stringify(recurrence.weekdays),
    recurrence_end_date: recurrence.endsOn,
    recurrence_month_day: recurrence.monthDay,
    recurrence_occurrence_count: recurrence.endsAfterOccurrences,
    reminder_minutes: intention.reminderMinutes,
    focus_plan: focusPlan && JSON.stringify(focusPlan),
  };
}

/** Not yet checked: a row may hold anything. */
export function mapIntentionRow(values: IntentionValues): PlannedIntention {
  // Follows INTENTION_COLUMNS position by position. The gap skips `sort_order`; without it every
  // later value would land in the wrong name.
  const [
    id,
    ,
    title,
    notes,
    categoryId,
    createdAt,
    updatedAt,
    archivedAt,
    scheduledDate,
    kind,
    weekdays,
    endsOn,
    monthDay,
    occurrenceCount,
    reminderMinutes,
    focusPlanText,
  ] = values;
  // Anything that is not a valid focus plan becomes null, so the intention loses its plan but is
  // not refused for it.
  const focusPlan = focusPlanText ? parseJson(focusPlanText) : null;
  // The weekday text is read for weekly intentions only, and anything but a list counts as no
  // days.
  const days = kind === "weekly" ? (asArray(parseJson(weekdays)) ?? []) : [];
  return {
    id,
    title,
    notes,
    categoryId,
    scheduledDate,
    recurrence: createPlanningRecurrence(kind, days, endsOn, monthDay, occurrenceCount),
    reminderMinutes,
    focusPlan: isPlanningFocusPlan(focusPlan) ? focusPlan : null,
    createdAt,
    updatedAt,
    archivedAt,
  };
}

export function toStateRow(state: PlanningOccurrenceState) {
  // The keys serve as column names in the insert, which takes them from the first row and lines up
  // the values of all rows by position. Each row therefore needs the same keys in the same order.
  return {
    intention_id: state.intentionId,
    occurrence_date: state.occurrenceDate,
    status: state.status,
    completed_at: state.completedAt,
    linked_path_id: state.linkedPathId,
    source_session_id: state.sourceSessionId,
    updated_at: state.updatedAt,
  };
}

export function mapOccurrenceStateRow(values: StateValues): PlanningOccurrenceState {
  // The names follow STATE_COLUMNS in its order.
  const [intentionId, occurrenceDate, status, completedAt, linkedPathId, sourceSessionId, updatedAt] = values;
  return { intentionId, occurrenceDate, status, completedAt, linkedPathId, sourceSessionId, updatedAt };
}
