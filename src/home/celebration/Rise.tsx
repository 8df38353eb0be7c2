import { type PropsWithChildren, useEffect } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from "react-native-reanimated";
import { motion } from "@/core/look/theme";

interface Props {
  /** Its turn among the parts that come in one after another, from 0. */
  turn: number;
  reduceMotion: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Lets a part of the celebration rise into its place when it is first shown. */
export function Rise({ turn, reduceMotion, style, children }: PropsWithChildren<Props>) {
  const share = useSharedValue(reduceMotion ? 1 : 0);
  useEffect(() => {
    const rising = { duration: motion.standard, easing: Easing.out(Easing.cubic) };
    share.set(reduceMotion ? 1 : withDelay(turn * 110, withTiming(1, rising)));
    return () => cancelAnimation(share);
  }, [turn, reduceMotion, share]);
  const risen = useAnimatedStyle(() => ({
    opacity: share.get(),
    transform: [{ translateY: 10 * (1 - share.get()) }],
  }));
  return <Animated.View style={[style, risen]}>{children}</Animated.View>;
}
