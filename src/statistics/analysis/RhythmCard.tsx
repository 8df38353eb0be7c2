/*
 * Shows how regularly there was focus in the period, and how often the daily goal was reached.
 * Both figures come from the same days, range and today, and leave today out because it is not
 * over. Each half has its own condition, so goals can be shown even when no day had focus.
 */
import { View } from "react-native";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { useToday } from "@/core/time/useToday";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { useFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { LargeNumbers } from "@/statistics/kit/LargeNumbers";
import { MutedText } from "@/statistics/kit/MutedText";
import { Rule } from "@/statistics/kit/Rule";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { Track } from "@/statistics/kit/Track";
import { statisticsFocusRhythm, statisticsGoalConsistency } from "./dayFigures";

export function RhythmCard({ data: { days, range } }: { data: StatisticsSnapshot }) {
  const today = useToday();
  const goals = useFocusGoal((goal) => goal.preferences);
  // For 1 to 6 March seen on the 6th, five days are completed. If four of them had an hour each,
  // the card shows 4 of 5 days and an average of 3600 seconds; the empty day does not lower it.
  const { activeDays, averageActiveSeconds, completedDays } = statisticsFocusRhythm(days, range, today);
  // Days without a goal are not eligible. Zero eligible days hide the goal part, which also keeps
  // the division for the track from being 0 / 0.
  const { achieved, eligible } = statisticsGoalConsistency(goals, days, range, today);
  return (
    <StatisticsCard subtitle={texts.completedDaysOnly} title={texts.analysisRhythm}>
      {activeDays > 0 ? (
        <FigureStrip
          figures={[
            { label: texts.activeDays, value: texts.activeDaysValue(activeDays, completedDays) },
            { label: texts.averageActiveDayShort, value: texts.compactDuration(averageActiveSeconds) },
          ]}
        />
      ) : (
        <MutedText variant="bodyMedium">
          {completedDays > 0 ? texts.rhythmNoActivity(completedDays) : texts.rhythmUnavailable}
        </MutedText>
      )}
      {eligible > 0 ? (
        <>
          <Rule />
          <Metric label={texts.goalAchievement} value={texts.activeDaysValue(achieved, eligible)} />
          <Track
            progress={achieved / eligible}
            spoken={{
              label: texts.goalAchievement,
              now: achieved,
              max: eligible,
              text: texts.consistency(achieved, eligible),
            }}
          />
        </>
      ) : null}
    </StatisticsCard>
  );
}

/**
 * Grouped under one spoken label, so that the label and its value are read together.
 */
function Metric({ label, value }: { label: string; value: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} role="group">
      <MutedText>{label}</MutedText>
      <LargeNumbers size="metric" text={value} />
    </View>
  );
}
