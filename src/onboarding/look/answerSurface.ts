/*
 * Builds the shared surface styles for pills and chips from their state, as a list in which later
 * entries override earlier ones.
 */
import { StyleSheet } from "react-native";
import { radius } from "@/core/look/theme";
import { onboardingSceneColors as colors } from "./sceneColors";

/** The glass of a pill or chip, which turns gold when it is chosen. */
export function answerSurface(selected: boolean, pressed: boolean, quiet = false) {
  // The order matters: `chosen` comes last, so a chosen answer keeps its gold background while
  // pressed. `quiet` sets no background, so one appears only on press or choice.
  return [
    styles.glass,
    quiet ? styles.quiet : styles.lit,
    pressed && styles.pressed,
    selected && styles.chosen,
  ];
}

const styles = StyleSheet.create({
  glass: {
    alignItems: "center",
    borderCurve: "continuous",
    borderRadius: radius.pill,
    borderWidth: 1,
    flexDirection: "row-reverse",
  },
  lit: { backgroundColor: colors.pill, borderColor: colors.pillBorder, boxShadow: colors.glassHighlight },
  quiet: { borderColor: colors.pillBorderQuiet },
  pressed: { backgroundColor: colors.pillPressed },
  chosen: {
    backgroundColor: colors.goldSoft,
    borderColor: colors.goldEdge,
    boxShadow: `${colors.glassHighlight}, ${colors.goldGlow}`,
  },
});
