import type { LocalDayKey } from "@/core/time/days";
import type { FocusPlanning } from "@/timer/session/focusPlanningSync";
import { focusRequestFor, type PlanningFocusRequest } from "@/timer/session/focusStartRequest";
import { findPlanningOccurrenceForFocus } from "./model/focusCapture";
import { findPlanningOccurrence } from "./model/occurrences";
import { usePlanning } from "./PlanningProvider";
import type { Planning } from "./planningStore";

type Operations = Pick<
  Planning,
  | "captureFocusIntention"
  | "completeLinkedIntention"
  | "getLatestData"
  | "linkFocusSession"
  | "reopenLinkedIntention"
>;

/** What a focus session asks of the day's plan. */
export interface PlanningForFocus extends FocusPlanning {
  /** The occurrence planned for the day, or for no day, under this text. */
  findOccurrence(text: string, day: LocalDayKey): PlanningFocusRequest | null;
  /** The request as the plan has it now; null when it was moved, deleted or ticked off meanwhile. */
  findAgain(request: PlanningFocusRequest): PlanningFocusRequest | null;
}

export function planningForFocus(
  isReady: boolean,
  { getLatestData, ...operations }: Operations,
): PlanningForFocus {
  return {
    ...operations,
    isReady,
    findOccurrence(text, day) {
      const everywhere = { includeLinked: true, includeUnscheduled: true };
      const found = findPlanningOccurrenceForFocus(getLatestData(), text, day, everywhere);
      return found && focusRequestFor(found);
    },
    findAgain({ occurrence }) {
      const found = findPlanningOccurrence(getLatestData(), occurrence);
      const isStillMeant = found && (found.status === "open" || occurrence.status === "completed");
      return isStillMeant ? focusRequestFor(found) : null;
    },
  };
}

/** Its owner is not drawn again when the plan changes. */
export function usePlanningForFocus(): PlanningForFocus {
  // A change waits for the rest by itself.
  const isReady = usePlanning((planning) => planning.hasToday);
  const captureFocusIntention = usePlanning((planning) => planning.captureFocusIntention);
  const completeLinkedIntention = usePlanning((planning) => planning.completeLinkedIntention);
  const getLatestData = usePlanning((planning) => planning.getLatestData);
  const linkFocusSession = usePlanning((planning) => planning.linkFocusSession);
  const reopenLinkedIntention = usePlanning((planning) => planning.reopenLinkedIntention);
  return planningForFocus(isReady, {
    captureFocusIntention,
    completeLinkedIntention,
    getLatestData,
    linkFocusSession,
    reopenLinkedIntention,
  });
}
