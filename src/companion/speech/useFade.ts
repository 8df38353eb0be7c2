import { useEffect, useEffectEvent, useState } from "react";
import { Animated, Easing } from "react-native";
import { useNativeDriver } from "@/platform/view/animation";

interface Fade {
  inMs: number;
  outMs?: number;
  /** Changes apply at once. */
  still: boolean;
  onSettled?(isShown: boolean): void;
}

/** A value that starts at 0, rises to 1 while `isShown`, and falls back. */
export function useFade(isShown: boolean, { inMs, outMs = 160, still, onSettled }: Fade): Animated.Value {
  const [value] = useState(() => new Animated.Value(0));
  const settle = useEffectEvent(() => onSettled?.(isShown));
  useEffect(() => {
    if (still) {
      value.setValue(Number(isShown));
      return settle();
    }
    const fade = Animated.timing(value, {
      toValue: Number(isShown),
      duration: isShown ? inMs : outMs,
      easing: isShown ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
      useNativeDriver,
    });
    fade.start(({ finished }) => finished && settle());
    return () => fade.stop();
  }, [inMs, isShown, outMs, still, value]);
  return value;
}

/** The style of something that fades in while it rises into its place. */
export function rising(fade: Animated.Value, distance: number) {
  const translateY = fade.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] });
  return { opacity: fade, transform: [{ translateY }] };
}
