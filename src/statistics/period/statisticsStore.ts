import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal } from "@/core/state/signal";
import type { AchievementSnapshot } from "@/intentions/records/achievementInsights";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import type { Intentions } from "@/intentions/store/intentions";
import {
  DEFAULT_STATISTICS_PREFERENCES,
  loadStatisticsPreferences,
  saveStatisticsPreferences,
  type StatisticsPreferences,
} from "./statisticsPreferences";

export interface StatisticsData {
  overview: AchievementSnapshot;
  snapshot: StatisticsSnapshot;
  updatedAt: number;
  /** The period that the figures were loaded for, as JSON. */
  periodKey: string;
}

export interface StatisticsState {
  preferences: StatisticsPreferences;
  preferencesReady: boolean;
  preferencesError: boolean;
  /** Always of the period in the preferences. */
  data: StatisticsData | null;
  refreshing: boolean;
  error: boolean;
}

type Reads = Pick<Intentions, "getAchievementSnapshot" | "getStatistics">;

/**
 * The last figures, so that a page that is opened again shows them at once. They are kept by the
 * store that they came from, and go with it.
 */
const memories = new WeakMap<Reads["getStatistics"], Pick<StatisticsState, "preferences" | "data">>();

/** The view's preferences and the figures of their period, for one showing of the page. */
export function createStatisticsStore({ getAchievementSnapshot, getStatistics }: Reads) {
  const memory = memories.get(getStatistics);
  const state = createSignal<StatisticsState>({
    preferences: DEFAULT_STATISTICS_PREFERENCES,
    preferencesReady: memory !== undefined,
    preferencesError: false,
    data: null,
    refreshing: false,
    error: false,
    ...memory,
  });
  const change = (fields: Partial<StatisticsState>) => changeFields(state, fields);
  const beginLoad = createLatest();
  const beginChoice = createLatest();

  function dropLoad() {
    beginLoad();
    change({ refreshing: false });
  }

  function apply(preferences: StatisticsPreferences) {
    if (periodKeyOf(preferences) === periodKeyOf(state.get().preferences)) return change({ preferences });
    beginLoad();
    change({ preferences, data: null, error: false, refreshing: false });
  }

  return {
    state,
    dropLoad,
    async readPreferences() {
      // A choice that is made meanwhile is newer than what was stored.
      const isLatest = beginChoice();
      try {
        const stored = await loadStatisticsPreferences();
        if (isLatest()) apply(stored);
      } catch {
        if (isLatest()) change({ preferencesError: true });
      }
      change({ preferencesReady: true });
    },
    /** The choice holds at once, also when it cannot be saved. */
    async choose(fields: Partial<StatisticsPreferences>) {
      const isLatest = beginChoice();
      const preferences = { ...state.get().preferences, ...fields };
      apply(preferences);
      if (state.get().data) memories.set(getStatistics, { preferences, data: state.get().data });
      try {
        await saveStatisticsPreferences(preferences);
        if (isLatest()) change({ preferencesError: false });
      } catch {
        if (isLatest()) change({ preferencesError: true });
      }
    },
    async refresh(reset = false) {
      const isLatest = beginLoad();
      const { preferences } = state.get();
      change({ refreshing: true, error: false, ...(reset && { data: null }) });
      try {
        const [overview, snapshot] = await Promise.all([
          getAchievementSnapshot(),
          getStatistics(preferences.period),
        ]);
        if (!isLatest()) return;
        const data = { overview, snapshot, updatedAt: Date.now(), periodKey: periodKeyOf(preferences) };
        memories.set(getStatistics, { preferences: state.get().preferences, data });
        change({ data, refreshing: false });
      } catch {
        if (isLatest()) change({ error: true, refreshing: false });
      }
    },
  };
}

export function periodKeyOf({ period }: StatisticsPreferences): string {
  return JSON.stringify(period);
}
