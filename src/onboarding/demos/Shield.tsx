/*
 * Draws the dome, its light on the floor and the effects that follow the lock. Two sources of
 * motion are kept apart: the shared `progress` uncovers the dome and brightens floor and highlight
 * during the slide, while `locked` mounts the ripple and the sparkles, which then run on shared
 * values of their own. The SVG shapes take their points from one ellipse formula, so the outline,
 * the highlight and the sparkles stay in line with each other.
 */
import { useEffect, useId } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  cancelAnimation,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import Svg, { Defs, Ellipse, LinearGradient, Path, RadialGradient, Stop } from "react-native-svg";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { ramp, unskipped } from "@/onboarding/scenes/sceneMotion";
import { ownLayer } from "@/platform/view/viewStyles";

/** Heights count from the top of the stage. */
const BASE = 136;
/**
 * The crown lies at 136 - 122 = 14. The window reaches from -18 to 146, which leaves 32 free above
 * the crown and 10 below the base for the strokes.
 */
const DOME_HEIGHT = 122;
/** The dome is seen through a window that rises with the progress. */
const WINDOW = { top: -18, height: 164, margin: 10 };
/**
 * Centred on the base, the light covers 121 to 151.
 */
const FLOOR_HEIGHT = 30;
const RIPPLE_HEIGHT = 24;
/**
 * The angles double as React keys and must differ. The position in the list sets the delay: 0, 300
 * and 600 ms.
 */
const SPARKLES = [
  { degrees: 132, size: 4 },
  { degrees: 90, size: 7 },
  { degrees: 50, size: 4 },
];

interface Props {
  width: number;
  shieldWidth: number;
  progress: SharedValue<number>;
  locked: boolean;
  reduced: boolean;
}

/** A golden dome that rises from the floor. Everything is drawn once; only its wrappers move. */
export function Shield({ width, shieldWidth, progress, locked, reduced }: Props) {
  // Starts a whole window height too low and ends at 0. Its clipping edge, not the drawing, is
  // what uncovers the dome.
  const window = useAnimatedStyle(() => ({
    transform: [{ translateY: WINDOW.height * ramp(progress.get(), 1, 0) }],
  }));
  // The exact opposite of the window's shift, so the dome stands still on the stage. With the
  // window 82 too low, the dome is moved up by 82 inside it and shows only from 64 downwards.
  // Changing one formula without the other would make the dome slide.
  const heldStill = useAnimatedStyle(() => ({
    transform: [{ translateY: -WINDOW.height * ramp(progress.get(), 1, 0) }],
  }));
  const highlight = useAnimatedStyle(() => ({ opacity: ramp(progress.get(), 0.7, 1) }));
  const floor = useAnimatedStyle(() => ({ opacity: ramp(progress.get(), 0, 1) }));
  const centred = (size: number) => ({ left: (width - size) / 2, width: size });
  // The margin of 10 on each side keeps the clipping window clear of the dome's wide stroke.
  const frame = shieldWidth + 2 * WINDOW.margin;
  const radius = shieldWidth / 2;
  return (
    <View aria-hidden style={styles.shield}>
      <Animated.View style={[styles.floor, centred(shieldWidth), floor]}>
        <FloorLight width={shieldWidth} />
      </Animated.View>
      <Animated.View style={[styles.window, centred(frame), window]}>
        <Animated.View style={[ownLayer, heldStill]}>
          <Dome radius={radius} width={frame} />
        </Animated.View>
      </Animated.View>
      <Animated.View style={[styles.window, centred(frame), highlight]}>
        <Svg height={WINDOW.height} width={frame}>
          <Path
            d={arc(frame / 2, radius - 22, 102, 168, 140)}
            fill="none"
            stroke="#FFFFFF"
            strokeLinecap="round"
            strokeOpacity={0.35}
            strokeWidth={1.5}
          />
        </Svg>
      </Animated.View>
      {locked && !reduced ? <Ripple {...centred(0.7 * shieldWidth)} /> : null}
      {locked
        ? SPARKLES.map(({ degrees, size }, index) => {
            // The same radii as the dome's outline, so each sparkle sits on its line.
            const { x, y } = onEllipse(radius - 4, DOME_HEIGHT, degrees);
            // `x` is counted from the centre and needs half the width added; `y` already counts
            // from the top of the stage.
            return (
              <Sparkle index={index} key={degrees} reduced={reduced} size={size} x={width / 2 + x} y={y} />
            );
          })
        : null}
    </View>
  );
}

