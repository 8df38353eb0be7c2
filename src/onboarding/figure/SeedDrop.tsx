/*
 * Plays a seed's flight from one point of the figure to another, followed by a ring where it
 * lands. A change of `play` rewinds and starts two shared values together: `fall` moves the seed,
 * and `burst`, delayed until just before the landing, opens the ring. With reduced motion neither
 * starts, and both shapes stay invisible because their opacity is 0 at the start.
 */
import { useEffect } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, {
  Easing,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { wylaSpeechColors } from "@/core/look/colorSets";
import { easeOut } from "../look/easeOut";

const SEED = 16;
const POP_MS = 380;
const FALL_MS = 950;
/** From the start of a drop to the seed's landing. */
export const SEED_LANDS_MS = POP_MS + FALL_MS;
/**
 * Starts slowly and speeds up towards the end, as a falling thing does.
 */
const FALLING = Easing.bezier(0.55, 0, 0.85, 0.36);

interface Props {
  /** The figure's box. */
  width: number;
  height: number;
  /** In fractions of that box. */
  from: readonly [x: number, y: number];
  to: readonly [x: number, y: number];
  /** Idle at 0; every other change plays the drop. */
  play: number;
}

/** A golden seed pops out, falls into the soil, and a ring runs out from where it lands. */
export function SeedDrop({ width, height, from, to, play }: Props) {
  const { dark, colors } = useTheme();
  const reduceMotion = useReduceMotion(true);
  const fall = useSharedValue(0);
  const burst = useSharedValue(0);
  useEffect(() => {
    if (play === 0 || reduceMotion) return;
    // The last drop left both values at 1, so they must go back to 0 before a new one can play.
    fall.set(0);
    burst.set(0);
    fall.set(
      withSequence(
        withTiming(0.001, { duration: POP_MS }),
        withTiming(1, { duration: FALL_MS, easing: FALLING }),
      ),
    );
    burst.set(withDelay(SEED_LANDS_MS - 60, withTiming(1, easeOut(650))));
  }, [fall, burst, play, reduceMotion]);

  const [x0, y0, x1, y1] = [from[0] * width, from[1] * height, to[0] * width, to[1] * height];
  const flight = useAnimatedStyle(() => {
    const t = fall.get();
    // An arc on top of the straight path: 18 points up at `t` 0.3125, back to none at 0.625.
    // `Math.min` holds it there; otherwise the sine would turn negative and push the seed below
    // its path.
    const lift = -18 * Math.sin(Math.PI * Math.min(1, 1.6 * t));
    // The pop takes place between 0 and 0.001, where the seed hardly moves but grows from 0.3 to
    // 1.3. At exactly 0 and 1 it is hidden, so it vanishes as it lands.
    return {
      opacity: t > 0 && t < 1 ? 1 : 0,
      transform: [
        { translateX: x0 + (x1 - x0) * t },
        { translateY: y0 + (y1 - y0) * t + lift },
        { scale: interpolate(t, [0, 0.001, 0.2, 1], [0.3, 1.3, 1, 0.75]) },
      ],
    };
  });
  // The ring flashes up in the first twentieth, then fades while it grows from 16 to 96 points
  // across.
  const ripple = useAnimatedStyle(() => ({
    opacity: interpolate(burst.get(), [0, 0.05, 1], [0, 0.85, 0]),
    transform: [{ scale: 0.5 + 2.5 * burst.get() }],
  }));

  const gold = wylaSpeechColors(dark).voiceDot;
  return (
    <>
      <Animated.View
        style={[styles.seed, { backgroundColor: gold, boxShadow: `0 0 12px ${gold}` }, flight]}
      />
      <Animated.View
        style={[styles.ring, { borderColor: colors.primary, left: x1 - SEED, top: y1 - SEED }, ripple]}
      />
    </>
  );
}

/**
 * The radius suits both shapes: it is half of the ring's 32 points and more than half of the
 * seed's 16, so both are round.
 */
const part = { borderRadius: SEED, pointerEvents: "none", position: "absolute" } as const;

const styles = StyleSheet.create({
  seed: { ...part, height: SEED, left: -SEED / 2, top: -SEED / 2, width: SEED },
  ring: { ...part, borderWidth: 2, height: 2 * SEED, width: 2 * SEED },
});
