/*
 * Flies a glow along a low arc between two points. A single progress value drives position,
 * opacity and scale together, and `onArrive` is handed to `useFlight` with the travel time.
 */
import Animated, { Easing, interpolate, useAnimatedStyle } from "react-native-reanimated";
import type { Point } from "@/rooms/geometry/lakeSlot";
import { boxAt, LightPicture } from "./LightPicture";
import { useFlight } from "./useFlight";

const GIFT_TRAVEL_MS = 1100;
const gently = Easing.inOut(Easing.sin);

interface Props {
  color: string;
  from: Point;
  to: Point;
  onArrive(): void;
}

/** A glow on its way from one light to another. */
export function LakeGiftLight({ color, from, to, onArrive }: Props) {
  const progress = useFlight(GIFT_TRAVEL_MS, gently, onArrive);
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  // Longer ways arch higher: a distance of 100 gives 24, and from 300 on the lift stays at 48.
  const lift = Math.min(48, 12 + 0.12 * Math.hypot(dx, dy));
  // The lift is subtracted because y grows downwards; it is zero at both ends, so the glow starts
  // and lands exactly on its points.
  const flying = useAnimatedStyle(() => {
    const way = progress.get();
    return {
      opacity: interpolate(way, [0, 0.12, 0.85, 1], [0, 1, 1, 0]),
      transform: [
        { translateX: dx * way },
        { translateY: dy * way - interpolate(way, [0, 0.5, 1], [0, lift, 0]) },
        { scale: interpolate(way, [0, 0.5, 1], [0.7, 1, 0.8]) },
      ],
    };
  });
  return (
    <Animated.View style={[boxAt(from.x, from.y, 26), flying]} testID="lake-gift">
      <LightPicture picture="glow" tint={color} />
    </Animated.View>
  );
}
