/*
 * Draws one ripple that spreads from a point, driven by a single run of useFlight from 0 to 1,
 * which also calls onDone at the end.
 */
import Animated, { Easing, interpolate, useAnimatedStyle } from "react-native-reanimated";
import type { Point } from "@/rooms/geometry/lakeSlot";
import { LAKE_WAVE } from "@/rooms/scene/waveTimes";
import { boxAt, LightPicture } from "./LightPicture";
import { useFlight } from "./useFlight";

interface Props {
  origin: Point;
  /** Its radius across, at the end. */
  reach: number;
  aspect: number;
  color: string;
  onDone(): void;
}

export function LakeWaveRing({ origin, reach, aspect, color, onDone }: Props) {
  const progress = useFlight(LAKE_WAVE.travel, Easing.linear, onDone, LAKE_WAVE.lead);
  // The box has its final size and is only scaled. A start of 0.25 passes 0.625 halfway; the cap
  // at 1 keeps a short reach from shrinking.
  const start = Math.min(1, LAKE_WAVE.startRadius / reach);
  const spreading = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0, 0.06, 0.55, 1], [0, 0.5, 0.16, 0]),
    transform: [{ scale: start + (1 - start) * progress.get() }],
  }));
  return (
    <Animated.View style={[boxAt(origin.x, origin.y, 2 * reach, 2 * reach * aspect), spreading]}>
      <LightPicture picture="ripple" tint={color} />
    </Animated.View>
  );
}
