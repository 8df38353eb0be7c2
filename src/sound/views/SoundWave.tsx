import { useIsFocused } from "expo-router";
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  cancelAnimation,
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { usePowerSaving } from "@/core/look/PowerSavingContext";

const LOOP_MS = 1800;
/** The bars' heights, and the quarter of the loop at which each of them begins. */
const BARS = [
  { height: 10, keyframes: [0.48, 0.72, 1, 0.72, 0.48] },
  { height: 17, keyframes: [0.72, 0.48, 0.72, 1, 0.72] },
  { height: 23, keyframes: [1, 0.72, 0.48, 0.72, 1] },
  { height: 17, keyframes: [0.72, 0.48, 0.72, 1, 0.72] },
  { height: 10, keyframes: [0.48, 0.72, 1, 0.72, 0.48] },
] as const;

interface Props {
  animated: boolean;
  color: string;
}

/** Five bars that move while sound plays. */
export function SoundWave({ animated, color }: Props) {
  const isFocused = useIsFocused();
  const isReduced = useReduceMotion(true);
  const isPowerSaving = usePowerSaving();
  const isMoving = animated && isFocused && !isReduced && !isPowerSaving;
  const progress = useSharedValue(0);
  useEffect(() => {
    if (!isMoving) return;
    progress.set(0);
    progress.set(withRepeat(withTiming(1, { duration: LOOP_MS, easing: Easing.linear }), -1));
    return () => cancelAnimation(progress);
  }, [isMoving, progress]);
  return (
    <View style={styles.wave}>
      {BARS.map(({ height, keyframes }, index) => (
        <WaveBar
          // The bars never change places.
          key={index}
          color={color}
          height={height}
          isMoving={isMoving}
          keyframes={keyframes}
          progress={progress}
        />
      ))}
    </View>
  );
}

interface BarProps {
  color: string;
  height: number;
  isMoving: boolean;
  keyframes: readonly number[];
  progress: SharedValue<number>;
}

function WaveBar({ color, height, isMoving, keyframes, progress }: BarProps) {
  const scale = useAnimatedStyle(() => {
    if (!isMoving) return { transform: [{ scaleY: 1 }] };
    const quarters = progress.get() * 4;
    const index = Math.min(3, Math.floor(quarters));
    const from = keyframes[index]!;
    return { transform: [{ scaleY: from + (keyframes[index + 1]! - from) * (quarters - index) }] };
  });
  return <Animated.View style={[styles.bar, { backgroundColor: color, height }, scale]} />;
}

const styles = StyleSheet.create({
  wave: {
    alignItems: "center",
    flexDirection: "row",
    gap: 3,
    height: 25,
    justifyContent: "center",
    width: 25,
  },
  bar: { borderRadius: 1.25, width: 2.5 },
});
