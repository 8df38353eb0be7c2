/*
 * Shows a period's chart together with the controls that change it and the details of the selected
 * column. The snapshot and the preferences are turned into columns by useColumns, which feed both
 * the drawing and BucketDetails. Changes to the chart go up through the callbacks and come back as
 * new props; only the selection and the open options are kept here. The selection is stored as a
 * unit and a start day, and the bucket itself is looked up again on each render.
 */
import { useState } from "react";
import { View } from "react-native";
import { IconButton } from "react-native-paper";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { LocalDayKey } from "@/core/time/days";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { StatisticsChart } from "@/statistics/chart/StatisticsChart";
import { StatisticsChartOptions } from "@/statistics/chart/StatisticsChartOptions";
import { statisticsTagChart } from "@/statistics/chart/statisticsTagChart";
import { MutedText } from "@/statistics/kit/MutedText";
import { PeriodFigures } from "@/statistics/kit/PeriodFigures";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import {
  effectiveChartMode,
  type StatisticsBucket,
  statisticsBuckets,
  statisticsChartUnit,
} from "@/statistics/period/statisticsBuckets";
import type { StatisticsChartView, StatisticsPreferences } from "@/statistics/period/statisticsPreferences";
import type { ChartChoices } from "@/statistics/period/useStatistics";
import { BucketDetails } from "./BucketDetails";

/**
 * Without "as const" the values would widen to string and no longer name the two chart views.
 */
const VIEWS = [
  { value: "total", label: texts.chartViews.total },
  { value: "tags", label: texts.chartViews.tags },
] as const;

interface Props {
  snapshot: StatisticsSnapshot;
  preferences: StatisticsPreferences;
  /**
   * Takes just the choices that change, such as showGoals alone.
   */
  onChart: (choices: ChartChoices) => void;
  onChartView: (view: StatisticsChartView) => void;
  onSessions: (bucket: StatisticsBucket) => void;
}

export function ChartCard({ snapshot, preferences, onChart, onChartView, onSessions }: Props) {
  const { unit, buckets, tagChart } = useColumns(snapshot, preferences);
  const [areOptionsOpen, setOptionsOpen] = useState(false);
  // The bucket isn't stored, as it would go on showing old figures once a new snapshot brings new
  // buckets.
  const [selection, setSelection] = useState<{ unit: string; from: LocalDayKey } | null>(null);
  // A start day picked among days could also begin a longer column, so a change of unit drops the
  // selection. Setting state while rendering makes React render again at once; the selection is
  // then null, so this can't repeat.
  if (selection && selection.unit !== unit) setSelection(null);
  // Without a selection, or when its day starts no column of the current period, the result is -1.
  // Then selected is undefined and the hint takes the place of the details.
  const place = buckets.findIndex(({ from }) => from === selection?.from);
  // The same place also indexes tagChart.buckets, so both lists must keep the same order and
  // length.
  const selected = buckets[place];

  return (
    <StatisticsCard>
      <PeriodFigures snapshot={snapshot} />
      <View style={statisticsStyles.line}>
        <View style={statisticsStyles.flex}>
          <SegmentedControl onChange={onChartView} options={VIEWS} value={preferences.chartView} />
        </View>
        <IconButton
          accessibilityLabel={texts.chartOptions}
          icon="tune-variant"
          onPress={() => setOptionsOpen(true)}
          size={22}
          style={statisticsStyles.iconButton}
        />
      </View>
      <StatisticsChart
        buckets={buckets}
        onSelect={({ from }) => setSelection({ unit, from })}
        onShowGoals={() => onChart({ showGoals: true })}
        selected={selection?.from ?? null}
        showGoals={preferences.showGoals}
        tagChart={tagChart}
        unit={unit}
      />
      {selected ? (
        <BucketDetails
          bucket={selected}
          isDay={unit === "day"}
          onSessions={() => onSessions(selected)}
          tags={tagChart?.buckets[place]?.categories}
        />
      ) : (
        <MutedText style={statisticsStyles.centred}>
          {snapshot.seconds > 0 ? texts.selectColumnHint : texts.emptyPeriod}
        </MutedText>
      )}
      {areOptionsOpen ? (
        <StatisticsChartOptions
          onChange={onChart}
          onClose={() => setOptionsOpen(false)}
          preferences={preferences}
          range={snapshot.range}
        />
      ) : null}
    </StatisticsCard>
  );
}

/** Apart from the drawing, so that a new selection computes none of it again. */
function useColumns(
  { range, days, categories, dayCategories }: StatisticsSnapshot,
  { chartMode, chartView }: StatisticsPreferences,
) {
  const weekStartDay = useWeekStartDay();
  // The mode as resolved for this range, not the stored one, goes into both the buckets and the
  // unit. Mixing the two could label columns with a unit they don't have.
  const mode = effectiveChartMode(range, chartMode);
  const buckets = statisticsBuckets(days, range, mode, weekStartDay);
  // Undefined in the total view, which also leaves BucketDetails without tag lines.
  const tagChart = chartView === "tags" ? statisticsTagChart(buckets, categories, dayCategories) : undefined;
  return { unit: statisticsChartUnit(range, mode), buckets, tagChart };
}
