/*
 * Wraps its content in a view whose opacity runs from 0 to 1 after mounting, or jumps there when
 * reduced motion is set.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, type ViewStyle } from "react-native";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { motion } from "@/core/look/theme";
import { useNativeDriver } from "@/platform/view/animation";

/** Fades its content in once, when it first shows. */
export function ArrivalFade({ children, style }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) {
  // The lazy initial state creates the value once and keeps it over later renders.
  const [opacity] = useState(() => new Animated.Value(0));
  const reduceMotion = useReduceMotionSetting(false);
  useEffect(() => {
    // Until the setting is known nothing starts, and the content stays transparent.
    if (reduceMotion === null) return;
    const duration = reduceMotion ? 0 : motion.standard;
    Animated.timing(opacity, {
      toValue: 1,
      duration,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    }).start();
    // Setting the value stops a running fade and shows the content in full, so a change of the
    // setting midway does not fade it in again.
    return () => opacity.setValue(1);
  }, [opacity, reduceMotion]);
  return <Animated.View style={[style, { opacity }]}>{children}</Animated.View>;
}
