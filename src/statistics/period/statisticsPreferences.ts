/*
 * Defines the saved choices of the statistics view, their defaults, and how a stored record is
 * read back. The parser checks the fields one by one and lifts older versions to the present
 * shape, so callers of the load function see version 3 alone.
 */
import { asFields, asOneOf } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { isValidStatisticsPeriod, type StatisticsPeriod } from "@/intentions/records/statisticsPeriod";
import { STATISTICS_CHART_MODES, type StatisticsChartMode } from "./statisticsBuckets";

const CHART_VIEWS = ["total", "tags"] as const;
export type StatisticsChartView = (typeof CHART_VIEWS)[number];

export interface StatisticsPreferences {
  version: 3;
  period: StatisticsPeriod;
  /** The whole list of tags shows, not only its first rows. */
  expanded: boolean;
  chartMode: StatisticsChartMode;
  chartView: StatisticsChartView;
  showGoals: boolean;
}

export const DEFAULT_STATISTICS_PREFERENCES: StatisticsPreferences = {
  version: 3,
  period: { preset: "last-seven" },
  expanded: false,
  chartMode: "auto",
  chartView: "total",
  showGoals: true,
};

/** Version 1 had no chart choices and version 2 no view. A record with a bad field is dropped whole. */
function parseStatisticsPreferences(value: unknown): StatisticsPreferences | null {
  // Anything that is not an object ends up without fields and fails the next check.
  const fields = asFields(value) ?? {};
  const { version, period, expanded, showGoals } = fields;
  if (!isValidStatisticsPeriod(period) || typeof expanded !== "boolean") return null;
  // Returns before the chart fields are looked at, so any that a version 1 record carries are
  // ignored in favour of the defaults.
  if (version === 1) return { ...DEFAULT_STATISTICS_PREFERENCES, period, expanded };
  const chartMode = asOneOf(fields.chartMode, STATISTICS_CHART_MODES);
  // An unknown version gives null here and drops the record, even if its other fields are good.
  const chartView = version === 2 ? "total" : version === 3 ? asOneOf(fields.chartView, CHART_VIEWS) : null;
  if (!chartMode || !chartView || typeof showGoals !== "boolean") return null;
  // Built field by field, so extra fields of the stored record are left behind.
  return { version: 3, period, expanded, chartMode, chartView, showGoals };
}

/**
 * The key's own ending is independent of the version field, which tells the shapes apart. Changing
 * the key would leave saved choices unread.
 */
const record = createRecord({
  key: "@vererazu/statistics-view-v1",
  empty: () => DEFAULT_STATISTICS_PREFERENCES,
  parse: parseStatisticsPreferences,
});

export const loadStatisticsPreferences = record.read;
export const saveStatisticsPreferences = record.write;
