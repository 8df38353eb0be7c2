/*
 * Draws one drop of a popped bubble. The parent's burst value, running from 0 to 1, is its only
 * clock: it moves the drop along its angle, pulls it down and fades it out.
 */
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { bubbleColors } from "./bubbleColors";

const SIZE = 6;
const FALL = 36;

/** One drop of a burst: it flies outward and falls. */
export function Droplet({
  degrees,
  radius,
  burst,
}: {
  degrees: number;
  radius: number;
  burst: SharedValue<number>;
}) {
  const { drop } = bubbleColors(useTheme().dark);
  const angle = (degrees * Math.PI) / 180;
  const flight = useAnimatedStyle(() => {
    const progress = burst.get();
    // The drop starts inside the rim and ends outside it: a radius of 40 gives 30 at first and 44
    // at the end.
    const out = radius * (0.75 + 0.35 * progress);
    // Offsets count from the bubble's centre, less half the drop's size. The fall grows with the
    // square of progress: 9 halfway, 36 at the end.
    return {
      opacity: 1 - progress,
      transform: [
        { translateX: radius - SIZE / 2 + Math.cos(angle) * out },
        { translateY: radius - SIZE / 2 + Math.sin(angle) * out + FALL * progress ** 2 },
      ],
    };
  });
  return <Animated.View style={[styles.drop, { backgroundColor: drop }, flight]} />;
}

const styles = StyleSheet.create({
  drop: { borderRadius: SIZE / 2, height: SIZE, left: 0, position: "absolute", top: 0, width: SIZE },
});
