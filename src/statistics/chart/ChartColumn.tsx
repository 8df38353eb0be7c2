/*
 * Draws one column of the statistics chart as a pressable bar with its date label, an optional
 * goal mark and an optional split by tag. Everything common to the chart arrives in one plot
 * object, while the remaining props describe this column alone. All heights go through the same
 * scale, so bars, segments and goal marks line up across columns. A press hands the bucket back to
 * the parent, which returns the selection as a prop.
 */
import { memo } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { gregorianMonths } from "@/core/texts/calendar";
import type { LocalDayKey } from "@/core/time/days";
import { statisticsRangeLabel } from "@/statistics/kit/statisticsLabels";
import { dayNumber, weekdayOfNumber } from "@/statistics/period/dayNumbers";
import {
  type StatisticsBucket,
  statisticsBucketIsPartial,
  type StatisticsChartUnit,
} from "@/statistics/period/statisticsBuckets";
import { BAR_WIDTH, PLOT_HEIGHT } from "./chartMeasures";
import { GoalMark } from "./GoalMark";
import { seriesColor } from "./seriesColor";
import type { StatisticsTagBucket, StatisticsTagSeries } from "./statisticsTagChart";

/** What all columns of one chart share. */
export interface Plot {
  unit: StatisticsChartUnit;
  /**
   * The value, in seconds, that fills the full plot height. It is a divisor, so it has to be above
   * zero, and it must cover goals as well as bars if a mark is to stay inside the plot.
   */
  maximum: number;
  topPadding: number;
  /** Null when the columns share the width. */
  columnWidth: number | null;
  /**
   * Adds a second label line with the year. Being shared by all columns, it keeps their labels at
   * one height.
   */
  showsYears: boolean;
  today: LocalDayKey;
  /**
   * Needed to tell whether a bucket covers its whole unit.
   */
  weekStartDay: number;
  /**
   * Matched to the segments of a tag bucket by index, so both lists need the same order. It must
   * be present whenever `tags` is passed.
   */
  series?: readonly StatisticsTagSeries[];
}

interface Props {
  plot: Plot;
  bucket: StatisticsBucket;
  /**
   * Without it the bar has a single colour.
   */
  tags?: StatisticsTagBucket;
  /** In seconds; 0 when none is shown. */
  goal: number;
  /**
   * Writes the goal's duration above its mark; the mark itself appears for any goal above 0.
   */
  namesGoal: boolean;
  isSelected: boolean;
  /**
   * Should keep its identity between renders, as should `plot`: a new function or object would
   * defeat the memo and redraw every column.
   */
  onSelect: (bucket: StatisticsBucket) => void;
}

