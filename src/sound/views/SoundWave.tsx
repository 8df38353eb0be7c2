/*
 * Draws a small row of five bars whose heights swing in a shared loop while sound plays. Three
 * motions are built once at module level, and mirrored bars share one, so the wave stays
 * symmetrical. The component only decides whether they run: any one of a false prop, a screen out
 * of focus, reduced motion or power saving is enough to stop them.
 */
import { useIsFocused } from "expo-router";
import { Animated, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { createEndlessMotion } from "@/platform/view/endlessMotion";

/**
 * Has to stand above the three calls below: createBarMotion is hoisted, but this constant cannot
 * be read before its own line has run.
 */
const LOOP_MS = 1800;
/** How high a bar stands at each quarter of the loop, as a share of its own height. */
const useOuterBar = createBarMotion([0.48, 0.72, 1, 0.72, 0.48]);
const useInnerBar = createBarMotion([0.72, 0.48, 0.72, 1, 0.72]);
const useMiddleBar = createBarMotion([1, 0.72, 0.48, 0.72, 1]);

interface Props {
  animated: boolean;
  color: string;
}

/** Five bars that move while sound plays. */
export function SoundWave({ animated, color }: Props) {
  const isFocused = useIsFocused();
  const isReduced = useReduceMotion(true);
  const isPowerSaving = usePowerSaving();
  const isMoving = animated && isFocused && !isReduced && !isPowerSaving;
  const outer = useOuterBar(isMoving);
  const inner = useInnerBar(isMoving);
  const middle = useMiddleBar(isMoving);
  const bar = [styles.bar, { backgroundColor: color }];
  return (
    <View style={styles.wave}>
      <Animated.View style={[bar, styles.outer, outer]} />
      <Animated.View style={[bar, styles.inner, inner]} />
      <Animated.View style={[bar, styles.middle, middle]} />
      <Animated.View style={[bar, styles.inner, inner]} />
      <Animated.View style={[bar, styles.outer, outer]} />
    </View>
  );
}

function createBarMotion(heights: readonly number[]) {
  // Goes in a straight line between neighbouring heights and gives the result taken from 1, to
  // suit the reversed scaleY pair. For the outer bars at share 0.125, halfway from 0.48 to 0.72,
  // the height is 0.6 and the result 0.4. The cap at 3 keeps share 1 inside the list, where it
  // lands on the fifth height; that equals the first, so the loop closes without a jump.
  function curve(share: number) {
    const quarter = Math.min(3, Math.floor(4 * share));
    const from = heights[quarter]!;
    return 1 - from - (heights[quarter + 1]! - from) * (4 * share - quarter);
  }
  return createEndlessMotion({ roundMs: LOOP_MS, curve, scaleY: [1, 0] });
}

const styles = StyleSheet.create({
  wave: {
    alignItems: "center",
    flexDirection: "row",
    gap: 3,
    height: 25,
    justifyContent: "center",
    width: 25,
  },
  bar: { borderRadius: 1.25, width: 2.5 },
  outer: { height: 10 },
  inner: { height: 17 },
  middle: { height: 23 },
});
