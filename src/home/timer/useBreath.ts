import { useEffect, useState } from "react";
import { Animated, Easing } from "react-native";
import { useNativeDriver } from "@/platform/view/animation";

/** Goes from 0 to 1 and back for as long as it breathes; each way takes `halfMs`. */
export function useBreath(breathes: boolean, halfMs: number): Animated.Value {
  const [breath] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!breathes) return;
    const half = (toValue: number) =>
      Animated.timing(breath, {
        toValue,
        duration: halfMs,
        easing: Easing.inOut(Easing.sin),
        useNativeDriver,
      });
    const loop = Animated.loop(Animated.sequence([half(1), half(0)]));
    loop.start();
    return () => {
      loop.stop();
      breath.setValue(0);
    };
  }, [breath, breathes, halfMs]);
  return breath;
}
