import { useState, useSyncExternalStore } from "react";
import { returnToTab } from "@/core/kit/pageNavigation";
import { listPlanningOccurrences } from "@/planning/model/occurrences";
import { toPlanningDayKey } from "@/planning/model/planningDays";
import { usePlanning } from "@/planning/PlanningProvider";
import { returnToHub } from "@/readiness/room/returnToHub";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import {
  type FocusStartRequest,
  getFocusStartDraft,
  requestExerciseFocusStart,
  subscribeFocusStartDraft,
} from "@/timer/session/focusStartRequest";

/** With null the timer keeps what its own screen holds. */
export type FocusIntentionChoice = FocusStartRequest["intention"];

/** Where an exercise leads: back to the session under way, or into a fresh one. */
export function useExerciseFinish() {
  // The summary itself changes every second.
  const hasSession = useVererazuFocusDisplay().hasSessionSummary;
  const currentIntention = useSyncExternalStore(subscribeFocusStartDraft, getFocusStartDraft);
  const [today] = useState(() => toPlanningDayKey(Date.now()));
  const plan = usePlanning((planning) => (planning.isReady ? planning.data : null));
  const occurrences = plan ? listPlanningOccurrences(plan, today, today) : [];
  return {
    currentIntention,
    hasSession,
    planned: occurrences.find(({ status, title }) => status === "open" && title.trim() !== "") ?? null,
    finish(choice: FocusIntentionChoice) {
      if (!hasSession) requestExerciseFocusStart(choice);
      // Left open, the exercise would keep its sounds loaded all round, and its tab would lead back to it.
      returnToHub();
      returnToTab("/");
    },
  };
}
