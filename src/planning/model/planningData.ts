import type { LocalDayKey } from "@/core/time/days";
import type { PlanningFocusPlan, PlanningRecurrence } from "@/intentions/records/planningOccurrence";

export const PLANNING_DATA_VERSION = 4;
/** Stands for the day in the state of an intention that has none. */
export const UNSCHEDULED_OCCURRENCE_KEY = "@unscheduled";

export interface PlannedIntention {
  id: string;
  title: string;
  notes: string;
  categoryId: string | null;
  /** The one day, or a series' first. */
  scheduledDate: LocalDayKey | null;
  recurrence: PlanningRecurrence;
  /** The local time of day, in minutes. */
  reminderMinutes: number | null;
  focusPlan: PlanningFocusPlan | null;
  createdAt: number;
  updatedAt: number;
  /** A deleted intention stays, so that its focus is not planned again. */
  archivedAt: number | null;
}

/** What happened to one occurrence. Without a state it is open and unlinked. */
export interface PlanningOccurrenceState {
  intentionId: string;
  occurrenceDate: LocalDayKey | typeof UNSCHEDULED_OCCURRENCE_KEY;
  /** "dismissed" hides this one occurrence. */
  status: "open" | "completed" | "dismissed";
  completedAt: number | null;
  linkedPathId: string | null;
  sourceSessionId: string | null;
  updatedAt: number;
}

/**
 * The whole plan. Every operation on it is pure, and one that changes nothing answers the very
 * data it was given: the store then saves nothing and keeps its undo step.
 */
export interface PlanningData {
  version: typeof PLANNING_DATA_VERSION;
  /** In the user's order, which holds on every day. */
  intentions: readonly PlannedIntention[];
  occurrenceStates: readonly PlanningOccurrenceState[];
}

export const EMPTY_PLANNING_DATA: PlanningData = {
  version: PLANNING_DATA_VERSION,
  intentions: [],
  occurrenceStates: [],
};

export function findIntention(data: PlanningData, id: string): PlannedIntention | undefined {
  return data.intentions.find((intention) => intention.id === id);
}

export function appendIntention(data: PlanningData, intention: PlannedIntention): PlanningData {
  return { ...data, intentions: [...data.intentions, intention] };
}

/** In the place of the one that has its id. */
export function replaceIntention(data: PlanningData, next: PlannedIntention): PlanningData {
  return { ...data, intentions: data.intentions.map((old) => (old.id === next.id ? next : old)) };
}

export function ensureUniquePlanningIntentionId(data: PlanningData, proposed: string): string {
  return firstFreeId(proposed, (id) => findIntention(data, id) !== undefined);
}

export function firstFreeId(proposed: string, isTaken: (id: string) => boolean): string {
  let id = proposed;
  for (let suffix = 1; isTaken(id); suffix += 1) id = `${proposed}-${suffix}`;
  return id;
}
