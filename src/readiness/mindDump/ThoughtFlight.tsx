/*
 * Draws a pill at the rectangle it starts from and moves it with one shared value, `travel`, which
 * runs from 0 to 1 after mounting. Position, scale and opacity are all derived from that value, so
 * they cannot get out of step. The end is not reported to the parent.
 */
import { useEffect } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { motion, radius, space, touchTarget } from "@/core/look/theme";
import type { WindowRect } from "@/platform/view/window";
import { exerciseColors } from "@/readiness/look/exerciseColors";

/**
 * Both rectangles need the origin of the pill's parent, because `from` is used directly as its
 * left and top.
 */
export interface Flight {
  text: string;
  from: WindowRect;
  to: WindowRect;
}

/** A copy of the saved thought flies from the field into the vault's capsule, once. */
export function ThoughtFlight({ text, from, to }: Flight) {
  const { title, surface } = exerciseColors(useTheme().dark);
  // Measured between centres, because scaling keeps the centre in place: from x 20, width 300 to x
  // 100, width 140 gives 170 - 170 = 0.
  const dx = to.x + to.width / 2 - from.x - from.width / 2;
  const dy = to.y - from.y;
  const travel = useSharedValue(0);
  // Runs once per mount; new rectangles alone do not restart it, so another flight needs a new
  // mount.
  useEffect(() => travel.set(withTiming(1, { duration: motion.gentle })), [travel]);
  const flying = useAnimatedStyle(() => ({
    opacity: 1 - travel.get(),
    transform: [
      { translateX: dx * travel.get() },
      { translateY: dy * travel.get() },
      { scale: 1 - 0.85 * travel.get() },
    ],
  }));
  return (
    <Animated.View
      aria-hidden
      style={[
        styles.pill,
        { backgroundColor: surface, left: from.x, top: from.y, width: from.width },
        flying,
      ]}
      testID="thought-flight"
    >
      <AppText numberOfLines={1} style={{ color: title }} variant="bodyLarge">
        {text}
      </AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  pill: {
    borderRadius: radius.pill,
    height: touchTarget,
    justifyContent: "center",
    paddingHorizontal: space.lg,
    pointerEvents: "none",
    position: "absolute",
  },
});
