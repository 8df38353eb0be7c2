import { useEffect, useState } from "react";
import { Animated, Easing, type ViewStyle } from "react-native";

/** The style of an animated view that grows a little fainter and comes back, again and again. */
export function useBreathingOpacity(isBreathing: boolean): Animated.WithAnimatedObject<ViewStyle> | null {
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    opacity.setValue(1);
    if (!isBreathing) return;
    const half = (toValue: number) =>
      Animated.timing(opacity, {
        toValue,
        duration: 1600,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: true,
        isInteraction: false,
      });
    const loop = Animated.loop(Animated.sequence([half(0.65), half(1)]));
    loop.start();
    return () => loop.stop();
  }, [isBreathing, opacity]);
  return { opacity };
}
