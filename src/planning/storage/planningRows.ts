import { asArray, parseJson } from "@/core/parse";
import type { PlannedIntention, PlanningOccurrenceState } from "@/planning/model/planningData";
import { isPlanningFocusPlan } from "@/planning/model/planningFocusPlan";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";

export type IntentionRow = ReturnType<typeof toIntentionRow>;
export type StateRow = ReturnType<typeof toStateRow>;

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
export function mapIntentionRow(row: IntentionRow): PlannedIntention {
  const focusPlan = row.focus_plan ? parseJson(row.focus_plan) : null;
  return {
    id: row.id,
    title: row.title,
    notes: row.notes,
    categoryId: row.category_id,
    scheduledDate: row.scheduled_date,
    recurrence: createPlanningRecurrence(
      row.recurrence_kind,
      row.recurrence_kind === "weekly" ? (asArray(parseJson(row.recurrence_weekdays)) ?? []) : [],
      row.recurrence_end_date,
      row.recurrence_month_day,
      row.recurrence_occurrence_count,
    ),
    reminderMinutes: row.reminder_minutes,
    focusPlan: isPlanningFocusPlan(focusPlan) ? focusPlan : null,
    createdAt: row.created_at,
    updatedAt: row.updated_at,
    archivedAt: row.archived_at,
  };
}

export function toStateRow(state: PlanningOccurrenceState) {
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

export function mapOccurrenceStateRow(row: StateRow): PlanningOccurrenceState {
  return {
    intentionId: row.intention_id,
    occurrenceDate: row.occurrence_date,
    status: row.status,
    completedAt: row.completed_at,
    linkedPathId: row.linked_path_id,
    sourceSessionId: row.source_session_id,
    updatedAt: row.updated_at,
  };
}
