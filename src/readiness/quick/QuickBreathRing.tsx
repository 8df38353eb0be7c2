/*
 * Draws a ring of two outlines, a wide faint halo and a thin clear line, whose size and opacity
 * follow the mood's plan. Each new `elapsedMs` sets targets that linear timing reaches in exactly
 * one tick, so the steps join into one even movement. Both outlines read the same shared values
 * and cannot drift apart.
 */
import { StyleSheet, View } from "react-native";
import Animated, {
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  withTiming,
} from "react-native-reanimated";
import { useWindowSize } from "@/platform/view/window";
import { nightRoomColors } from "@/readiness/look/exerciseColors";
import { QUICK_TICK_MS } from "./quickMinute";
import { type QuickMood, quickRingLevel, quickRingOpacity } from "./quickMoodPlans";

const HALO_SPREAD = 4;
const HALO_OPACITY = 0.22;

/** From one tick of the room to the next. It tells time, so reduced motion does not stop it. */
export const TICK_TIMING = {
  duration: QUICK_TICK_MS,
  easing: Easing.linear,
  reduceMotion: ReduceMotion.Never,
};

/** Stands on the picture's light, and is sampled one tick ahead so that it arrives on time. */
export function QuickBreathRing({ mood, elapsedMs }: { mood: QuickMood; elapsedMs: number }) {
  const { width, height } = useWindowSize();
  // The scale at which a 720 by 1280 picture covers the window: 360 by 800 gives the larger of 0.5
  // and 0.625, so 0.625. All measures in picture units are multiplied by it.
  const scale = Math.max(width / 720, height / 1280);
  // A level of 0.5 gives 70 + 65 = 135 units, about 84 points at a scale of 0.625. The floor of 5
  // takes hold at levels below -0.5 and keeps the radius positive.
  const targetRadius = Math.max(5, 70 + 130 * quickRingLevel(mood, elapsedMs + QUICK_TICK_MS)) * scale;
  const targetOpacity = quickRingOpacity(mood, elapsedMs + QUICK_TICK_MS);
  const radius = useDerivedValue(() => withTiming(targetRadius, TICK_TIMING));
  const opacity = useDerivedValue(() => withTiming(targetOpacity, TICK_TIMING));
  return (
    <View aria-hidden style={[styles.layer, { bottom: 80 * scale }]}>
      <Outline opacity={opacity} radius={radius} share={HALO_OPACITY} spread={HALO_SPREAD} width={8} />
      <Outline opacity={opacity} radius={radius} share={1} spread={0} width={2} />
    </View>
  );
}

interface OutlineProps {
  radius: SharedValue<number>;
  opacity: SharedValue<number>;
  share: number;
  spread: number;
  width: number;
}

/**
 * The border lies inside the box. With a spread of 4 and a width of 8, the halo reaches from 4
 * outside the radius to 4 inside it, whatever the scale.
 */
function Outline({ radius, opacity, share, spread, width }: OutlineProps) {
  const drawn = useAnimatedStyle(() => {
    const own = radius.get() + spread;
    return { borderRadius: own, height: 2 * own, width: 2 * own, opacity: opacity.get() * share };
  });
  return <Animated.View style={[styles.outline, { borderWidth: width }, drawn]} />;
}

/**
 * The children are absolute and centred, so both outlines share one centre. Lifting the layer's
 * bottom by 80 units raises that centre by 40.
 */
const styles = StyleSheet.create({
  layer: {
    alignItems: "center",
    justifyContent: "center",
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
    top: 0,
  },
  outline: { borderColor: nightRoomColors.mist, position: "absolute" },
});
