import { useEffect, useEffectEvent } from "react";
import { type EasingFunction, useSharedValue, withDelay, withTiming } from "react-native-reanimated";

/** Runs from 0 to 1 once, from the mount. A view that goes earlier never hears of the end. */
export function useFlight(duration: number, easing: EasingFunction, onDone: () => void, delay = 0) {
  const progress = useSharedValue(0);
  const report = useEffectEvent(onDone);
  useEffect(() => {
    progress.set(withDelay(delay, withTiming(1, { duration, easing })));
    const timer = setTimeout(report, delay + duration);
    return () => clearTimeout(timer);
  }, [delay, duration, easing, progress]);
  return progress;
}
