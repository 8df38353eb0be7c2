import Animated, { type SharedValue, useAnimatedProps } from "react-native-reanimated";
import { Circle } from "react-native-svg";
import { HALO_CENTER } from "./haloGeometry";

const PETAL_COUNT = 12;
/** Distances from the centre, in points. */
const PETAL_FROM = 52;
const PETAL_TO = 70;

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

interface Props {
  color: string;
  /** From 0, at the top, clockwise. */
  index: number;
  progress: SharedValue<number>;
}

/** One dot of the burst. Every second one stands a little further round and flies less far. */
export function BurstPetal({ color, index, progress }: Props) {
  const isOdd = index % 2 === 1;
  const angle = ((index + (isOdd ? 0.35 : 0)) / PETAL_COUNT) * 2 * Math.PI - Math.PI / 2;
  const reach = (PETAL_TO - PETAL_FROM) * (isOdd ? 0.8 : 1);
  const size = index % 3 === 0 ? 3.6 : 2.6;
  const animatedProps = useAnimatedProps(() => {
    const share = progress.get();
    const distance = PETAL_FROM + reach * share;
    return {
      cx: HALO_CENTER + Math.cos(angle) * distance,
      cy: HALO_CENTER + Math.sin(angle) * distance,
      fillOpacity: share < 0.15 ? Math.max(0, share / 0.15) : 1 - (share - 0.15) / 0.85,
      r: size * (1 - 0.45 * share),
    };
  });
  return <AnimatedCircle animatedProps={animatedProps} fill={color} />;
}
