/*
 * Draws a small dot that flies from one spot to another after its count changes, and renders
 * nothing the rest of the time.
 */
import { Animated, Easing, StyleSheet } from "react-native";
import { EYE_GLOW } from "./DrawnEye";
import { between, glide, useAfterChange, useMotion } from "./motions";

const FLIGHT_MS = 720;
const SIZE = 6;

type Spot = { left: number; top: number };

/** Flies once for each change of `count`. */
export function Spark({
  count,
  mayMove,
  from,
  to,
}: {
  count: number;
  mayMove: boolean;
  from: Spot;
  to: Spot;
}) {
  const isFlying = useAfterChange(count, FLIGHT_MS, mayMove);
  // The count serves as the key of the motion, so a new count during a flight begins another; null
  // means no motion.
  const way = useMotion(isFlying ? count : null, (value) =>
    glide(value, 1, FLIGHT_MS, Easing.in(Easing.quad)),
  );
  if (!isFlying) return null;
  // Half the size is taken off so that the dot's centre, not its corner, travels between the
  // spots. It fades in over the first tenth of the way and out from 0.85 on.
  const flight = {
    left: from.left - SIZE / 2,
    top: from.top - SIZE / 2,
    opacity: way.interpolate({ inputRange: [0, 0.1, 0.85, 1], outputRange: [0, 1, 1, 0] }),
    transform: [
      { translateX: between(way, 0, to.left - from.left) },
      { translateY: between(way, 0, to.top - from.top) },
    ],
  };
  return <Animated.View style={[styles.spark, flight]} testID="companion-spark" />;
}

const styles = StyleSheet.create({
  spark: {
    backgroundColor: EYE_GLOW,
    borderRadius: SIZE / 2,
    height: SIZE,
    position: "absolute",
    width: SIZE,
  },
});
