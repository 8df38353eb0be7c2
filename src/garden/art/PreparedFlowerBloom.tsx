import { useEffect, useEffectEvent, useLayoutEffect, useState } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useNativeDriver } from "@/platform/view/animation";
import { FLOWER_BLOOM_MS, FLOWER_REWARD_WAIT_MS, type FlowerFrameSet, type Picture } from "./flowerFrameSet";
import { FlowerGlint } from "./FlowerGlint";
import { PlantPicture } from "./PlantPicture";

/** A whole series is never decoded at once. */
const FRAME_BATCH = 3;

interface Props {
  set: FlowerFrameSet;
  /** The open flower. */
  source: Picture;
  /** Whether the flower shows while nothing plays. */
  open: boolean;
  playKey: string | null;
  glintKey: string | null;
  onBloomEnd(): void;
  /** While it shows the flower or its frames, the bud under it has to hide. */
  onPresentation(isPresenting: boolean): void;
}

interface Play {
  key: string;
  /** Only a play whose frames were all there when it began has this to come. */
  isMoving: boolean;
  hasWaited: boolean;
}

/** Loads a bloom ahead of time. Its frames then stay mounted, and playing changes nothing but opacities. */
export function PreparedFlowerBloom({
  set,
  source,
  open,
  playKey,
  glintKey,
  onBloomEnd,
  onPresentation,
}: Props) {
  const reduceMotion = useReduceMotion(true);
  const count = set.bloom.length;
  const pictures = useLoading(count, !reduceMotion && playKey === null);
  const [time] = useState(() => new Animated.Value(0));
  const [play, setPlay] = useState<Play | null>(null);
  if ((play?.key ?? null) !== playKey) {
    const isMoving = !reduceMotion && pictures.hasAllFrames && !pictures.hasFailed;
    setPlay(playKey === null ? null : { key: playKey, isMoving, hasWaited: false });
  } else if (play?.isMoving && reduceMotion) setPlay({ ...play, isMoving: false });

  const isMoving = play?.isMoving === true;
  const showsFlower = pictures.hasFlower && (play ? !isMoving : open);
  const isWaiting = play !== null && !pictures.hasFlower && !pictures.hasFailed && !play.hasWaited;
  const endedKey = play && !isMoving && !isWaiting ? play.key : null;

  useLayoutEffect(() => {
    if (!isMoving) return;
    time.setValue(0);
    const bloom = Animated.timing(time, {
      toValue: Math.max(1, count - 1),
      duration: FLOWER_BLOOM_MS,
      easing: Easing.linear,
      useNativeDriver,
    });
    bloom.start(({ finished }) => {
      if (finished) setPlay((now) => (now?.key === playKey ? { ...now, isMoving: false } : now));
    });
    return () => bloom.stop();
  }, [count, isMoving, playKey, time]);

  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(
      () => setPlay((now) => now && { ...now, hasWaited: true }),
      FLOWER_REWARD_WAIT_MS,
    );
    return () => clearTimeout(timer);
  }, [isWaiting, playKey]);

  const end = useEffectEvent(onBloomEnd);
  useEffect(() => {
    if (endedKey !== null) end();
  }, [endedKey]);

  const isPresenting = showsFlower || isMoving;
  const present = useEffectEvent(onPresentation);
  useLayoutEffect(() => present(isPresenting), [isPresenting]);

  return (
    <>
      <PlantPicture
        onError={pictures.fail}
        onLoad={() => pictures.arrive("flower")}
        source={source}
        style={!showsFlower && styles.hidden}
      />
      <View style={[StyleSheet.absoluteFill, !isMoving && styles.hidden]}>
        {set.bloom.slice(0, pictures.mountedFrames).map((frame, index) => (
          <Animated.View
            key={index}
            style={[StyleSheet.absoluteFill, { opacity: frameOpacity(time, index, count) }]}
          >
            <PlantPicture onError={pictures.fail} onLoad={() => pictures.arrive(index)} source={frame} />
          </Animated.View>
        ))}
      </View>
      <FlowerGlint glintKey={showsFlower ? glintKey : null} source={source} />
    </>
  );
}

/** The open flower first, since it is the reward; then the frames, a few at a time. */
function useLoading(count: number, mayLoadFrames: boolean) {
  const [{ loaded, hasFailed }, setState] = useState({
    loaded: [] as (number | "flower")[],
    hasFailed: false,
  });
  const [asked, setAsked] = useState(0);
  const hasFlower = loaded.includes("flower");
  const frames = loaded.length - (hasFlower ? 1 : 0);
  if (mayLoadFrames && hasFlower && !hasFailed && frames === asked && asked < count)
    setAsked(Math.min(count, asked + FRAME_BATCH));
  const hasAllFrames = frames === count;
  return {
    hasFlower,
    hasAllFrames,
    hasFailed,
    mountedFrames: hasFailed && !hasAllFrames ? 0 : asked,
    arrive: (picture: number | "flower") =>
      setState((now) =>
        now.hasFailed || now.loaded.includes(picture) ? now : { ...now, loaded: [...now.loaded, picture] },
      ),
    fail: () => setState((now) => ({ ...now, hasFailed: true })),
  };
}

/** `time` counts in frames. Neighbours overlap by a hair, so that there is no moment without a picture. */
function frameOpacity(time: Animated.Value, index: number, count: number) {
  return index === count - 1
    ? time.interpolate({ inputRange: [index - 1, index - 0.5], outputRange: [0, 1], extrapolate: "clamp" })
    : time.interpolate({
        inputRange: [index - 0.501, index - 0.5, index + 0.5, index + 0.501],
        outputRange: [0, 1, 1, 0],
        extrapolate: "clamp",
      });
}

const styles = StyleSheet.create({ hidden: { opacity: 0 } });
