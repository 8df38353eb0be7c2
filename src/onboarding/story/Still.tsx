import { Image } from "expo-image";
import { useEffectEvent, useLayoutEffect } from "react";
import { StyleSheet } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";

interface Props {
  source: number;
  shown: boolean;
  /** How long a change of `shown` takes; 0 is a cut. */
  fadeMs: number;
}

/** A picture over the whole screen. It is loaded also while unseen, so that it can come without a gap. */
export function Still({ source, shown, fadeMs }: Props) {
  const opacity = useSharedValue(shown ? 1 : 0);
  const change = useEffectEvent((to: number) =>
    opacity.set(fadeMs > 0 ? withTiming(to, alwaysEaseOut(fadeMs)) : to),
  );
  useLayoutEffect(() => change(shown ? 1 : 0), [shown]);
  const look = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return (
    <Animated.View style={[StyleSheet.absoluteFill, look]} testID="still">
      <Image alt="" contentFit="cover" source={source} style={StyleSheet.absoluteFill} transition={0} />
    </Animated.View>
  );
}
