import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { isNamedFocus } from "./namedFocus";
import { findState, putState, stateDateOf } from "./occurrenceStates";
import {
  findIntention,
  type PlanningData,
  type PlanningOccurrenceState,
  replaceIntention,
} from "./planningData";

export function hasLinkedPlanningOccurrence(data: PlanningData, pathId: string): boolean {
  return findLiveLink(data, pathId) !== undefined;
}

/** The first state that links the path and that the user has not deleted in any way. */
export function findLiveLink(data: PlanningData, pathId: string): PlanningOccurrenceState | undefined {
  return data.occurrenceStates.find(
    (state) => links(state, pathId) && findIntention(data, state.intentionId)?.archivedAt === null,
  );
}

/** A dismissed occurrence comes back; a completed one stays completed, unless it is begun anew each time. */
export function linkPlanningOccurrenceToPath(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  pathId: string,
  sessionId: string,
  now: number,
): PlanningData {
  if (!findIntention(data, occurrence.intentionId)) return data;
  const stored = findState(data, occurrence);
  if (stored && links(stored, pathId) && stored.sourceSessionId === sessionId) return data;
  const isCompleted = stored?.status === "completed" && !isNamedFocus(occurrence);
  return putState(data, {
    intentionId: occurrence.intentionId,
    occurrenceDate: stateDateOf(occurrence.occurrenceDate),
    status: isCompleted ? "completed" : "open",
    completedAt: isCompleted ? (stored.completedAt ?? occurrence.completedAt) : null,
    linkedPathId: pathId,
    sourceSessionId: sessionId,
    updatedAt: now,
  });
}

export function completePlanningOccurrenceByPath(
  data: PlanningData,
  pathId: string,
  at: number,
): PlanningData {
  const state = findLink(data, pathId);
  return state ? putState(data, { ...state, status: "completed", completedAt: at, updatedAt: at }) : data;
}

export function reopenPlanningOccurrenceByPath(
  data: PlanningData,
  pathId: string,
  now: number,
): PlanningData {
  const state = findLink(data, pathId);
  if (state?.status !== "completed") return data;
  return putState(data, { ...state, status: "open", completedAt: null, updatedAt: now });
}

export function setPlanningIntentionCategoryByPath(
  data: PlanningData,
  pathId: string,
  categoryId: string | null,
  now: number,
): PlanningData {
  const state = findLink(data, pathId);
  const intention = state && findIntention(data, state.intentionId);
  if (!intention || intention.categoryId === categoryId) return data;
  return replaceIntention(data, { ...intention, categoryId, updatedAt: now });
}

/** Gives the card of the path a tag, unless the user has chosen one. */
export function suggestPlanningCategoryByPath(
  data: PlanningData,
  pathId: string,
  categoryId: string,
  now: number,
): PlanningData {
  const state = findLink(data, pathId);
  const isTagged = state && findIntention(data, state.intentionId)?.categoryId;
  return isTagged ? data : setPlanningIntentionCategoryByPath(data, pathId, categoryId, now);
}

/** A path that was planned again after a deletion belongs to the card that the user sees. */
function findLink(data: PlanningData, pathId: string): PlanningOccurrenceState | undefined {
  return findLiveLink(data, pathId) ?? data.occurrenceStates.find((state) => links(state, pathId));
}

function links(state: PlanningOccurrenceState, pathId: string): boolean {
  return state.linkedPathId === pathId && state.status !== "dismissed";
}
