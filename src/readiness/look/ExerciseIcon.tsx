/*
 * Draws the round icon tile of an exercise in that exercise's own colors, which it looks up by id
 * and adapts to the current theme.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { ReadinessExercise } from "@/readiness/exercises";
import { exerciseIconColors } from "./exerciseColors";

export const EXERCISE_ICON_SIZE = 44;

export function ExerciseIcon({ exercise }: { exercise: ReadinessExercise }) {
  const { dark } = useTheme();
  const { foreground, background, darkForeground } = exerciseIconColors[exercise.id];
  // The suffix 33 is a hex alpha: 0x33 is 51, and 51 / 255 = 0.2, so #2C5E4F becomes #2C5E4F33.
  // The foreground must therefore stay a six-digit hex color.
  return (
    <View aria-hidden style={[styles.tile, { backgroundColor: dark ? `${foreground}33` : background }]}>
      <Icon color={dark ? darkForeground : foreground} size={22} source={exercise.icon} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: "center",
    borderRadius: EXERCISE_ICON_SIZE / 2,
    height: EXERCISE_ICON_SIZE,
    justifyContent: "center",
    width: EXERCISE_ICON_SIZE,
  },
});
