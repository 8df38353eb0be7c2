/*
 * Invites the user to a first focus session with a faint sample chart, a title, a text and a
 * button that returns to the root tab. Nothing in it depends on recorded data: the bars come from
 * a fixed list and are hidden from screen readers, as they'd be mistaken for figures.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { returnToTab } from "@/core/kit/pageNavigation";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

const texts = statisticsStrings.firstFocus;
/** A week as it may look one day, from right to left. */
const SAMPLE_BARS = [18, 34, 26, 48, 40, 62, 76];

/** In place of figures that would all be 0: what will grow here, and the way to the timer. */
export function FirstFocusCard() {
  // Bars gain strength with their place: the first has an opacity of 0.12, the last 0.12 + 0.3 * 6
  // / 7, about 0.38. Each height also serves as the React key, so the sample heights must stay
  // distinct.
  const { colors } = useTheme();
  return (
    <StatisticsCard>
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.bars}>
        {SAMPLE_BARS.map((height, place) => (
          <View
            key={height}
            style={[
              styles.bar,
              { backgroundColor: colors.primary, height, opacity: 0.12 + (0.3 * place) / SAMPLE_BARS.length },
            ]}
          />
        ))}
      </View>
      <View style={styles.words}>
        <AppText
          accessibilityRole="header"
          style={[statisticsStyles.title, statisticsStyles.centred]}
          variant="titleLarge"
        >
          {texts.title}
        </AppText>
        <AppText style={[statisticsStyles.centred, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
          {texts.body}
        </AppText>
      </View>
      <AppButton
        contentStyle={statisticsStyles.button}
        icon="timer-outline"
        mode="contained"
        onPress={() => returnToTab("/")}
      >
        {texts.action}
      </AppButton>
    </StatisticsCard>
  );
}

/**
 * The reversed row sets the order of the bars, and flex-end stands them on a common base line
 * despite their different heights.
 */
const styles = StyleSheet.create({
  bars: {
    alignItems: "flex-end",
    alignSelf: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    marginVertical: space.sm,
  },
  bar: { borderRadius: 6, width: 18 },
  words: { gap: space.xxs, marginBottom: space.xs },
});
