import { router, useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { useSignal } from "@/core/state/signal";
import { isLocalDayKey } from "@/core/time/days";
import { findPlanningOccurrence } from "@/planning/model/occurrences";
import { usePlanning } from "@/planning/PlanningProvider";
import type { Home } from "./useHome";

/** Puts an intention that was chosen in the plan, or whose reminder was tapped, into the field. It starts nothing. */
export function usePlannedFocus({ timer, draft, summaries, isFocused }: Home): void {
  const request = usePlanning((planning) => planning.focusRequest);
  const consume = usePlanning((planning) => planning.consumeFocusRequest);
  // The field belongs to a running cycle, and the answer to its summary may empty it.
  const isSummingUp = useSignal(summaries.state, (state) => state.summary !== null && state.isPresented);
  const isFree = isFocused && timer.isReady && !timer.isCycleInProgress && !isSummingUp;
  useEffect(() => {
    if (!request || !isFree) return;
    consume();
    draft.offerPlanned(request);
  }, [consume, draft, isFree, request]);

  const { anchorDay, anchorIntention } = useLocalSearchParams<{
    anchorDay?: string;
    anchorIntention?: string;
  }>();
  const isReady = usePlanning((planning) => planning.isReady);
  const getData = usePlanning((planning) => planning.getLatestData);
  const prepareFocus = usePlanning((planning) => planning.prepareFocus);
  useEffect(() => {
    if (!anchorIntention || !isReady || !isFocused) return;
    const anchor = isLocalDayKey(anchorDay)
      ? findPlanningOccurrence(getData(), { intentionId: anchorIntention, occurrenceDate: anchorDay })
      : null;
    if (anchor?.status === "open") prepareFocus(anchor);
    router.setParams({ anchorDay: undefined, anchorIntention: undefined });
  }, [anchorDay, anchorIntention, getData, isFocused, isReady, prepareFocus]);
}
