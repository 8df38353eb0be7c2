/*
 * Draws a round shaded head in SVG with two plain views as eyes, and lets `moveHead` animate them.
 * The pose is a set of animated values that lives as long as the component; the effect hands it to
 * `moveHead` whenever state, size or stillness changes. The values then reach the screen through
 * the transforms of the head and the eyes, without a new render for each frame.
 */
import { useEffect, useId, useState } from "react";
import { Animated, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Circle, Defs, RadialGradient, Stop } from "react-native-svg";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { radius } from "@/core/look/theme";
import { createHeadPose, moveHead, type WylaHeadState as State } from "./headMotion";

export type WylaHeadState = State;

/** His small head: two eyes that show what he is doing. Its owner tells a screen reader. */
export function WylaHead({ size, state }: { size: number; state: WylaHeadState }) {
  const { dark } = useTheme();
  // Gives each head its own gradient id, so that several heads on one screen do not refer to the
  // same definition.
  const shading = useId();
  const powerSaving = usePowerSaving();
  const isStill = useReduceMotion(true) || powerSaving;
  // The function itself is passed, not its result, so the animated values are made once and a new
  // render keeps the current pose.
  const [pose] = useState(createHeadPose);
  // `moveHead` returns its own stop function, which serves as the effect's cleanup: timers and
  // animations of the old state end before those of the new one start.
  useEffect(() => moveHead(pose, state, size, isStill), [pose, state, size, isStill]);

  // The tilt is in degrees. The range of 0 to 1 only sets the rate, because `interpolate` extends
  // beyond it by default: -8 becomes -8deg.
  const rotate = pose.tilt.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "1deg"] });
  const eyes = {
    gap: 0.17 * size,
    paddingTop: 0.04 * size,
    transform: [{ translateX: pose.lookX }, { translateY: pose.lookY }, { scale: pose.widen }],
  };
  // The minimums keep the eyes visible on a small head: at size 24 the height would round to 7 and
  // the width to 5, and they become 8 and 6.
  const eye = {
    height: Math.max(8, Math.round(0.3 * size)),
    transform: [{ scaleY: pose.open }],
    width: Math.max(6, Math.round(0.22 * size)),
  };
  return (
    <Animated.View
      aria-hidden
      style={{ height: size, transform: [{ translateY: pose.bob }, { rotate }], width: size }}
    >
      <Svg height={size} viewBox="0 0 100 100" width={size}>
        <Defs>
          <RadialGradient cx={38} cy={30} gradientUnits="userSpaceOnUse" id={shading} r={72}>
            <Stop offset={0} stopColor="#28503F" />
            <Stop offset={0.55} stopColor="#163126" />
            <Stop offset={1} stopColor="#0C1C16" />
          </RadialGradient>
        </Defs>
        <Circle
          cx={50}
          cy={50}
          fill={`url(#${shading})`}
          r={49}
          stroke={dark ? "rgba(180,230,205,0.28)" : "rgba(11,26,21,0.10)"}
          strokeWidth={2}
        />
      </Svg>
      <Animated.View style={[styles.eyes, eyes]}>
        <Animated.View style={[styles.eye, eye]} />
        <Animated.View style={[styles.eye, eye]} />
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  eyes: {
    alignItems: "center",
    flexDirection: "row",
    inset: 0,
    justifyContent: "center",
    position: "absolute",
  },
  eye: { backgroundColor: "#FFFFFF", borderRadius: radius.pill },
});
