/*
 * Draws the thin line that shows how much of the stillness has passed. The movement is one linear
 * animation from an anchor to the end, so it needs no render per tick, while the progress prop
 * supplies the spoken percentage.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors } from "@/readiness/look/exerciseColors";

interface Props {
  /** For screen readers; the line runs by itself from its anchor. */
  progress: number;
  /**
   * Where the line starts, from 0 to 1. A new anchor or a new remaining time makes the line jump
   * there and run afresh.
   */
  anchorProgress: number;
  /** From the anchor to the end; with null the line stands still. */
  remainingMs: number | null;
}

export function StillnessProgress({ progress, anchorProgress, remainingMs }: Props) {
  const fill = useSharedValue(anchorProgress);
  // Setting the plain value first stops a running animation and puts the line on the anchor. With
  // anchor 0.25 and 135000 ms left, it covers the other three quarters in 135 seconds. Progress is
  // left out of the dependencies, as each tick would otherwise restart the run. Reduced motion is
  // overruled because the line is a clock, and would else jump to its end.
  useEffect(() => {
    fill.set(anchorProgress);
    if (remainingMs === null) return;
    fill.set(
      withTiming(1, { duration: remainingMs, easing: Easing.linear, reduceMotion: ReduceMotion.Never }),
    );
  }, [anchorProgress, fill, remainingMs]);
  const filled = useAnimatedStyle(() => ({ transform: [{ scaleX: fill.get() }] }));
  return (
    <View
      accessible
      aria-label={appStrings.mentalExercises.disconnect.progressLabel}
      aria-valuemax={100}
      aria-valuemin={0}
      aria-valuenow={Math.floor(progress * 100)}
      role="progressbar"
      style={styles.track}
    >
      <Animated.View style={[styles.fill, filled]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: {
    backgroundColor: nightRoomColors.pine,
    borderRadius: 1,
    height: 2,
    marginHorizontal: 6,
    opacity: 0.7,
    overflow: "hidden",
  },
  fill: { backgroundColor: nightRoomColors.sage, flex: 1, transformOrigin: "right" },
});
