/*
 * Wraps its children in an animated view whose opacity follows `isLeaving`, and tells the parent
 * through `onGone` when they may be unmounted. The parent must keep it mounted until then, or the
 * fade out is cut short.
 */
import { type PropsWithChildren, useEffect, useEffectEvent } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from "react-native-reanimated";

interface Props extends PropsWithChildren {
  motion: boolean;
  inMs: number;
  outMs: number;
  delay?: number;
  isLeaving?: boolean;
  onGone?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Fades in when it is mounted and out while it is leaving; without motion, at once. */
export function Fade({ motion, inMs, outMs, delay = 0, isLeaving = false, onGone, style, ...rest }: Props) {
  const opacity = useSharedValue(motion ? 0 : 1);
  // Reads the latest `onGone`, so a new callback on a render doesn't restart the fade.
  const reportGone = useEffectEvent(() => onGone?.());
  useEffect(() => {
    if (!isLeaving) return opacity.set(motion ? withDelay(delay, withTiming(1, { duration: inMs })) : 1);
    opacity.set(motion ? withTiming(0, { duration: outMs }) : 0);
    if (!motion) return reportGone();
    // The report comes from a timer as long as the fade. If `isLeaving` turns false in time, the
    // cleanup cancels it and the view fades in again.
    const timer = setTimeout(reportGone, outMs);
    return () => clearTimeout(timer);
  }, [delay, inMs, isLeaving, motion, opacity, outMs]);
  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View {...rest} style={[style, fading]} />;
}
