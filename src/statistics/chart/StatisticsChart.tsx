/*
 * Draws focus time as columns against a time axis with gridlines, with a goal line above and a tag
 * legend below when there is something to show there. usePlot turns the buckets and settings into
 * one plot that every column receives, so all bars share a scale, and into one goal for each
 * bucket. Goals and the tag chart's buckets are matched to the columns by index, so all three
 * lists must keep the same order. The chart holds no selection of its own: the caller passes it in
 * and hears of changes through onSelect.
 */
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { LocalDayKey } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { useWindowSize } from "@/platform/view/window";
import { useFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { Dot } from "@/statistics/kit/Dot";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsTones } from "@/statistics/kit/statisticsColors";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import type { StatisticsBucket, StatisticsChartUnit } from "@/statistics/period/statisticsBuckets";
import { ChartColumn, type Plot } from "./ChartColumn";
import { AXIS_WIDTH, COLUMN_WIDTH, MOST_FITTED_COLUMNS, PLOT_HEIGHT } from "./chartMeasures";
import { GoalMark } from "./GoalMark";
import { seriesColor } from "./seriesColor";
import { statisticsAxisMaximum } from "./statisticsAxisMaximum";
import type { StatisticsTagChart } from "./statisticsTagChart";

interface Props {
  /**
   * Earliest first, as the reversed row puts the first one at the right. Each needs its own first
   * day, since that serves as the column's key and decides which column is selected.
   */
  buckets: readonly StatisticsBucket[];
  unit: StatisticsChartUnit;
  /** The first day of the selected bucket. */
  selected: LocalDayKey | null;
  onSelect: (bucket: StatisticsBucket) => void;
  showGoals?: boolean;
  /**
   * Without it the offer to show goals is not drawn, even where the buckets have goals.
   */
  onShowGoals?: () => void;
  /** Of the same buckets; with it the bars are stacked by tag. */
  tagChart?: StatisticsTagChart;
}

/** Focus time as columns, the earliest at the right. */
export function StatisticsChart({
  buckets,
  unit,
  selected,
  onSelect,
  showGoals = false,
  onShowGoals,
  tagChart,
}: Props) {
  const theme = useTheme();
  const { fontScale } = useWindowSize();
  const { plot, goals, shownGoals, hasGoals } = usePlot(buckets, unit, showGoals, tagChart);
  // With a single goal its value stands above the chart. With several, a column names its goal
  // only where it differs from the one before; the first column has none before it, so it always
  // counts as different.
  const goalsVary = shownGoals.length > 1;
  // From the top down, because the grid spreads its lines in this order. The maximum is at least
  // 120 even for empty buckets, so the three values stay distinct as keys and dividing by the
  // maximum is sound. A maximum of 3600 is labelled 60, 30 and 0 minutes.
  const ticks = [plot.maximum, plot.maximum / 2, 0];
  const tickColor = theme.dark ? theme.colors.onSurface : theme.colors.onSurfaceVariant;

  const columns = (
    <View style={styles.columns} testID="focus-chart-columns">
      {buckets.map((bucket, index) => (
        <ChartColumn
          bucket={bucket}
          goal={goals[index]!}
          isSelected={selected === bucket.from}
          key={bucket.from}
          namesGoal={goalsVary && goals[index] !== goals[index - 1]}
          onSelect={onSelect}
          plot={plot}
          tags={tagChart?.buckets[index]}
        />
      ))}
    </View>
  );

  // The axis and the grid both start below plot.topPadding and must keep doing so, or labels and
  // lines drift apart. A label is lowered by half its line height of 16, scaled with the text, to
  // centre it on its line: at font scale 1 the middle one gets 64 - 8 = 56. The scrolling strip is
  // keyed by unit, so a change of unit mounts a new one instead of keeping the old scroll
  // position.
  return (
    <View style={styles.chart}>
      {shownGoals.length > 0 ? (
        <View style={statisticsStyles.line}>
          <GoalMark color={theme.colors.onSurfaceVariant} />
          <MutedText>{goalsVary ? texts.chartVaryingGoals : texts.chartGoalValue(shownGoals[0]!)}</MutedText>
        </View>
      ) : null}
      {!showGoals && hasGoals && onShowGoals ? (
        <Pressable
          aria-label={texts.showGoalsOnChart}
          onPress={() => {
            selectionFeedback();
            onShowGoals();
          }}
          role="button"
          style={({ pressed }) => [styles.offer, pressed && styles.pressed]}
        >
          <AppText style={{ color: theme.colors.primary }} variant="labelLarge">
            {texts.showGoalsOnChart}
          </AppText>
        </Pressable>
      ) : null}
      <MutedText>{texts.chartMinutes}</MutedText>

      <View style={styles.plot}>
        <View
          accessible
          aria-label={ticks.map(texts.compactDuration).join(" · ")}
          role="group"
          style={{
            height: PLOT_HEIGHT,
            marginTop: plot.topPadding,
            width: AXIS_WIDTH * Math.min(fontScale, 1.5),
          }}
        >
          {ticks.map((tick) => (
            <AppText
              key={tick}
              numberOfLines={1}
              style={[
                styles.tick,
                { bottom: (tick / plot.maximum) * PLOT_HEIGHT - 8 * fontScale, color: tickColor },
              ]}
            >
              {String(tick / 60)}
            </AppText>
          ))}
        </View>
        <View style={statisticsStyles.flex}>
          <View style={[styles.grid, { opacity: theme.dark ? 0.65 : 1, top: plot.topPadding }]}>
            {ticks.map((tick) => (
              <View
                key={tick}
                style={[styles.gridline, { backgroundColor: statisticsTones(theme).gridline }]}
              />
            ))}
          </View>
          {plot.columnWidth ? (
            // The list runs from the left and its row is reversed, so it opens on the latest columns by itself.
            <ScrollView contentContainerStyle={styles.strip} horizontal key={unit} persistentScrollbar>
              {columns}
            </ScrollView>
          ) : (
            <View testID="focus-chart-week">{columns}</View>
          )}
        </View>
      </View>

      {tagChart && tagChart.series.length > 0 ? (
        <View style={[statisticsStyles.row, styles.legend]}>
          {tagChart.series.map((series) => (
            <View key={series.key} style={styles.legendEntry}>
              <Dot color={seriesColor(series, theme)} />
              <MutedText style={styles.legendName}>{series.category?.name ?? texts.chartOtherTags}</MutedText>
            </View>
          ))}
        </View>
      ) : null}
    </View>
  );
}

