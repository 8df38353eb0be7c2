/*
 * Fades its children through one animated opacity. Touches and screen readers are shut out as soon
 * as `shown` turns false, while the hiding style waits until the fade has had its time. The
 * children stay mounted throughout and so keep their state.
 */
import type { PropsWithChildren } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import Animated, { useAnimatedStyle, withTiming } from "react-native-reanimated";
import { usePresence } from "@/core/kit/usePresence";
import { motion } from "@/core/look/theme";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { SETTLE } from "./quickLook";

type Props = PropsWithChildren<{ shown: boolean; style?: StyleProp<ViewStyle>; durationMs?: number }>;

/** Comes quickly and goes slowly, unless a duration is given. */
export function ChromeFade({ shown, style, durationMs, children }: Props) {
  // A given 0 counts as a duration, because `??` falls through only on null or undefined.
  const duration = durationMs ?? (shown ? motion.standard : 2 * motion.gentle);
  const fade = useAnimatedStyle(() => ({ opacity: withTiming(shown ? 1 : 0, { duration, easing: SETTLE }) }));
  const isGone = !usePresence(shown, duration);
  return (
    <Animated.View
      aria-hidden={!shown}
      style={[{ pointerEvents: shown ? "auto" : "none" }, style, isGone && hiddenInPlace, fade]}
    >
      {children}
    </Animated.View>
  );
}
