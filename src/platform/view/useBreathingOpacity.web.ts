import { type Animated, StyleSheet, type ViewStyle } from "react-native";

/** By the browser itself: the script would draw each frame, and take that time from whatever is being waited for. */
export function useBreathingOpacity(isBreathing: boolean): Animated.WithAnimatedObject<ViewStyle> | null {
  return isBreathing ? styles.breathing : null;
}

const styles = StyleSheet.create({
  breathing: {
    animationDirection: "alternate",
    animationDuration: "1600ms",
    animationIterationCount: "infinite",
    animationKeyframes: [{ from: { opacity: 1 }, to: { opacity: 0.65 } }],
    animationTimingFunction: "ease-in-out",
  } as ViewStyle,
});
