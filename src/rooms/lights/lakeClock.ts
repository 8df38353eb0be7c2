import { useEffect } from "react";
import {
  cancelAnimation,
  Easing,
  type DerivedValue,
  useDerivedValue,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";

/** Every period on the lake divides this, so that the clock starts over without a jump. */
const LOOP_SECONDS = 120;

/** Nothing at rest moves more than a fifth of a point between two beats, and the frames between them draw no light. */
const BEATS_PER_SECOND = 15;

/** Seconds. */
export type LakeClock = DerivedValue<number>;

/** The one clock that everything on the lake breathes by; it stands still without motion. */
export function useLakeClock(motion: boolean): LakeClock {
  const clock = useSharedValue(0);
  useEffect(() => {
    if (!motion) return;
    const end = clock.get() + LOOP_SECONDS;
    clock.set(withRepeat(withTiming(end, { duration: LOOP_SECONDS * 1000, easing: Easing.linear }), -1));
    return () => cancelAnimation(clock);
  }, [clock, motion]);
  return useDerivedValue(() => Math.floor(clock.get() * BEATS_PER_SECOND) / BEATS_PER_SECOND);
}

/** Swings between two values once in a period; `phase` shifts it by a share of that. */
export function lakeWave(seconds: number, period: number, phase: number, min: number, max: number): number {
  "worklet";
  return min + (max - min) * (0.5 - 0.5 * Math.cos(2 * Math.PI * (seconds / period + phase)));
}
