/*
 * Spells out one chart column: its dates, its focus time and, where they apply, a goal, a line for
 * each tag and a link to the sessions. The caller picks the bucket and passes the matching tags;
 * nothing is selected or loaded here. For a single day the seconds go on to DayGoal, which
 * measures them against the goal preferences. The box is a polite live region, so a screen reader
 * can announce a newly selected column without interrupting.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { useToday } from "@/core/time/useToday";
import type { StatisticsCategory } from "@/intentions/records/statistics";
import { statisticsGoalDay } from "@/statistics/analysis/dayFigures";
import { useFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { Dot } from "@/statistics/kit/Dot";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsTagColor, statisticsTones } from "@/statistics/kit/statisticsColors";
import { statisticsRangeLabel } from "@/statistics/kit/statisticsLabels";
import { StatisticsLink } from "@/statistics/kit/StatisticsLink";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { Track } from "@/statistics/kit/Track";
import type { StatisticsBucket } from "@/statistics/period/statisticsBuckets";

interface Props {
  bucket: StatisticsBucket;
  /**
   * True only when a column stands for one day, as bucket.from is then taken for the day that the
   * goal belongs to.
   */
  isDay: boolean;
  /** While the chart is stacked by them. */
  tags?: readonly StatisticsCategory[];
  /**
   * Gets no bucket: the caller has to bind the selected one.
   */
  onSessions: () => void;
}

/** The selected column in words. */
export function BucketDetails({ bucket, isDay, tags, onSessions }: Props) {
  const theme = useTheme();
  const hasFocus = bucket.seconds > 0;
  return (
    <View aria-live="polite" style={[styles.box, { backgroundColor: statisticsTones(theme).inset }]}>
      <View>
        <MutedText>{statisticsRangeLabel(bucket)}</MutedText>
        <AppText variant="titleMedium">{texts.duration(bucket.seconds)}</AppText>
      </View>
      {isDay ? <DayGoal day={bucket.from} seconds={bucket.seconds} /> : null}
      {tags?.map(({ id, name, color, seconds }) => (
        <View accessible key={id} style={statisticsStyles.line}>
          <Dot color={statisticsTagColor(color, theme.dark)} />
          <AppText numberOfLines={1} style={statisticsStyles.flex} variant="bodyMedium">
            {name}
          </AppText>
          <MutedText>{texts.tagDuration(seconds)}</MutedText>
        </View>
      ))}
      {hasFocus ? (
        <View style={styles.link}>
          <StatisticsLink icon="format-list-bulleted" onPress={onSessions} title={texts.showSessions} />
        </View>
      ) : null}
    </View>
  );
}

function DayGoal({ day, seconds }: { day: string; seconds: number }) {
  const { colors, dark } = useTheme();
  const today = useToday();
  const goals = useFocusGoal((focusGoal) => focusGoal.preferences);
  // The goal is worked out for the column's own day, which need not be today.
  const { goal, rest, remaining, extra, progress } = statisticsGoalDay(goals, day, seconds);
  // Without a goal, a rest day is named as such and any other day adds nothing to the box.
  if (!goal) return rest ? <MutedText>{texts.restDay}</MutedText> : null;
  // Up, as the day's time is rounded down: the two make the goal.
  const missing = Math.ceil(remaining / 60) * 60;
  // Less than a full minute over the goal counts as just reached: 59 extra seconds give the plain
  // text, 60 give the one with the surplus.
  const reached = extra >= 60 ? texts.goalExtra(extra) : texts.goalReached;
  // With 61 seconds remaining, missing is 120. Today and other days differ in wording only, not in
  // the amount.
  const short = day === today ? texts.goalRemaining(missing) : texts.goalShortOf(missing);
  return (
    <>
      <Track color={dark ? colors.surface : undefined} progress={progress} />
      <MutedText>{`${texts.goalValue(goal.targetSeconds)} · ${remaining > 0 ? short : reached}`}</MutedText>
    </>
  );
}

const styles = StyleSheet.create({
  box: { borderRadius: radius.row, gap: space.xs, paddingHorizontal: space.md, paddingVertical: space.sm },
  link: { marginVertical: -space.xs },
});
