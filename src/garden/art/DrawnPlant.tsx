/*
 * Draws a plant from shapes and, for a new play key, animates it from bud to open flower. One
 * animated value drives both layers: a bloom runs it from 0 to 1, and at other times it is set to
 * `progress`. The end of a bloom is remembered by its key and reported to the parent.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import Svg from "react-native-svg";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { useNativeDriver } from "@/platform/view/animation";
import { FlowerArt, type FlowerArtProps } from "./FlowerArt";
import { FLOWER_BLOOM_MS } from "./flowerFrameSet";
import { FLOWER_BOX, FLOWER_ROOT } from "./flowerPart";
import { flowerDetail, flowerOutline } from "./flowerParts";

interface Props extends Pick<FlowerArtProps, "stage" | "seed" | "look" | "silhouette" | "ground"> {
  size: number;
  /** 0 is the bud, 1 the open flower. */
  progress: number;
  /**
   * Null plays nothing. Each key differing from the last one finished starts a bloom.
   */
  playKey: string | null;
  onBloomEnd(): void;
}

/** Stands in where there is no picture. Its bloom lets the flower grow over the fading bud. */
export function DrawnPlant({ size, progress, playKey, onBloomEnd, ...art }: Props) {
  const reduceMotion = useReduceMotionSetting(true);
  const [opening] = useState(() => new Animated.Value(0));
  const [playedKey, setPlayedKey] = useState<string | null>(null);
  const isPlaying = playKey !== null && playKey !== playedKey;
  // Reads the latest key and callback when the bloom ends, so that a new `onBloomEnd` from the
  // parent doesn't restart a running animation.
  const finish = useEffectEvent(() => {
    setPlayedKey(playKey);
    onBloomEnd();
  });

  useEffect(() => {
    // Null means the motion setting isn't known yet, and the bloom waits for it. With reduced
    // motion it still runs, in no time, so that `onBloomEnd` is called all the same.
    if (!isPlaying || reduceMotion === null) return;
    opening.setValue(0);
    const duration = reduceMotion ? 0 : FLOWER_BLOOM_MS;
    const bloom = Animated.timing(opening, {
      toValue: 1,
      duration,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    // Stopping calls back with `finished` false, so an interrupted bloom isn't counted as played.
    bloom.start(({ finished }) => finished && finish());
    return () => bloom.stop();
  }, [isPlaying, opening, playKey, reduceMotion]);
  useEffect(() => {
    if (!isPlaying) opening.setValue(progress);
  }, [isPlaying, opening, progress]);

  const draw = (stage: FlowerArtProps["stage"]) => (
    <Svg height={size} viewBox={`0 0 ${FLOWER_BOX} ${FLOWER_BOX}`} width={size}>
      <FlowerArt {...art} detail={flowerDetail(size)} outline={flowerOutline(size)} stage={stage} />
    </Svg>
  );
  // Two layers are needed only while a stage 4 flower is blooming or partly open; all else is a
  // single drawing.
  if (art.stage !== 4 || art.seed || art.silhouette || (!isPlaying && progress === 1)) return draw(art.stage);

  const along = (inputRange: number[], outputRange: number[]) =>
    opening.interpolate({ inputRange, outputRange, extrapolate: "clamp" });
  // At 0.35 the flower is fully opaque at a scale of 0.825, while the bud still has an opacity of
  // about 0.22. At 0.7 the flower overshoots to 1.05 before it settles at 1.
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, { opacity: along([0, 0.45], [1, 0]) }]}>
        {draw(3)}
      </Animated.View>
      <Animated.View
        style={[
          styles.flower,
          { opacity: along([0, 0.35], [0, 1]), transform: [{ scale: along([0, 0.7, 1], [0.6, 1.05, 1]) }] },
        ]}
      >
        {draw(4)}
      </Animated.View>
    </>
  );
}

const styles = StyleSheet.create({
  flower: { inset: 0, position: "absolute", transformOrigin: `${FLOWER_ROOT.x}% ${FLOWER_ROOT.y}%` },
});
