import { useEffect } from "react";
import { useSharedValue } from "react-native-reanimated";
import type { EndlessClock } from "./endlessClock";

/** By a timer: an animation would make the browser go over the whole page between two beats too. */
export function useEndlessClock(runs: boolean, beatsPerSecond: number): EndlessClock {
  const clock = useSharedValue(0);
  useEffect(() => {
    if (!runs) return;
    const timer = setInterval(() => clock.set(clock.get() + 1 / beatsPerSecond), 1000 / beatsPerSecond);
    return () => clearInterval(timer);
  }, [beatsPerSecond, clock, runs]);
  return clock;
}
