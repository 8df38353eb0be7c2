import { useEffect } from "react";
import type { ViewProps } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from "react-native-reanimated";
import { alwaysEaseOut, easeOut } from "./easeOut";

interface Props extends ViewProps {
  duration: number;
  delay?: number;
  /** It starts this far below its place; above it when negative. */
  rise?: number;
  /** It fades in under reduced motion too. */
  always?: boolean;
}

/** Fades in once, when it is mounted; at once under reduced motion. */
export function Entrance({ duration, delay = 0, rise = 0, always = false, style, ...rest }: Props) {
  const arrived = useSharedValue(0);
  useEffect(() => {
    arrived.set(withDelay(delay, withTiming(1, always ? alwaysEaseOut(duration) : easeOut(duration))));
  }, [arrived, delay, duration, always]);
  const motion = useAnimatedStyle(() => ({
    opacity: arrived.get(),
    transform: [{ translateY: (1 - arrived.get()) * rise }],
  }));
  return <Animated.View {...rest} style={[style, motion]} />;
}