/** A year has 366 of them, and a press must redraw two. */
export const ChartColumn = memo(function ChartColumn({
  plot,
  bucket,
  tags,
  goal,
  namesGoal,
  isSelected,
  onSelect,
}: Props) {
  const theme = useTheme();
  const { colors, dark } = theme;
  const { from, seconds } = bucket;
  // A bucket that does not cover its whole unit is faded in the dark theme only, but it is spoken
  // of as partial in both.
  const isPartial = statisticsBucketIsPartial(bucket, plot.unit, plot.weekStartDay);
  const isToday = plot.unit === "day" && from === plot.today;
  // With a maximum of 7200, a value of 3600 takes half of the plot height.
  const heightOf = (value: number) => (value / plot.maximum) * PLOT_HEIGHT;
  const bar = [styles.bar, { height: heightOf(seconds), opacity: dark && isPartial ? 0.6 : 1 }];
  // The first segment with any time, which lies at the bottom because the bar stacks upwards. For
  // 0, 600 and 1200 seconds this is index 1, so only index 2 gets a dividing line below it.
  // Segments of 3 units or less get none, as the line would take up too much of them.
  const lowestSegment = tags?.segments.findIndex((segment) => segment.seconds > 0) ?? 0;
  const labelColor = dark ? colors.onSurface : colors.onSurfaceVariant;
  // Columns that share the width can become narrow, so their label uses the fitted text.
  const Label = plot.columnWidth ? AppText : FittedText;
  // Carries what is otherwise shown by height, opacity and colour. Parts that do not apply are
  // false here and are filtered out before joining.
  const spoken = [
    texts.bucketDetails(statisticsRangeLabel(bucket), seconds),
    goal > 0 && texts.goalValue(goal),
    isPartial && texts.partialBucket,
    ...(tags?.categories.map((tag) => texts.chartTagValue(tag.name, tag.seconds)) ?? []),
  ];

  return (
    <Pressable
      accessibilityHint={texts.selectColumn}
      aria-label={spoken.filter(Boolean).join(". ")}
      aria-pressed={isSelected}
      aria-selected={isSelected}
      onPress={() => {
        selectionFeedback();
        onSelect(bucket);
      }}
      role="button"
      style={[
        styles.column,
        plot.columnWidth ? { width: plot.columnWidth } : styles.sharing,
        { paddingTop: plot.topPadding },
        isSelected && { backgroundColor: colors.primaryContainer },
      ]}
    >
      <View style={styles.track}>
        {seconds <= 0 ? null : tags ? (
          <View style={bar} testID={`tag-bar-${from}`}>
            {tags.segments.map((segment, index) =>
              segment.seconds > 0 ? (
                <View
                  key={segment.key}
                  style={{
                    backgroundColor: seriesColor(plot.series![index]!, theme),
                    // A line between two tags, whose colours may be alike.
                    borderColor: colors.surface,
                    borderBottomWidth: index > lowestSegment && heightOf(segment.seconds) > 3 ? 1 : 0,
                    height: heightOf(segment.seconds),
                  }}
                  testID={`tag-segment-${from}-${segment.key}`}
                />
              ) : null,
            )}
          </View>
        ) : (
          <View style={[bar, { backgroundColor: colors.primary }]} />
        )}
        {goal > 0 ? (
          <View style={[styles.marker, { bottom: heightOf(goal) }]} testID={`goal-marker-${from}`}>
            {namesGoal ? (
              <AppText
                numberOfLines={1}
                style={[styles.goalValue, { backgroundColor: colors.surface, color: labelColor }]}
              >
                {texts.compactDuration(goal)}
              </AppText>
            ) : null}
            {/* On the card's colour, or it would be lost on a bar that passes it. */}
            <View style={{ backgroundColor: colors.surface }}>
              <GoalMark color={colors.onSurfaceVariant} />
            </View>
          </View>
        ) : null}
      </View>
      <View style={styles.labelLine}>
        <Label
          style={[
            styles.label,
            isToday ? { color: colors.primary, fontFamily: fontFamilies.bold } : { color: labelColor },
          ]}
        >
          {columnLabel(from, plot)}
        </Label>
      </View>
      {plot.showsYears ? (
        <AppText style={[styles.label, { color: labelColor }]}>{from.slice(0, 4)}</AppText>
      ) : null}
      {isSelected && !dark ? <View style={[styles.outline, { borderColor: colors.primary }]} /> : null}
    </Pressable>
  );
});

/**
 * For 2026-03-05 this gives "2026" for a year, the third month name for a month and "5/3" for a
 * week, which is named by its first day. Days that share the width get their weekday, even today,
 * which then stands out by colour and weight alone. Only days in columns of fixed width use the
 * word for today.
 */
function columnLabel(from: LocalDayKey, { unit, columnWidth, today }: Plot): string {
  const [year, month, day] = from.split("-").map(Number);
  if (unit === "year") return String(year);
  if (unit === "month") return gregorianMonths[month! - 1]!;
  if (unit === "day" && !columnWidth) return texts.chartWeekDays[weekdayOfNumber(dayNumber(from))]!;
  return unit === "day" && from === today ? texts.todayLabel : `${day}/${month}`;
}

/**
 * The marker and the outline are positioned absolutely and ignore touches, so they neither move
 * the bar nor catch the press. The reversed direction stacks segments from the bottom, and the
 * hidden overflow cuts the topmost one to the rounded corners.
 */
const styles = StyleSheet.create({
  column: { borderRadius: 8, paddingBottom: 4 },
  sharing: { flex: 1, minWidth: 0 },
  track: { alignItems: "center", height: PLOT_HEIGHT, justifyContent: "flex-end" },
  bar: {
    borderTopLeftRadius: 5,
    borderTopRightRadius: 5,
    flexDirection: "column-reverse",
    overflow: "hidden",
    width: BAR_WIDTH,
  },
  marker: { alignItems: "center", gap: 2, left: 0, pointerEvents: "none", position: "absolute", right: 0 },
  goalValue: {
    borderRadius: 4,
    fontFamily: fontFamilies.medium,
    fontSize: 11,
    lineHeight: 16,
    paddingHorizontal: 2,
  },
  labelLine: { justifyContent: "center", marginTop: 6, minHeight: 18, paddingHorizontal: 1 },
  label: { fontFamily: fontFamilies.medium, fontSize: 11, lineHeight: 16, textAlign: "center" },
  outline: { borderRadius: 8, borderWidth: 1, inset: 0, pointerEvents: "none", position: "absolute" },
});
