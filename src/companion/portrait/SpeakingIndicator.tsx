/*
 * Shows a pill with three pulsing bars and announces it to screen readers as one image with a
 * label. The outer bars share one motion and the middle one runs against them on the same beat.
 * The bars stop while the app is away or reduced motion is on, but the pill stays visible.
 */
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { companionSpeechColors } from "@/core/look/colorSets";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";

export const SPEAKING_INDICATOR_HEIGHT = 30;

/**
 * Shared, so the two motions cannot drift apart in length.
 */
const beat = { roundMs: 780, curve: thereAndBack };
/**
 * Opposite ranges: the outer bars go from 5.4 to their full 12 while the middle one shrinks from
 * 17 to 7.65.
 */
const useOuterBar = createEndlessMotion({ ...beat, scaleY: [0.45, 1] });
const useMiddleBar = createEndlessMotion({ ...beat, scaleY: [1, 0.45] });

/** Three bars that pulse while Wyla speaks. */
export function SpeakingIndicator() {
  const { dark, colors } = useTheme();
  const { surface, border } = companionSpeechColors(dark);
  const reduceMotion = useReduceMotion(true);
  // The hook has to stay on the left of the &&; on the right it would be skipped under reduced
  // motion, and the order of hooks would change.
  const isMoving = useAppActive() && !reduceMotion;
  const outer = useOuterBar(isMoving);
  const middle = useMiddleBar(isMoving);
  const bar = [styles.bar, { backgroundColor: colors.primary }];
  return (
    <View
      accessible
      aria-label={appStrings.mentalExercises.companion.speaking}
      role="img"
      style={[styles.pill, { backgroundColor: surface, borderColor: border }]}
    >
      <Animated.View style={[bar, styles.outer, outer]} />
      <Animated.View style={[bar, styles.middle, middle]} />
      <Animated.View style={[bar, styles.outer, outer]} />
    </View>
  );
}

/**
 * Half the height as radius makes the ends of the pill fully round.
 */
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
  outer: { height: 12 },
  middle: { height: 17 },
});
