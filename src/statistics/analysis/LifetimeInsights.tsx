/*
 * Shows the focus totals of the whole lifetime, followed by whichever stored insights the data
 * supports. The heading and the boxes depend on the same two values, so no heading appears without
 * a box. Rendering is also an act: an effect reports the available insights as seen.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useIntentions } from "@/intentions/IntentionsProvider";
import {
  type AchievementSnapshot,
  getAvailableAchievementInsightKeys,
  getStrongestFocusPeriod,
  hasEnoughFocusPatternData,
} from "@/intentions/records/achievementInsights";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsTones } from "@/statistics/kit/statisticsColors";
import { NamingInsight } from "./StatisticsInsightCard";

const { reflection, statistics: texts } = appStrings.intentions;

/** What shows here counts as seen, which takes the mark off the button on home. */
export function LifetimeInsights({ overview }: { overview: AchievementSnapshot }) {
  const theme = useTheme();
  // Read as a subscription, so marking keys as seen can render this component again and rerun the
  // effect below.
  const unseen = useIntentions((intentions) => intentions.unseenAchievementInsights);
  const markSeen = useIntentions((intentions) => intentions.markAchievementInsightsSeen);
  // Reports just the keys that are both available and unseen. Once they have left the unseen list
  // the filter yields nothing and the effect stops calling. A rejected call is swallowed, and the
  // next attempt comes when one of the dependencies changes.
  useEffect(() => {
    const keys = getAvailableAchievementInsightKeys(overview).filter((key) => unseen.includes(key));
    if (keys.length > 0) markSeen(keys).catch(() => undefined);
  }, [markSeen, overview, unseen]);

  // Two hurdles: there must be enough data, and one part of the day must stand out. A tie between
  // the leading parts gives null as well, and then the box is left out.
  const strongest = hasEnoughFocusPatternData(overview)
    ? getStrongestFocusPeriod(overview.focusSessionCountsByHour)
    : null;
  const naming = overview.intentionNamingInsight;
  const box = [styles.box, { backgroundColor: statisticsTones(theme).inset }];
  return (
    <View style={styles.insights}>
      <View>
        <MutedText>{texts.focus}</MutedText>
        <AppText style={{ color: theme.colors.primary }} variant="headlineSmall">
          {texts.duration(overview.totalFocusSeconds)}
        </AppText>
        <MutedText>
          {texts.lifetimeMeta(overview.completedFocusSessionCount, overview.focusDayCount)}
        </MutedText>
      </View>
      {strongest || naming ? (
        <AppText accessibilityRole="header" variant="titleSmall">
          {texts.storedInsights}
        </AppText>
      ) : null}
      {strongest ? (
        <View style={box}>
          <AppText variant="bodyMedium">
            {reflection.bestFocusPeriod(reflection.focusPeriods[strongest.period], strongest.percentage)}
          </AppText>
        </View>
      ) : null}
      {naming ? (
        <View style={box}>
          <NamingInsight insight={naming} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  insights: { gap: space.sm, paddingBottom: space.md, paddingTop: space.xxs },
  box: { borderRadius: radius.row, padding: space.md },
});
