/*
 * Lights a soft disc over the pot and sends three emblems around it on a flat ellipse. One effect
 * drives three shared values: `glow` for the overall brightness, `swell` for the pulse of the disc
 * and `turn` for the orbit. Each change of `lit` runs it again, and at 0 the whole halo is
 * unmounted, so the next lighting fades in from nothing.
 */
import { useEffect } from "react";
import { StyleSheet } from "react-native";
import { Icon } from "react-native-paper";
import Animated, {
  cancelAnimation,
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { alwaysEaseOut, easeOut } from "../look/easeOut";

const ORBITERS = [0, 1, 2];
const EMBLEM = 15;
const LAP_MS = 9000;
const SWELL_MS = 550;

interface Props {
  /** The figure's box. */
  width: number;
  height: number;
  /** In fractions of that box. */
  soil: readonly [x: number, y: number];
  /**
   * As a fraction of the box's width; the disc and the orbit take their size from it.
   */
  rimWidth: number;
  /** Six hexadecimal digits. */
  color: string;
  /** Dark at 0; every other change lights it anew. */
  lit: number;
  emblem?: "shield" | "sparkle";
}

/** A glow over the pot, with three emblems that circle it. */
export function PotHalo(props: Props) {
  return props.lit === 0 ? null : <LitHalo {...props} />;
}

function LitHalo({ width, height, soil, rimWidth, color, lit, emblem = "shield" }: Props) {
  const reduceMotion = useReduceMotion();
  const glow = useSharedValue(0);
  const swell = useSharedValue(0);
  const turn = useSharedValue(0);
  useEffect(() => {
    glow.set(withTiming(0.85, alwaysEaseOut(reduceMotion ? 160 : 420)));
    swell.set(0);
    // With reduced motion the disc only fades in, and the emblems stand still where they are.
    if (reduceMotion) return;
    // Two swells up and down, 2200 ms in all. They make a second lighting visible, as `glow` is by
    // then already at its goal.
    swell.set(
      withRepeat(withSequence(withTiming(1, easeOut(SWELL_MS)), withTiming(0, { duration: SWELL_MS })), 2),
    );
    turn.set(0);
    // A full circle ends where it began, so the jump back to 0 at each repeat can't be seen. It
    // runs without end and therefore needs the cleanup.
    turn.set(withRepeat(withTiming(2 * Math.PI, { duration: LAP_MS, easing: Easing.linear }), -1));
    return () => cancelAnimation(turn);
  }, [glow, swell, turn, lit, reduceMotion]);
  // At rest the opacity is 0.85 * 0.75, about 0.64; at the top of a swell it passes 1, which shows
  // as fully opaque.
  const light = useAnimatedStyle(() => ({
    opacity: glow.get() * (0.75 + 0.45 * swell.get()),
    transform: [{ scale: 1 + 0.18 * swell.get() }],
  }));

  const size = rimWidth * width * 0.8;
  const [x, y] = [soil[0] * width, (soil[1] - 0.05) * height];
  // The two digits added to `color` are its alpha, which is why it must have exactly six digits of
  // its own.
  const disc = {
    backgroundColor: `${color}40`,
    borderRadius: size / 2,
    boxShadow: `0 0 ${Math.round(size * 0.7)}px ${Math.round(size * 0.35)}px ${color}99`,
    height: size,
    left: x - size / 2,
    top: y - size / 2,
    width: size,
  };
  return (
    <>
      <Animated.View style={[styles.part, disc, light]} testID="pot-halo" />
      {ORBITERS.map((index) => (
        <Orbiter key={index} {...{ index, turn, glow, color, emblem, x, y, size }} />
      ))}
    </>
  );
}

interface OrbiterProps extends Required<Pick<Props, "color" | "emblem">> {
  index: number;
  turn: SharedValue<number>;
  glow: SharedValue<number>;
  /** The halo's middle and diameter. */
  x: number;
  y: number;
  size: number;
}

/** Large and bright in front of the pot, small and dim behind it. */
function Orbiter({ index, turn, glow, color, emblem, x, y, size }: OrbiterProps) {
  // Spreads the emblems evenly: 0, 120 and 240 degrees.
  const start = (index * 2 * Math.PI) / ORBITERS.length;
  const orbit = useAnimatedStyle(() => {
    const angle = turn.get() + start;
    // 1 at the lowest point of the ellipse, which reads as nearest, and -1 at the highest. The
    // scale runs from 1.05 down to 0.55 with it. Depth is only suggested by size and opacity, as
    // the drawing order never changes.
    const near = Math.sin(angle);
    return {
      opacity: glow.get() * (0.55 + 0.45 * near) * (near > 0 ? 1 : 0.45),
      transform: [
        { translateX: 0.78 * size * Math.cos(angle) },
        { translateY: 0.26 * size * near },
        { scale: 0.8 + 0.25 * near },
      ],
    };
  });
  return (
    <Animated.View style={[styles.part, { left: x - EMBLEM / 2, top: y - EMBLEM / 2 }, orbit]}>
      <Icon color={color} size={EMBLEM} source={emblem === "shield" ? "shield" : "star-four-points"} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ part: { pointerEvents: "none", position: "absolute" } });
