import { useEffect } from "react";
import type { ViewProps } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from "react-native-reanimated";
import { easeOut } from "./easeOut";

interface Props extends ViewProps {
  duration: number;
  delay?: number;
  /** It starts this far below its place; above it when negative. */
  rise?: number;
}

/** Fades in once, when it is mounted; at once under reduced motion. */
export function Entrance({ duration, delay = 0, rise = 0, style, ...rest }: Props) {
  const arrived = useSharedValue(0);
  useEffect(() => {
    arrived.set(withDelay(delay, withTiming(1, easeOut(duration))));
  }, [arrived, delay, duration]);
  const motion = useAnimatedStyle(() => ({
    opacity: arrived.get(),
    transform: [{ translateY: (1 - arrived.get()) * rise }],
  }));
  return <Animated.View {...rest} style={[style, motion]} />;
}
