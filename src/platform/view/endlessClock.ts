import { useEffect } from "react";
import {
  cancelAnimation,
  type DerivedValue,
  Easing,
  useDerivedValue,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";

/** Seconds. */
export type EndlessClock = DerivedValue<number>;

/** Every period that is read off the clock divides this, so that it starts over without a jump. */
const LOOP_SECONDS = 120;

/** For what moves without end, but too slowly to be drawn in every frame. */
export function useEndlessClock(runs: boolean, beatsPerSecond: number): EndlessClock {
  const clock = useSharedValue(0);
  useEffect(() => {
    if (!runs) return;
    const end = clock.get() + LOOP_SECONDS;
    clock.set(withRepeat(withTiming(end, { duration: LOOP_SECONDS * 1000, easing: Easing.linear }), -1));
    return () => cancelAnimation(clock);
  }, [clock, runs]);
  return useDerivedValue(() => Math.floor(clock.get() * beatsPerSecond) / beatsPerSecond);
}
