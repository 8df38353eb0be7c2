/*
 * Places the plant in the pot and moves it when it is planted, grows or blooms. The measured width
 * sets the size of the sprite, and two animated values from `useRise` control the fades: one for a
 * new stage, one for the falling seed. The bloom itself is left to `FlowerSprite`, which gets a
 * play key while the flower opens. Back to front lie the ring's far half, the plant, the seed and
 * the ring's near half.
 */
import { useLayoutEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { potFlowerBox } from "@/companion/figure/potFlower";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";
import { useNativeDriver } from "@/platform/view/animation";
import { FlowerSprite } from "./FlowerSprite";
import { GoldenRingBack, GoldenRingFront } from "./GoldenRing";

const PLANTING_MS = 1000;
const GROWTH_FADE_MS = 500;
/**
 * How far above its resting place the seed starts, in layout units that do not scale with the pot.
 */
const SEED_DROP = 28;

interface Props {
  stage: PlantStage;
  paused: boolean;
  /** The seed falls into the soil. */
  planting?: boolean;
  /** The new flower blooms; the owner ends this in `onBloomEnd`. */
  opening?: boolean;
  /** Nothing moves. */
  still?: boolean;
  look?: FlowerLook;
  prepareLook?: FlowerLook;
  flowerId?: string;
  /**
   * Names one play of the bloom. Without it the key is made from `flowerId`.
   */
  bloomKey?: string;
  onBloomEnd?: () => void;
  glintKey?: string | null;
  /** The golden ring of a complete flower book. */
  ring?: boolean;
}

/** The plant in the pot: a layer over the companion's stage, and exactly as large. */
export function GrowingPlant({
  stage,
  paused,
  planting = false,
  opening = false,
  still = false,
  look,
  prepareLook,
  flowerId,
  bloomKey,
  onBloomEnd,
  glintKey = null,
  ring = false,
}: Props) {
  const mayMove = !useReduceMotion(true) && !still;
  // Stays 0 until the first layout, and nothing is drawn before that.
  const [width, setWidth] = useState(0);
  const isOpening = opening && stage === 4 && !still;
  // A flower that has just opened keeps its full colour: to fade in now would take it away again.
  const [hasOpened, setHasOpened] = useState(isOpening);
  // Set during render, so the fade is already off in the first opening frame. The flag outlives
  // `opening` and is cleared only when the stage leaves 4. Each branch runs only if it changes the
  // value, or rendering would loop.
  if (isOpening ? !hasOpened : hasOpened && stage !== 4) setHasOpened(isOpening);
  const grown = useRise(mayMove && !hasOpened, stage, 0.55, GROWTH_FADE_MS);
  // Pausing puts the value back to 1, which hides the seed and shows the plant. If `planting`
  // still holds after the pause, the fall starts over.
  const planted = useRise(mayMove && planting && !paused, null, 0, PLANTING_MS);
  // Clamping holds the ends: the plant stays invisible up to 0.65 and the seed fully visible up to
  // 0.7. Between 0.7 and 1 they cross over, so the pot is not empty in between.
  const whilePlanting = (inputRange: number[], outputRange: number[]) =>
    planted.interpolate({ inputRange, outputRange, extrapolate: "clamp" });
  const size = width * potFlowerBox.width;

  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={styles.layer}
      testID="growing-plant"
    >
      {width > 0 ? (
        <>
          {ring ? <GoldenRingBack /> : null}
          <Animated.View
            style={[
              styles.plant,
              { opacity: Animated.multiply(grown, whilePlanting([0.65, 1], [0, paused ? 0.8 : 1])) },
            ]}
          >
            <FlowerSprite
              {...look}
              bloomProgress={isOpening ? 0 : 1}
              glintKey={still ? null : glintKey}
              onBloomEnd={onBloomEnd}
              playKey={isOpening ? (bloomKey ?? `bloom:${flowerId ?? ""}`) : null}
              prepareKey={flowerId}
              prepareLook={prepareLook}
              size={size}
              stage={stage}
            />
          </Animated.View>
          <Animated.View
            style={[
              styles.plant,
              {
                opacity: whilePlanting([0.7, 1], [1, 0]),
                transform: [{ translateY: whilePlanting([0, 1], [-SEED_DROP, 0]) }],
              },
            ]}
          >
            <FlowerSprite seed size={size} stage={1} />
          </Animated.View>
          {ring ? <GoldenRingFront /> : null}
        </>
      ) : null}
    </View>
  );
}

/** Rests at 1. While `isOn`, it rises from `from` once, and again with each new `occasion`. */
function useRise(isOn: boolean, occasion: unknown, from: number, duration: number): Animated.Value {
  const [value] = useState(() => new Animated.Value(1));
  // A layout effect sets the starting value before the screen is painted; a plain effect could
  // show the new stage at full strength for a moment. The cleanup stops a running rise before the
  // next one sets the same value.
  useLayoutEffect(() => {
    value.setValue(isOn ? from : 1);
    if (!isOn) return;
    const rise = Animated.timing(value, { toValue: 1, duration, useNativeDriver });
    rise.start();
    return () => rise.stop();
  }, [duration, from, isOn, occasion, value]);
  return value;
}

const styles = StyleSheet.create({
  layer: { inset: 0, pointerEvents: "none", position: "absolute" },
  plant: { left: `${potFlowerBox.left * 100}%`, position: "absolute", top: `${potFlowerBox.top * 100}%` },
});
