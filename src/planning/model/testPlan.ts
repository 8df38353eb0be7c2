/*
 * Builds small plans for tests and reads them back in a short form. Input made from a title and a
 * day goes through the real creation step into a plan, and the listing turns that plan into
 * occurrences or lines of text.
 */
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { listPlanningOccurrences } from "./occurrences";
import { createPlannedIntention, plainIntentionInput, type PlanningIntentionInput } from "./plannedIntention";
import { EMPTY_PLANNING_DATA, type PlanningData } from "./planningData";

/**
 * Later than the 1 that a built plan carries as its times, so a change made at this time can be
 * told apart.
 */
export const NOW = 1_000_000;

export function input(
  title: string,
  day: string | null,
  more: Partial<PlanningIntentionInput> = {},
): PlanningIntentionInput {
  // The extra fields come last and can replace even the title or the day.
  return { ...plainIntentionInput(title, day), ...more };
}

/** Each intention has its title as its id. */
export function planOf(...inputs: PlanningIntentionInput[]): PlanningData {
  // As ids come from titles, the titles in one plan must differ to be found separately.
  return {
    ...EMPTY_PLANNING_DATA,
    intentions: inputs.map((one) => createPlannedIntention(one, one.title, 1)),
  };
}

/** The day's first occurrence. */
export function on(data: PlanningData, day: string): PlanningOccurrence {
  // The day must have an occurrence; the assertion only quiets the type checker, and an empty list
  // would give undefined.
  return listPlanningOccurrences(data, day, day)[0]!;
}

/** "03-10 title ✓" for each occurrence of 2025. */
export function calendarOf(data: PlanningData): string[] {
  // The fixed range bounds a series without an end; days outside 2025 don't appear.
  return listPlanningOccurrences(data, "2025-01-01", "2025-12-31").map(
    ({ occurrenceDate, title, status }) =>
      `${occurrenceDate!.slice(5)} ${title}${status === "completed" ? " ✓" : ""}`,
  );
}