/** Apart from the drawing, so that a new selection computes none of it again. */
function usePlot(
  buckets: Props["buckets"],
  unit: StatisticsChartUnit,
  showGoals: boolean,
  tagChart: Props["tagChart"],
) {
  const { fontScale } = useWindowSize();
  const today = useToday();
  const weekStartDay = useWeekStartDay();
  const resolveGoalForDay = useFocusGoal((goal) => goal.resolveGoalForDay);
  // Zero stands for no goal. Only day buckets look one up, by their first day; for any other unit
  // every entry is zero, so hasGoals is false and no offer appears.
  const allGoals = buckets.map(({ from }) =>
    unit === "day" ? (resolveGoalForDay(from)?.targetSeconds ?? 0) : 0,
  );
  // Hidden goals become zeros instead of being dropped, so that the index still matches the
  // bucket. allGoals is kept beside them because hasGoals must also be true while the goals are
  // hidden.
  const goals = allGoals.map((goal) => (showGoals ? goal : 0));
  // Each goal once and without the zeros: 1800, 0, 1800, 3600 gives 1800 and 3600.
  const shownGoals = [...new Set(goals)].filter((goal) => goal > 0);
  // Shown goals count towards the maximum, so that a goal above the tallest bar still fits: 3000
  // seconds alone give an axis to 3600, with a goal of 5400 one to 5400. A null columnWidth means
  // that the columns share the width, as seven do; eight scroll. Years are shown when the first
  // and last day differ in theirs, as in a week from 2025-12-29 to 2026-01-04.
  const plot: Plot = {
    unit,
    maximum: statisticsAxisMaximum([...buckets.map(({ seconds }) => seconds), ...shownGoals]),
    topPadding: shownGoals.length > 1 ? 22 * fontScale : 8,
    columnWidth: buckets.length > MOST_FITTED_COLUMNS ? COLUMN_WIDTH * fontScale : null,
    showsYears: unit !== "year" && buckets[0]?.from.slice(0, 4) !== buckets.at(-1)?.to.slice(0, 4),
    today,
    weekStartDay,
    series: tagChart?.series,
  };
  return { plot, goals, shownGoals, hasGoals: allGoals.some((goal) => goal > 0) };
}

/**
 * In the plot the axis is the first child, so the reversed row puts it at the right, next to the
 * earliest column.
 */
const styles = StyleSheet.create({
  chart: { gap: space.xs },
  offer: { alignSelf: "flex-end", justifyContent: "center", minHeight: 44 },
  pressed: { opacity: 0.65 },
  // Into the card's padding: seven names of weekdays need the room on a small phone.
  plot: { flexDirection: "row-reverse", gap: 6, marginLeft: -space.sm, marginRight: -space.lg },
  tick: { fontSize: 12, left: 0, lineHeight: 16, position: "absolute", right: 0, textAlign: "center" },
  grid: {
    height: PLOT_HEIGHT,
    justifyContent: "space-between",
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
  },
  gridline: { height: StyleSheet.hairlineWidth },
  strip: { flexGrow: 1, paddingBottom: space.xs },
  columns: { flexDirection: "row-reverse", flexGrow: 1 },
  legend: { columnGap: space.md, rowGap: space.xxs },
  legendEntry: { alignItems: "center", flexDirection: "row-reverse", gap: 6, maxWidth: "100%" },
  legendName: { flexShrink: 1 },
});
