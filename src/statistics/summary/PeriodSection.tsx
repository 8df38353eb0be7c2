/*
 * Lays out everything that depends on the chosen period: the period picker, notices, the dashboard
 * or its placeholder, the insight and the garden. The useStatistics result comes in as a prop, and
 * its data decides between figures and placeholder. What has to outlast a reload is held here,
 * because the dashboard is unmounted while data is missing: the last card heights and the last
 * overview. A new period goes from the dialog to selectPeriod and returns through the same prop.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { startOfDay } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { GrowthGardenCard } from "@/garden/views/GrowthGardenCard";
import type { AchievementSnapshot } from "@/intentions/records/achievementInsights";
import {
  resolveStatisticsRange,
  type StatisticsPeriod,
  type StatisticsRange,
} from "@/intentions/records/statisticsPeriod";
import { StatisticsInsightCard } from "@/statistics/analysis/StatisticsInsightCard";
import { FilterPill } from "@/statistics/kit/FilterPill";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsRangeLabel } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { StatisticsPeriodDialog } from "@/statistics/period/StatisticsPeriodDialog";
import type { useStatistics } from "@/statistics/period/useStatistics";
import { RetryNotice } from "./RetryNotice";
import { StatisticsDashboard, type SummaryLinks } from "./StatisticsDashboard";
import { StatisticsDashboardPlaceholder } from "./StatisticsDashboardPlaceholder";

interface Props extends SummaryLinks {
  /**
   * The whole result of the hook, called by the parent, so that this section and its parent work
   * on one state.
   */
  statistics: ReturnType<typeof useStatistics>;
  refreshNotice: ReactNode;
  /** A notice above already says why there are no figures, and what helps. */
  isUnreadable: boolean;
  /**
   * Loads the figures again; failed preferences have their own retry in statistics.
   */
  onRetry: () => void;
}

/** The page below the journey: the period, and all that belongs to it. */
export function PeriodSection({ statistics, refreshNotice, isUnreadable, onRetry, ...links }: Props) {
  const { data, error, preferences, preferencesError } = statistics;
  const { period } = preferences;
  // Computed even when data is there, as the hooks inside can't be called conditionally.
  const ownRange = useOwnRange(period);
  // The range of the loaded snapshot wins, so that label and figures agree. The own range fills in
  // while there is no data, though the garden gets undefined instead for the preset "all".
  const range = data?.snapshot.range ?? ownRange;
  const [isChoosing, setChoosing] = useState(false);
  // Slot 0 is the chart card, slot 1 the tags card. The dashboard reports them on layout and the
  // placeholder reuses them. Both slots must exist from the start: with() copies the array, but
  // throws for an index outside it.
  const [heights, setHeights] = useState<readonly (number | undefined)[]>([undefined, undefined]);
  // It belongs to no period, so it stays while the next one loads.
  const [overview, setOverview] = useState(data?.overview);
  // Runs while rendering, so the new overview shows without a frame of the old one. Missing data
  // leaves the last one in place. The comparison is by reference: an overview object rebuilt on
  // every render would never settle.
  if (data && data.overview !== overview) setOverview(data.overview);

  return (
    <>
      <View style={statisticsStyles.line}>
        <View>
          <FilterPill
            icon="calendar-range"
            label={texts.periods[period.preset]}
            onPress={() => setChoosing(true)}
          />
        </View>
        <MutedText style={styles.range}>{statisticsRangeLabel(range)}</MutedText>
      </View>
      {preferencesError ? (
        <RetryNotice onRetry={statistics.retryPreferences} text={texts.preferencesFailed} />
      ) : null}
      {refreshNotice}
      {data ? (
        <StatisticsDashboard
          {...links}
          isFirstVisit={!hasHistory(data.overview)}
          onCardHeight={(card, height) => setHeights((last) => last.with(card, height))}
          onChart={statistics.setChart}
          onChartView={statistics.setChartView}
          preferences={preferences}
          snapshot={data.snapshot}
        />
      ) : isUnreadable && error ? null : (
        <StatisticsDashboardPlaceholder error={error} heights={heights} onRetry={onRetry} />
      )}
      {overview?.intentionNamingInsight ? (
        <StatisticsInsightCard insight={overview.intentionNamingInsight} />
      ) : null}
      <GrowthGardenCard
        focusSeconds={data?.snapshot.seconds}
        lifetimeFocusSeconds={overview?.totalFocusSeconds}
        periodLabel={period.preset === "custom" ? statisticsRangeLabel(range) : texts.periods[period.preset]}
        range={period.preset === "all" && !data ? undefined : range}
        showFocusTime={data ? hasHistory(data.overview) : !error}
      />
      {isChoosing ? (
        <StatisticsPeriodDialog
          error={preferencesError ? texts.preferencesFailed : undefined}
          onApply={(next) => {
            // The dialog closes at once and doesn't wait for the selection to finish. A
            // preferencesError then shows in the notice under the period, and in the dialog when
            // it is opened again.
            setChoosing(false);
            void statistics.selectPeriod(next);
          }}
          onClose={() => setChoosing(false)}
          period={period}
          range={range}
        />
      ) : null}
    </>
  );
}

/** Seconds of a session that was broken off count, too: the log holds it. */
function hasHistory({ calmSeconds, startedFocusSessionCount, totalFocusSeconds }: AchievementSnapshot) {
  // One value above 0 is enough, as none of them can be negative: a single started session with 0
  // seconds already counts as history.
  return calmSeconds + startedFocusSessionCount + totalFocusSeconds > 0;
}

/** The period's days without its figures. Days that lie in the future never load, and must still be changed. */
function useOwnRange(period: StatisticsPeriod): StatisticsRange {
  const today = useToday();
  const weekStartDay = useWeekStartDay();
  // A custom period must carry both days. The exclamation marks only satisfy the type checker and
  // would let a missing day through as undefined.
  if (period.preset === "custom") return { from: period.from!, to: period.to! };
  // Counting from the start of today ties the range to the day and not to the moment of rendering.
  return resolveStatisticsRange(period, startOfDay(today), null, weekStartDay);
}

const styles = StyleSheet.create({ range: { flex: 1, textAlign: "left" } });
