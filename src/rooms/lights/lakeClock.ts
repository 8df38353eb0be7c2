import { useEffect } from "react";
import {
  cancelAnimation,
  Easing,
  type SharedValue,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";

/** Every period on the lake divides this, so that the clock starts over without a jump. */
const LOOP_SECONDS = 120;

/** Seconds. */
export type LakeClock = SharedValue<number>;

/** The one clock that everything on the lake breathes by; it stands still without motion. */
export function useLakeClock(motion: boolean): LakeClock {
  const clock = useSharedValue(0);
  useEffect(() => {
    if (!motion) return;
    const end = clock.get() + LOOP_SECONDS;
    clock.set(withRepeat(withTiming(end, { duration: LOOP_SECONDS * 1000, easing: Easing.linear }), -1));
    return () => cancelAnimation(clock);
  }, [clock, motion]);
  return clock;
}

/** Swings between two values once in a period; `phase` shifts it by a share of that. */
export function lakeWave(seconds: number, period: number, phase: number, min: number, max: number): number {
  "worklet";
  return min + (max - min) * (0.5 - 0.5 * Math.cos(2 * Math.PI * (seconds / period + phase)));
}
