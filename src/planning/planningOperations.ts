/*
 * Binds the pure rules of the plan to the two ways of applying a change that the caller passes in.
 * Each operation wraps one rule, which receives the latest data and a time when its turn comes,
 * and returns the promise of that change. Edits to occurrences and the linking to paths go through
 * the first way, while captures from focus and category changes go through the second. New ids are
 * drawn inside the rules where they must be checked against the current plan.
 */
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { PlanningFocusRequest } from "@/timer/session/focusStartRequest";
import {
  captureFocusIntention,
  captureFocusIntentions,
  type FocusIntentionCapture,
} from "./model/focusCapture";
import {
  addPlanningIntention,
  clearPlanningCategoryReferences,
  reorderPlanningIntentions,
} from "./model/intentionEdits";
import {
  deletePlanningOccurrence,
  movePlanningOccurrence,
  type PlanningEditScope,
  togglePlanningOccurrence,
  updatePlanningOccurrence,
} from "./model/occurrenceEdits";
import {
  completePlanningOccurrenceByPath,
  linkPlanningOccurrenceToPath,
  reopenPlanningOccurrenceByPath,
  setPlanningIntentionCategoryByPath,
  suggestPlanningCategoryByPath,
} from "./model/pathLinks";
import type { PlanningIntentionInput } from "./model/plannedIntention";
import { ensureUniquePlanningIntentionId, findIntention, type PlanningData } from "./model/planningData";

/** Applies a rule to the latest data in its turn; done once the result is saved and published. */
export type PlanningChange = (rule: (data: PlanningData, now: number) => PlanningData) => Promise<void>;

/**
 * Both arguments have the same type, so swapping them would go unnoticed by the compiler.
 */
export function createPlanningOperations(undoable: PlanningChange, final: PlanningChange) {
  function moveOccurrences(occurrences: readonly PlanningOccurrence[], day: LocalDayKey) {
    // Read once for the whole move, so all its occurrences get the same time; it is the time of
    // the call, not of the change's turn.
    const now = Date.now();
    // All moves form one change. Each step works on the result of the one before, so its new id is
    // also checked against intentions that earlier steps added.
    return undoable((latest) =>
      occurrences.reduce(
        (data, one) => movePlanningOccurrence(data, one, day, newId(data, now), now),
        latest,
      ),
    );
  }

  return {
    /** With a key, a second creation under the same key adds nothing. */
    createIntention: (input: PlanningIntentionInput, key?: string) =>
      undoable((data, now) => {
        // The key leads to the same id each time, which is how a repeat is recognised. The search
        // also finds archived intentions, so importing again doesn't bring back a deleted one that
        // is still in the data.
        const id = key ? `imported-${key}` : newId(data, now);
        return findIntention(data, id) ? data : addPlanningIntention(data, input, id, now);
      }),
    // An id is proposed for every scope, from the data as it is when the change runs.
    updateOccurrence: (
      occurrence: PlanningOccurrence,
      input: PlanningIntentionInput,
      scope: PlanningEditScope,
    ) =>
      undoable((data, now) =>
        updatePlanningOccurrence(data, occurrence, input, scope, newId(data, now), now),
      ),
    deleteOccurrence: (occurrence: PlanningOccurrence, scope: PlanningEditScope) =>
      undoable((data, now) => deletePlanningOccurrence(data, occurrence, scope, now)),
    toggleOccurrence: (occurrence: PlanningOccurrence) =>
      undoable((data, now) => togglePlanningOccurrence(data, occurrence, now)),
    moveOccurrence: (occurrence: PlanningOccurrence, day: LocalDayKey) => moveOccurrences([occurrence], day),
    moveOccurrences,
    reorderIntentions: (ids: readonly string[]) => undoable((data) => reorderPlanningIntentions(data, ids)),

    // Linking the same path and session again returns the data unchanged.
    linkFocusSession: ({ occurrence }: PlanningFocusRequest, pathId: string, sessionId: string) =>
      undoable((data, now) => linkPlanningOccurrenceToPath(data, occurrence, pathId, sessionId, now)),
    // Does nothing when no state links the path. A second completion sets the completion time
    // anew.
    completeLinkedIntention: (pathId: string) =>
      undoable((data, now) => completePlanningOccurrenceByPath(data, pathId, now)),
    // Acts only on a linked state that is completed; an open one stays as it is.
    reopenLinkedIntention: (pathId: string) =>
      undoable((data, now) => reopenPlanningOccurrenceByPath(data, pathId, now)),

    captureFocusIntention: (capture: FocusIntentionCapture) =>
      final((data, now) => captureFocusIntention(data, capture, newId(data, now, "focus-intention"), now)),
    // One id text is drawn for the whole batch, not one for each capture.
    importFocusIntentions: (captures: readonly FocusIntentionCapture[]) =>
      final((data, now) => captureFocusIntentions(data, captures, randomId("focus", now), now)),
    // Null takes the category away. The category belongs to the intention, so it changes for every
    // occurrence of a series.
    setLinkedIntentionCategory: (pathId: string, categoryId: string | null) =>
      final((data, now) => setPlanningIntentionCategoryByPath(data, pathId, categoryId, now)),
    // Gives way to a category that the intention already has, unlike the operation above, which
    // replaces it.
    suggestLinkedIntentionCategory: (pathId: string, categoryId: string) =>
      final((data, now) => suggestPlanningCategoryByPath(data, pathId, categoryId, now)),
    clearCategoryReferences: (categoryId: string) =>
      final((data, now) => clearPlanningCategoryReferences(data, categoryId, now)),
  };
}

/**
 * Must get the data that the change will be applied to, or the id could be taken by then. If the
 * drawn id exists, a suffix such as -1 is added.
 */
function newId(data: PlanningData, now: number, prefix = "planned-intention"): string {
  return ensureUniquePlanningIntentionId(data, randomId(prefix, now));
}

function randomId(prefix: string, now: number): string {
  // In base 36 the random number reads like 0.k3f9; the slice drops "0." and keeps at most eight
  // characters.
  return `${prefix}-${now}-${Math.random().toString(36).slice(2, 10)}`;
}
