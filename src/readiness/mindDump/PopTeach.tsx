/*
 * Lays a pulsing ring and a short label over a bubble to show that it can be popped. The whole
 * layer ignores touches, so a press on it still reaches the bubble. In the calm variant the ring
 * stands still at a fixed opacity.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { bubbleColors } from "./bubbleColors";

/** Shows on one bubble that it wants to be touched. */
export function PopTeach({ size, calm }: { size: number; calm: boolean }) {
  const { dark } = useTheme();
  const { title, surface } = exerciseColors(dark);
  const pulse = useSharedValue(0);
  useEffect(() => {
    if (calm) return;
    // Starts from 0 even if an earlier pulse was stopped halfway.
    pulse.set(0);
    // Repeats without end and without reversing. The jump from 1 back to 0 is not a visible
    // shrink, because the ring's opacity has reached 0 by then.
    pulse.set(withRepeat(withTiming(1, { duration: 1400, easing: Easing.out(Easing.quad) }), -1));
    // An endless animation has to be cancelled on unmount, or when calm is switched on.
    return () => cancelAnimation(pulse);
  }, [calm, pulse]);
  const ring = useAnimatedStyle(() => ({
    opacity: calm ? 0.7 : 0.8 * (1 - pulse.get()),
    transform: [{ scale: calm ? 1 : 1 + 0.28 * pulse.get() }],
  }));
  // The label may be wider than a small bubble and is then centred on it: a size of 80 gives a
  // width of 132 and a left offset of (80 - 132) / 2 = -26.
  const width = Math.max(size, 132);
  return (
    <View style={styles.layer}>
      <Animated.View style={[styles.layer, styles.ring, { borderColor: bubbleColors(dark).drop }, ring]} />
      <View style={[styles.labelBox, { left: (size - width) / 2, top: size + 6, width }]}>
        <View style={[styles.pill, { backgroundColor: surface }]}>
          <AppText numberOfLines={1} style={{ color: title }} variant="labelMedium">
            {appStrings.mentalExercises.mindDump.popTeach}
          </AppText>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { inset: 0, pointerEvents: "none", position: "absolute" },
  ring: { borderRadius: radius.pill, borderWidth: 2 },
  labelBox: { alignItems: "center", position: "absolute" },
  pill: { borderRadius: radius.pill, paddingHorizontal: space.sm, paddingVertical: space.xxs },
});
