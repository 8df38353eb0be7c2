/*
 * Fades its children in and out while they stay mounted, so their state and their room in the
 * layout are kept. `shown` starts the fade, and `usePresence` tells when a fade out has had its
 * time, after which the stronger hiding style is added.
 */
import { type PropsWithChildren, useEffect } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { usePresence } from "@/core/kit/usePresence";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { alwaysEaseOut } from "./easeOut";

const IN_MS = 320;
const OUT_MS = 160;

interface Props {
  shown: boolean;
  /** It comes from this far below. */
  rise?: number;
  style?: StyleProp<ViewStyle>;
}

/** Comes and goes while it keeps its room, so that nothing else moves. Hidden, it is out of every reach. */
export function InPlace({ shown, rise = 8, style, children }: PropsWithChildren<Props>) {
  const distance = useReduceMotion() ? 0 : rise;
  // It is given the same `OUT_MS` as the fade below; a shorter time would cut the fade off.
  const isPresent = usePresence(shown, OUT_MS);
  const visibility = useSharedValue(shown ? 1 : 0);
  useEffect(() => {
    visibility.set(withTiming(shown ? 1 : 0, alwaysEaseOut(shown ? IN_MS : OUT_MS)));
  }, [visibility, shown]);
  const motion = useAnimatedStyle(() => ({
    opacity: visibility.get(),
    transform: [{ translateY: (1 - visibility.get()) * distance }],
  }));
  // Leaving has two steps: touches and assistive technology are shut out as soon as `shown` is
  // false, and `hiddenInPlace` follows only when the fade is over.
  return (
    <Animated.View
      aria-hidden={!shown}
      style={[style, !shown && styles.untouched, !isPresent && hiddenInPlace, motion]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ untouched: { pointerEvents: "none" } });
