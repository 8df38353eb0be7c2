/*
 * Compares the focus time of the current period with that of the previous one. Both bars share one
 * scale, so their lengths can be read against each other, and the signed difference stands above
 * them. Without earlier focus time a sentence replaces the bars.
 */
import { View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsTones } from "@/statistics/kit/statisticsColors";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { Track } from "@/statistics/kit/Track";

export function ComparisonBars({
  comparison,
}: {
  comparison: NonNullable<StatisticsSnapshot["comparison"]>;
}) {
  const theme = useTheme();
  const { current, previous, currentRange } = comparison;
  // A previous total of zero gives nothing to compare with, so only the current total is put into
  // words.
  if (previous <= 0) {
    return (
      <StatisticsCard title={texts.comparison}>
        <MutedText variant="bodyLarge">{texts.comparisonNoHistory(current)}</MutedText>
      </StatisticsCard>
    );
  }
  // The longer period fills its track, but the scale is at least 60 seconds. With 1800 and 3600
  // the bars reach 0.5 and 1; with 15 and 30 they reach 0.25 and 0.5, so a few seconds do not look
  // like a full bar.
  const scale = Math.max(60, current, previous);
  // The empty look leaves the current bar in the track's own fill.
  const rows = [
    { label: texts.compareCurrent, seconds: current, look: {} },
    {
      label: texts.comparePrevious,
      seconds: previous,
      look: { backgroundColor: statisticsTones(theme).reference, opacity: theme.dark ? 0.35 : 1 },
    },
  ];
  return (
    <StatisticsCard title={texts.comparison}>
      <View>
        <AppText variant="bodyLarge">{texts.analysisDifference(current - previous)}</AppText>
        <MutedText>
          {currentRange.through === null ? texts.comparisonCompleted : texts.comparisonElapsed}
        </MutedText>
      </View>
      {rows.map(({ label, seconds, look }) => (
        <View
          accessible
          aria-label={`${label}: ${texts.duration(seconds)}`}
          key={label}
          role="group"
          style={{ gap: space.xxs }}
        >
          <View style={statisticsStyles.line}>
            <AppText style={statisticsStyles.flex} variant="bodyMedium">
              {label}
            </AppText>
            <AppText variant="labelLarge">{texts.compactDuration(seconds)}</AppText>
          </View>
          <Track fill={{ minWidth: 4, ...look }} height={8} progress={seconds / scale} />
        </View>
      ))}
    </StatisticsCard>
  );
}
