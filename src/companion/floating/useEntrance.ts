/*
 * Drives a companion's fade value and lets one that arrives replace one that leaves without a
 * flicker. The instances share a module-wide set: a leaving one waits in it at its current value,
 * and an arriving one empties it and jumps to 1.
 */
import { useEffect, useState } from "react";
import { Animated, Easing } from "react-native";
import { glide } from "@/companion/portrait/motions";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";

const HAND_OVER_MS = 220;
const REDUCED_MS = 150;

/** How each companion that is waiting to leave vanishes. */
const leaving = new Set<() => void>();

/** From 0 to 1 and back. Of two that hand over, the one that comes takes the other's place without a fade. */
export function useEntrance(isVisible: boolean, handsOver: boolean, exitMs?: number): Animated.Value {
  const [value] = useState(() => new Animated.Value(0));
  const reduceMotion = useReduceMotionSetting(false);

  useEffect(() => {
    // Null means the setting is not known yet; the effect runs again once it is.
    if (reduceMotion === null) return;
    if (isVisible && handsOver && leaving.size > 0) {
      for (const vanish of [...leaving]) vanish();
      return value.setValue(1);
    }
    const isSlow = isVisible || exitMs !== undefined;
    const duration = reduceMotion ? REDUCED_MS : isVisible ? 260 : (exitMs ?? 180);
    const fade = glide(
      value,
      Number(isVisible),
      duration,
      isSlow ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
    );
    if (isVisible || !handsOver) {
      fade.start();
      return () => fade.stop();
    }

    const wait = setTimeout(() => {
      // From here on the fade is under way, and a newcomer fades in by itself.
      leaving.delete(vanish);
      fade.start();
    }, HAND_OVER_MS);
    function cancel() {
      clearTimeout(wait);
      leaving.delete(vanish);
      fade.stop();
    }
    function vanish() {
      cancel();
      value.setValue(0);
    }
    leaving.add(vanish);
    // Turning visible again during the wait cancels it first, so the companion never finds its own
    // entry in the set.
    return cancel;
  }, [exitMs, handsOver, isVisible, reduceMotion, value]);

  return value;
}
