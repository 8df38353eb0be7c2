import { useEffect } from "react";
import {
  cancelAnimation,
  type SharedValue,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";

const EVERY_MS = 2000;
const UP_MS = 260;
const DOWN_MS = 340;
const HEIGHT = 4;

/** How many points to lift what waits for a touch: a small hop, again and again. */
export function useNudge(isWaiting: boolean): SharedValue<number> {
  const nudge = useSharedValue(0);
  useEffect(() => {
    if (!isWaiting) return void nudge.set(0);
    const hop = withSequence(withTiming(HEIGHT, { duration: UP_MS }), withTiming(0, { duration: DOWN_MS }));
    nudge.set(withRepeat(withDelay(EVERY_MS - UP_MS - DOWN_MS, hop), -1));
    return () => cancelAnimation(nudge);
  }, [nudge, isWaiting]);
  return nudge;
}