/** Across from the dome's centre; angles run from the right, over the top. */
function onEllipse(rx: number, ry: number, degrees: number) {
  const angle = (degrees * Math.PI) / 180;
  // The sine is subtracted because y grows downwards: 90 degrees gives x = 0 and, with `ry` at
  // 122, y = 14.
  return { x: rx * Math.cos(angle), y: BASE - ry * Math.sin(angle) };
}

/** Clockwise, in the window's own measures. */
function arc(centre: number, rx: number, ry: number, from = 180, to = 0): string {
  // Moves both ends from the stage into the window. For a frame of 364 and radii of 168 and 122
  // the arc starts at 14.00 154.00 and ends at 350.00 154.00.
  const [start, end] = [from, to].map((degrees) => {
    const { x, y } = onEllipse(rx, ry, degrees);
    return `${(centre + x).toFixed(2)} ${(y - WINDOW.top).toFixed(2)}`;
  });
  // The flags ask for the smaller arc, drawn clockwise, so `from` must be the larger angle and at
  // most 180 degrees above `to`.
  return `M${start} A${rx} ${ry} 0 0 1 ${end}`;
}

/**
 * Painted from back to front: the body, a broad halo, the thin rim and a faint inner line. Only
 * the body's path is closed with Z; the strokes use the open outline, so no line runs along the
 * floor.
 */
function Dome({ radius, width }: { radius: number; width: number }) {
  // Gradients are found by id, so each dome needs its own; characters other than letters, digits
  // and underscores are dropped to keep the `url(#…)` references readable.
  const id = useId().replace(/\W/g, "");
  const outline = arc(width / 2, radius - 4, DOME_HEIGHT);
  const line = { fill: "none", strokeLinecap: "round" } as const;
  return (
    <Svg height={WINDOW.height} width={width}>
      <Defs>
        <LinearGradient id={`${id}body`} x1={0} x2={0} y1={0} y2={1}>
          <Stop offset={0} stopColor={colors.handleCore} stopOpacity={0.22} />
          <Stop offset={0.55} stopColor={colors.handleCore} stopOpacity={0.07} />
          <Stop offset={1} stopColor={colors.gold} stopOpacity={0.2} />
        </LinearGradient>
        <LinearGradient id={`${id}halo`} x1={0} x2={0} y1={0} y2={1}>
          <Stop offset={0} stopColor={colors.gold} stopOpacity={0.26} />
          <Stop offset={0.7} stopColor={colors.gold} stopOpacity={0.12} />
          <Stop offset={1} stopColor={colors.gold} stopOpacity={0} />
        </LinearGradient>
        <LinearGradient id={`${id}rim`} x1={0} x2={0} y1={0} y2={1}>
          <Stop offset={0} stopColor="#FFE9A8" />
          <Stop offset={0.6} stopColor={colors.gold} stopOpacity={0.6} />
          <Stop offset={1} stopColor={colors.gold} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Path d={`${outline} Z`} fill={`url(#${id}body)`} />
      <Path {...line} d={outline} stroke={`url(#${id}halo)`} strokeWidth={8} />
      <Path {...line} d={outline} stroke={`url(#${id}rim)`} strokeWidth={1.6} />
      <Path {...line} d={arc(width / 2, radius - 10, 116)} stroke={`url(#${id}halo)`} strokeWidth={0.8} />
    </Svg>
  );
}

