/*
 * Gives a component its journey and visit from a store that lives as long as the mount, and
 * reloads it through useReloads.
 */
import { useEffect, useState } from "react";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { useSignal } from "@/core/state/signal";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { useReloads } from "@/statistics/useReloads";
import { createJourneyStore } from "./journeyStore";

/** Each mount is one visit: what it shows as new counts as seen from then on. */
export function useStatisticsJourney(isWanted: boolean) {
  const getDays = useIntentions((intentions) => intentions.getStatisticsJourneyDays);
  const isReady = useIntentions((intentions) => intentions.isReady);
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const weekStartDay = useWeekStartDay();
  // The initializer runs on the first render only, so the store keeps the getDays it was given
  // then.
  const [store] = useState(() => createJourneyStore(getDays));
  const { journey, visit, hasFailed } = useSignal(store.state);
  // Effects run in order, so this one stands before useReloads to set the new week start first.
  useEffect(() => store.setWeekStartDay(weekStartDay), [store, weekStartDay]);
  useReloads(store, isWanted, weekStartDay);
  return {
    journey,
    visit,
    settled: !isWanted || hasStorageError || hasFailed || journey !== null,
    async refresh() {
      if (isWanted && isReady && !hasStorageError) await store.refresh();
    },
  };
}
