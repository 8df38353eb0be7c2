/*
 * Words the insight that compares sessions with a named intention to free focus. The text part
 * stands on its own, so it can be shown inside a highlighted card here or in a plain box among the
 * lifetime insights.
 */
import { View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionNamingInsight } from "@/intentions/records/achievementInsights";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

const { reflection, statistics: texts } = appStrings.intentions;

/**
 * Adds the frame and the line announcing a new insight; the wording is left to `NamingInsight`.
 */
export function StatisticsInsightCard({ insight }: { insight: IntentionNamingInsight }) {
  const color = useTheme().colors.primary;
  return (
    <StatisticsCard>
      <View style={statisticsStyles.line}>
        <Icon color={color} size={18} source="lightbulb-on-outline" />
        <AppText style={[statisticsStyles.title, { color }]} variant="labelLarge">
          {texts.newInsight}
        </AppText>
      </View>
      <NamingInsight insight={insight} />
    </StatisticsCard>
  );
}

/**
 * Durations arrive in seconds and are passed on as minutes without rounding: 1500 becomes 25, and
 * 1530 becomes 25.5. The evidence counts both groups together, so 12 named and 8 free sessions are
 * given as 20.
 */
export function NamingInsight({ insight }: { insight: IntentionNamingInsight }) {
  return (
    <View style={{ gap: 6 }}>
      <AppText accessibilityRole="header" variant="titleMedium">
        {reflection.intentionNamingInsightTitle}
      </AppText>
      <AppText style={{ lineHeight: 24 }} variant="bodyMedium">
        {reflection.intentionNamingInsight(
          insight.plannedDurationSeconds / 60,
          insight.namedIntentionMedianSeconds / 60,
          insight.freeFocusMedianSeconds / 60,
        )}
      </AppText>
      <MutedText>
        {reflection.intentionNamingEvidence(
          insight.namedIntentionSessionCount + insight.freeFocusSessionCount,
        )}
      </MutedText>
    </View>
  );
}
