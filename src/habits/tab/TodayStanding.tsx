/*
 * Shows how far the day has come, in two panels that can take each other's place: a count with a
 * bar, and a line for the finished day. Both draw only what they are given. Which of them is on
 * the screen is the caller's choice.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitText } from "@/habits/parts/HabitText";
import { HabitListSurface } from "./HabitListSurface";

const texts = appStrings.habits;

/** The two are equally high, so that no card moves under the finger when the last habit is done. */
const HEIGHT = 64;

/**
 * With 2 of 5 done the bar is 40% wide. When nothing is due, the divisor becomes 1, so the width
 * is 0% and not NaN, and the maximum told to screen readers stays above the minimum.
 */
export function TodayCommitment({ done, due }: { done: number; due: number }) {
  const { colors } = useTheme();
  return (
    <HabitListSurface style={styles.panel}>
      <View style={styles.ends}>
        <HabitText variant="labelLarge">{texts.todayCommitment}</HabitText>
        <HabitText variant="labelLarge" tone="primary">
          {texts.todayCount(done, due)}
        </HabitText>
      </View>
      <View
        accessible
        role="progressbar"
        aria-label={texts.todayCommitment}
        aria-valuemin={0}
        aria-valuemax={Math.max(1, due)}
        aria-valuenow={done}
        style={[styles.track, { backgroundColor: colors.surfaceVariant }]}
      >
        <View
          style={[
            styles.bar,
            { backgroundColor: colors.primary, width: `${(100 * done) / Math.max(1, due)}%` },
          ]}
        />
      </View>
    </HabitListSurface>
  );
}

/**
 * Polite, so a screen reader first finishes what it is saying.
 */
export function DayComplete() {
  const { colors } = useTheme();
  return (
    <View aria-live="polite" style={styles.complete}>
      <Icon source="check-all" size={22} color={colors.primary} />
      <HabitText variant="titleMedium" tone="primary">
        {texts.dayComplete}
      </HabitText>
    </View>
  );
}

/**
 * HEIGHT is a minimum, so large text can make either panel higher than the other. The bar has no
 * height of its own and stretches over the 6 of the track.
 */
const styles = StyleSheet.create({
  panel: {
    gap: space.xs,
    justifyContent: "center",
    minHeight: HEIGHT,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  ends: { flexDirection: "row-reverse", justifyContent: "space-between" },
  track: { borderRadius: 3, flexDirection: "row-reverse", height: 6, overflow: "hidden" },
  bar: { borderRadius: 3 },
  complete: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "center",
    minHeight: HEIGHT,
  },
});
