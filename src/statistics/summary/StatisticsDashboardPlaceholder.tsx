/*
 * Holds the place of the dashboard while there is no data, either loading or after an error. The
 * first card carries the loading state or the message with a retry, the second only grey lines
 * that are hidden from screen readers. Both take the height of the cards they stand for. While
 * loading, LinksCard is drawn without handlers; after an error it is left out.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { space } from "@/core/look/theme";
import { common } from "@/core/texts/app/common";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { AlertText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { CARD_PADDING, statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { LinksCard } from "./LinksCard";

/**
 * Two widths are equal, so the lines are keyed by index and not by width.
 */
const LINE_WIDTHS = ["85%", "85%", "55%"] as const;

interface Props {
  /** Of the summary's first two cards when they were last drawn, so that the page doesn't jump. */
  heights: readonly (number | undefined)[];
  /**
   * False means that the figures are still loading; there is no third state.
   */
  error: boolean;
  onRetry: () => void;
}

/**
 * The defaults of 300 and 260 apply to a slot that is still undefined, as before the first
 * dashboard was laid out.
 */
export function StatisticsDashboardPlaceholder({
  heights: [first = 300, second = 260],
  error,
  onRetry,
}: Props) {
  const { colors } = useTheme();
  // Heights were measured around the whole card, so the padding above and below is taken off
  // again. Math.max keeps a very low card from giving a negative value. It is a minimum, so a long
  // error message can still stretch the card.
  const inside = (height: number) => ({ minHeight: Math.max(0, height - 2 * CARD_PADDING) });
  return (
    <>
      <StatisticsCard>
        <View style={[styles.middle, inside(first)]}>
          {error ? (
            <>
              <AlertText style={statisticsStyles.centred}>{texts.loadError}</AlertText>
              <AppButton
                contentStyle={statisticsStyles.button}
                icon="refresh"
                mode="outlined"
                onPress={onRetry}
              >
                {common.retry}
              </AppButton>
            </>
          ) : (
            <CalmLoadingState
              color={colors.primary}
              markSize={24}
              message={texts.loading}
              textColor={colors.onSurfaceVariant}
            />
          )}
        </View>
      </StatisticsCard>
      <View aria-hidden importantForAccessibility="no-hide-descendants">
        <StatisticsCard>
          <View style={[styles.lines, inside(second)]}>
            {LINE_WIDTHS.map((width, index) => (
              <View key={index} style={[styles.line, { backgroundColor: colors.outlineVariant, width }]} />
            ))}
          </View>
        </StatisticsCard>
      </View>
      {error ? null : <LinksCard />}
    </>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: "center", gap: 20, justifyContent: "center" },
  lines: { alignItems: "flex-end", gap: space.md },
  line: { borderRadius: 6, height: 12, opacity: 0.45 },
});
