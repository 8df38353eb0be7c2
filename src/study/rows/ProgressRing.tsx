/*
 * Draws a circular progress ring in SVG with any children in its middle. The value becomes a share
 * of the circumference, and the dash pattern of a circle shows that share as an arc. A still ring
 * sets the dash length directly, while an animated one keeps a full-length dash and shifts it. A
 * complete ring is drawn full, with a dot at its top.
 */
import { type ReactNode, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { Easing, useAnimatedProps, useSharedValue, withTiming } from "react-native-reanimated";
import Svg, { Circle, type CircleProps, G } from "react-native-svg";
import { clamp } from "@/core/clamp";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { progressRingColors } from "@/core/look/colorSets";
import { motion, progressRing } from "@/core/look/theme";

const HALO = 3;

interface Props {
  size: number;
  stroke: number;
  value?: number | null;
  track?: boolean;
  /**
   * Overrides `value`: the ring is full whatever the number says.
   */
  complete?: boolean;
  animated?: boolean;
  children?: ReactNode;
  testID?: string;
}

/** Any progress at all shows as a short arc. */
export function ringShare(value: number | null | undefined): number {
  // Null, zero, negative and non-finite values give 0, which draws no arc. Anything else is held
  // between `minArc` and 1, so 1.4 fills the ring once.
  return value && Number.isFinite(value) && value > 0 ? clamp(value, progressRing.minArc, 1) : 0;
}

export function ProgressRing({
  size,
  stroke,
  value,
  track = true,
  complete = false,
  animated = false,
  children,
  testID,
}: Props) {
  const colors = progressRingColors[useTheme().dark ? "dark" : "light"];
  const share = complete ? 1 : ringShare(value);
  const dot = complete ? progressRing.completionDot : 0;
  // Half of the wider of stroke and dot, so that both stay inside `size`. With size 48, stroke 4
  // and no dot the inset is 2, the radius 22 and the circumference about 138.
  const inset = Math.max(stroke, dot) / 2;
  const centre = size / 2;
  const length = 2 * Math.PI * (centre - inset);
  const circle = { cx: centre, cy: centre, r: centre - inset, fill: "none", strokeWidth: stroke };
  const arc = { ...circle, stroke: colors.fill, strokeLinecap: "round" } as const;
  // The drawing reaches beyond the ring, or the dot's halo would be cut off at the top.
  const canvas = size + 2 * HALO;
  // An SVG circle starts at three o'clock, so the group is turned by -90 degrees to start the arc
  // at the top. The dot is outside that group and is placed at the top by its own coordinates. The
  // whole ring is hidden from screen readers, children included.
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      testID={testID}
      style={[styles.ring, { height: size, width: size }]}
    >
      <Svg
        width={canvas}
        height={canvas}
        viewBox={`${-HALO} ${-HALO} ${canvas} ${canvas}`}
        style={styles.canvas}
      >
        <G transform={`rotate(-90 ${centre} ${centre})`}>
          {track ? <Circle {...circle} stroke={colors.track} /> : null}
          {share === 0 ? null : animated ? (
            <MovingArc {...arc} length={length} share={share} />
          ) : (
            <Circle {...arc} testID="progress-ring-fill" strokeDasharray={[share * length, length]} />
          )}
        </G>
        {complete ? (
          <>
            <Circle cx={centre} cy={inset} r={dot / 2 + HALO} fill={colors.dotHalo} />
            <Circle testID="progress-ring-dot" cx={centre} cy={inset} r={dot / 2} fill={colors.dot} />
          </>
        ) : null}
      </Svg>
      <View style={styles.middle}>{children}</View>
    </View>
  );
}

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

function MovingArc({ length, share, ...arc }: CircleProps & { length: number; share: number }) {
  const isStill = useReduceMotion();
  // Starts at the current share, so the arc does not grow from nothing on mount. Later changes run
  // from the shown share to the new one, but a share of 0 removes this component, and the next arc
  // appears at once.
  const shown = useSharedValue(share);
  useEffect(() => {
    const timing = { duration: motion.gentle, easing: Easing.out(Easing.cubic) };
    shown.set(isStill ? share : withTiming(share, timing));
  }, [share, isStill, shown]);
  // The dash is as long as the circle, and the offset hides the rest: a share of 0.25 shifts it by
  // 0.75 of the length and leaves a quarter visible.
  const shift = useAnimatedProps(() => ({ strokeDashoffset: (1 - shown.get()) * length }));
  return <AnimatedCircle {...arc} strokeDasharray={[length, length]} animatedProps={shift} />;
}

/**
 * The ring takes no presses, so a touch on it reaches the row behind.
 */
const styles = StyleSheet.create({
  ring: { alignItems: "center", justifyContent: "center", pointerEvents: "none" },
  canvas: { left: -HALO, position: "absolute", top: -HALO },
  middle: { alignItems: "center", justifyContent: "center" },
});
