import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { companionSpeechColors } from "@/core/look/colorSets";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { between, sway, useMotion } from "./motions";

export const SPEAKING_INDICATOR_HEIGHT = 30;

/** Three bars that pulse while Wyla speaks. */
export function SpeakingIndicator() {
  const { dark, colors } = useTheme();
  const { surface, border } = companionSpeechColors(dark);
  const reduceMotion = useReduceMotion(true);
  const isInFront = useAppActive();
  const beat = useMotion(isInFront && !reduceMotion ? "beat" : null, (value) =>
    Animated.loop(sway(value, 360, 420)),
  );
  const bar = (height: number, from: number, to: number) => (
    <Animated.View
      style={[
        styles.bar,
        { backgroundColor: colors.primary, height, transform: [{ scaleY: between(beat, from, to) }] },
      ]}
    />
  );
  return (
    <View
      accessible
      aria-label={appStrings.mentalExercises.companion.speaking}
      role="img"
      style={[styles.pill, { backgroundColor: surface, borderColor: border }]}
    >
      {bar(12, 0.45, 1)}
      {bar(17, 1, 0.45)}
      {bar(12, 0.45, 1)}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    alignItems: "center",
    borderRadius: SPEAKING_INDICATOR_HEIGHT / 2,
    borderWidth: 1,
    boxShadow: "0 2px 8px rgba(12,32,24,0.14)",
    flexDirection: "row",
    gap: 3,
    height: SPEAKING_INDICATOR_HEIGHT,
    paddingHorizontal: 12,
    pointerEvents: "none",
  },
  bar: { borderRadius: 2, width: 3 },
});
