/*
 * Draws five bars whose heights follow one level, or rest low when inactive.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";

/**
 * Each factor is also its bar's React key, so the values must stay distinct.
 */
const FACTORS = [0.45, 0.8, 1, 0.7, 0.5];
const AT_REST = 0.12;

/** The microphone's level, from 0 to 1. */
export function VoiceBars({ level, active }: { level: number; active: boolean }) {
  const { colors } = useTheme();
  // Level 0.2 gives 0.6, so the middle bar is 6 + 22 * 0.6 = 19.2 high; full amplitude gives 28,
  // the row's height.
  const amplitude = active ? clamp(3 * level, AT_REST, 1) : AT_REST;
  const backgroundColor = active ? colors.primary : colors.outlineVariant;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.bars} testID="voice-bars">
      {FACTORS.map((factor) => (
        <View key={factor} style={[styles.bar, { backgroundColor, height: 6 + 22 * factor * amplitude }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { alignItems: "center", flexDirection: "row", gap: 3, height: 28 },
  bar: { borderRadius: 2, width: 4 },
});
