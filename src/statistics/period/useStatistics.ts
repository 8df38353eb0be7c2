/*
 * Joins the statistics store to React: it creates one store for each mounted page, reads the saved
 * preferences, and hands over the figures with the functions that change them. Choices go through
 * the store, which drops the figures when the period changes; the reload hook is given a text that
 * changes with it.
 */
import { useEffect, useState } from "react";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { useSignal } from "@/core/state/signal";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { StatisticsPeriod } from "@/intentions/records/statisticsPeriod";
import { useReloads } from "@/statistics/useReloads";
import type { StatisticsChartView, StatisticsPreferences } from "./statisticsPreferences";
import { createStatisticsStore, periodKeyOf } from "./statisticsStore";

export type ChartChoices = Partial<Pick<StatisticsPreferences, "chartMode" | "showGoals" | "expanded">>;

/** The chosen period with its figures, kept current while the page is looked at. */
export function useStatistics() {
  const getAchievementSnapshot = useIntentions((intentions) => intentions.getAchievementSnapshot);
  const getStatistics = useIntentions((intentions) => intentions.getStatistics);
  const isReady = useIntentions((intentions) => intentions.isReady);
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  // Created once and kept across renders, so the two read functions of the first render are the
  // ones in use.
  const [store] = useState(() => createStatisticsStore({ getAchievementSnapshot, getStatistics }));
  const state = useSignal(store.state);
  const weekStartDay = useWeekStartDay();
  useEffect(() => void store.readPreferences(), [store]);
  // The week's first day is part of the text, so a change of it counts like a change of period.
  useReloads(store, state.preferencesReady, `${weekStartDay} ${periodKeyOf(state.preferences)}`);

  // A storage error counts as a failure too and ends the loading state, even if no figures ever
  // came.
  const error = state.error || hasStorageError;
  return {
    ...state,
    error,
    loading: !state.data && !error,
    async refresh(reset = false) {
      // Before the saved preferences are in, a refresh would load the default period. The call
      // then resolves without doing anything.
      if (isReady && !hasStorageError && state.preferencesReady) await store.refresh(reset);
    },
    // A failed save is caught in the store and shows as preferencesError, so the answer is true in
    // that case as well.
    selectPeriod: (period: StatisticsPeriod) => store.choose({ period }).then(() => true),
    setChart: (choices: ChartChoices) => store.choose(choices),
    setChartView: (chartView: StatisticsChartView) => store.choose({ chartView }),
    // An empty choice changes nothing but saves the present preferences again, which clears the
    // error if it works.
    retryPreferences: () => store.choose({}),
  };
}