function FloorLight({ width }: { width: number }) {
  const id = useId().replace(/\W/g, "");
  return (
    <Svg height={FLOOR_HEIGHT} width={width}>
      <Defs>
        <RadialGradient id={id}>
          <Stop offset={0} stopColor={colors.gold} stopOpacity={0.5} />
          <Stop offset={0.6} stopColor={colors.gold} stopOpacity={0.12} />
          <Stop offset={1} stopColor={colors.gold} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Ellipse
        cx={width / 2}
        cy={FLOOR_HEIGHT / 2}
        fill={`url(#${id})`}
        rx={width / 2}
        ry={FLOOR_HEIGHT / 2}
      />
    </Svg>
  );
}

function Ripple({ left, width }: { left: number; width: number }) {
  const ripple = useSharedValue(0);
  // Runs on mounting, and the parent mounts it with the lock, so one lock gives one ripple.
  useEffect(() => ripple.set(withTiming(1, alwaysEaseOut(800))), [ripple]);
  // Hidden at exactly 0, so no ring shows before the animation has begun. Halfway it has an
  // opacity of 0.425 and a scale of 1.025; at 1 it is invisible again.
  const look = useAnimatedStyle(() => ({
    opacity: ripple.get() > 0 ? 0.85 * (1 - ripple.get()) : 0,
    transform: [{ scale: 0.8 + 0.45 * ripple.get() }],
  }));
  return (
    <Animated.View style={[styles.ripple, { left, width }, look]}>
      <Svg height={RIPPLE_HEIGHT} width={width}>
        <Ellipse
          cx={width / 2}
          cy={RIPPLE_HEIGHT / 2}
          fill="none"
          rx={width / 2 - 1}
          ry={RIPPLE_HEIGHT / 2 - 1}
          stroke={colors.gold}
          strokeWidth={1.5}
        />
      </Svg>
    </Animated.View>
  );
}

interface SparkleProps {
  x: number;
  y: number;
  size: number;
  index: number;
  reduced: boolean;
}

/** Four points, in a square from -1 to 1. */
const STAR = "M0 -1 L0.18 -0.18 L1 0 L0.18 0.18 L0 1 L-0.18 0.18 L-1 0 L-0.18 -0.18 Z";

function Sparkle({ x, y, size, index, reduced }: SparkleProps) {
  const light = useSharedValue(0);
  // `Never` stops Reanimated from skipping these animations under the system's reduced motion;
  // `reduced` decides here instead, and then the star lights up once and stays at 0.9. Otherwise
  // it blinks without end. A blink begins and ends at 0.9, the level it is kindled to, so rounds
  // join without a jump. The cleanup is needed because the repeat never finishes by itself.
  useEffect(() => {
    const { Never } = ReduceMotion;
    const kindle = withTiming(0.9, alwaysEaseOut(900));
    const blink = withSequence(Never, withTiming(0.25, unskipped(1200)), withTiming(0.9, unskipped(1200)));
    const life = reduced
      ? kindle
      : withSequence(Never, kindle, withRepeat(blink, -1, false, undefined, Never));
    light.set(withDelay(index * 300, life, Never));
    return () => cancelAnimation(light);
  }, [light, index, reduced]);
  const look = useAnimatedStyle(() => ({ opacity: light.get() }));
  // `size` is half the star's extent: 7 gives a box of 14, shifted by 7 so that its middle falls
  // on the point.
  return (
    <Animated.View style={[styles.sparkle, { left: x - size, top: y - size }, look]}>
      <Svg height={2 * size} viewBox="-1 -1 2 2" width={2 * size}>
        <Path d={STAR} fill={colors.sparkle} />
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  shield: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  window: { height: WINDOW.height, overflow: "hidden", position: "absolute", top: WINDOW.top },
  floor: { position: "absolute", top: BASE - FLOOR_HEIGHT / 2 },
  ripple: { position: "absolute", top: BASE - RIPPLE_HEIGHT / 2 },
  sparkle: { position: "absolute" },
});
