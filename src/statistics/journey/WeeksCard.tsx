/*
 * Draws recent weeks as a row of bars, one column a week, all measured against the longest week.
 * The list has to come oldest first with the current week at the end, as journeyWeeks builds it:
 * the line below the bars takes its active days from the last entry.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { FittedText } from "@/core/look/FittedText";
import { space, typeRoles } from "@/core/look/theme";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsTones } from "@/statistics/kit/statisticsColors";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import type { JourneyWeek } from "./buildStatisticsJourney";

const texts = statisticsStrings.journey;
/**
 * The longest week fills this height. The slot style uses it too, so bars and slot stay in step.
 */
const SLOT_HEIGHT = 88;
/**
 * A week without focus still gets a stub, so its place in the row can be seen.
 */
const STUB_HEIGHT = 4;

export function WeeksCard({ weeks }: { weeks: readonly JourneyWeek[] }) {
  // The 1 keeps the scale above zero. With no focus in any week the division below would otherwise
  // be 0 / 0, and the height NaN.
  const scale = Math.max(1, ...weeks.map((week) => week.seconds));
  return (
    <StatisticsCard title={texts.weeks}>
      <View style={styles.weeks}>
        {weeks.map((week) => (
          <WeekColumn key={week.from} scale={scale} week={week} />
        ))}
      </View>
      <MutedText>{texts.thisWeek(weeks.at(-1)?.activeDays ?? 0)}</MutedText>
    </StatisticsCard>
  );
}

function WeekColumn({
  week: { from, seconds, activeDays, current },
  scale,
}: {
  week: JourneyWeek;
  scale: number;
}) {
  const theme = useTheme();
  const { colors, dark } = theme;
  // Past weeks are dimmed so that the current one stands out, a little less in the dark theme. An
  // empty week takes the track's tone, so its stub is not read as focus.
  const look =
    seconds > 0
      ? { backgroundColor: colors.primary, opacity: current ? 1 : dark ? 0.45 : 0.35 }
      : { backgroundColor: statisticsTones(theme).track };
  // With a longest week of 7200 seconds, 1800 give 0.25 of 88, a bar of 22. A week of 60 seconds
  // would round to 1 and is lifted to 4.
  const height = Math.max(STUB_HEIGHT, Math.round((seconds / scale) * SLOT_HEIGHT));
  return (
    <View
      accessible
      aria-label={texts.weekValue(statisticsDate(from), seconds, activeDays)}
      role="group"
      style={styles.column}
    >
      <View style={styles.valueLine}>
        {current && seconds > 0 ? (
          <FittedText style={[styles.value, { color: colors.primary }]}>
            {statisticsStrings.compactDuration(seconds)}
          </FittedText>
        ) : null}
      </View>
      <View style={styles.slot}>
        <View style={[styles.bar, look, { height }]} />
      </View>
      <FittedText style={[styles.label, { color: current ? colors.primary : colors.onSurfaceVariant }]}>
        {texts.weekLabel(from)}
      </FittedText>
    </View>
  );
}

/**
 * The value line keeps its minimum height even when empty, so the columns stay alike although one
 * of them shows a number.
 */
const styles = StyleSheet.create({
  weeks: { alignItems: "flex-end", flexDirection: "row-reverse" },
  column: { flex: 1, gap: space.xxs, minWidth: 0 },
  // Only the last column has a value. It reaches outwards: over its neighbour's bar it would seem to be that one's.
  valueLine: { justifyContent: "center", marginLeft: -space.md, minHeight: 18 },
  value: { ...typeRoles.label, fontSize: 12, lineHeight: 18, textAlign: "center" },
  slot: {
    alignSelf: "center",
    borderRadius: 6,
    height: SLOT_HEIGHT,
    justifyContent: "flex-end",
    overflow: "hidden",
    width: "70%",
  },
  bar: { borderRadius: 6 },
  label: { ...typeRoles.label, fontSize: 11, lineHeight: 16, textAlign: "center", writingDirection: "ltr" },
});
