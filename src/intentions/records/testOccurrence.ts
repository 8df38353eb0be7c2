/*
 * Builds a complete planning occurrence for tests from fixed defaults, so a test names only the
 * fields it cares about.
 */
import type { PlanningOccurrence } from "./planningOccurrence";

/** An open one-time occurrence, with what a test changes of it. */
export function testOccurrence(fields: Partial<PlanningOccurrence> = {}): PlanningOccurrence {
  // The given fields are spread last and win. The merge is shallow: a test that passes a
  // recurrence has to give all of it.
  return {
    intentionId: "planned",
    occurrenceDate: "2026-03-02",
    title: "مراجعة الفيزياء",
    notes: "",
    categoryId: null,
    recurrence: { kind: "none", weekdays: [], monthDay: null, endsOn: null, endsAfterOccurrences: null },
    isRecurring: false,
    reminderMinutes: null,
    focusPlan: null,
    status: "open",
    completedAt: null,
    linkedPathId: null,
    sourceSessionId: null,
    ...fields,
  };
}
