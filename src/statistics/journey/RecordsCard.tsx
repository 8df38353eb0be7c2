/*
 * Shows the best day, the best week and the longest run side by side, with a line of news below
 * when today or this week is the best so far, and a hint otherwise. If both are, only the day is
 * named.
 */
import { FigureStrip } from "@/core/kit/FigureStrip";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import type { JourneyRecords } from "./journeyRecords";
import { NewsLine } from "./NewsLine";

const { compactDuration, duration, journey: texts } = statisticsStrings;

export function RecordsCard({ records }: { records: JourneyRecords }) {
  const { bestDay, bestWeek, longestRun, todayIsBest, weekIsBest } = records;
  // Any of the three can be null, and a figure needs a value and a date, so the card appears with
  // all three or not at all.
  if (!bestDay || !bestWeek || !longestRun) return null;
  const run = texts.runValue(longestRun.days);
  return (
    <StatisticsCard title={texts.records}>
      <FigureStrip
        figures={[
          figure(texts.bestDay, compactDuration(bestDay.seconds), duration(bestDay.seconds), bestDay.day),
          figure(
            texts.bestWeek,
            compactDuration(bestWeek.seconds),
            duration(bestWeek.seconds),
            bestWeek.from,
          ),
          figure(texts.longestRun, run, run, longestRun.to),
        ]}
      />
      {todayIsBest || weekIsBest ? (
        <NewsLine icon="star-four-points" size={18} text={todayIsBest ? texts.todayBest : texts.weekBest} />
      ) : (
        <MutedText>{texts.recordsHint}</MutedText>
      )}
    </StatisticsCard>
  );
}

/**
 * The short value is for the eye, the spoken one for the label. The date is the day itself, the
 * first day of the week or the last day of the run.
 */
function figure(label: string, value: string, spoken: string, day: string) {
  return { label, value, accessibilityLabel: texts.recordValue(label, spoken, statisticsDate(day)) };
}
