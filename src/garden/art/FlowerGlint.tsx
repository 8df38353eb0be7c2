/*
 * Lays a tinted copy of a picture over a flower and lets it fade in and out once per key. The last
 * key played is kept in a ref, so that renders with the same key don't repeat it.
 */
import { useEffect, useRef, useState } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { motion } from "@/core/look/theme";
import { useNativeDriver } from "@/platform/view/animation";
import type { Picture } from "./flowerFrameSet";
import { flowerColors } from "./flowerPalette";
import { PlantPicture } from "./PlantPicture";

export const GLINT_PEAK = 0.5;

/** A golden copy of a flower, which shines once over it for each new key. */
export function FlowerGlint({ source, glintKey }: { source: Picture; glintKey: string | null }) {
  const reduceMotion = useReduceMotionSetting(true);
  const [opacity] = useState(() => new Animated.Value(0));
  const played = useRef<string | null>(null);

  useEffect(() => {
    if (glintKey === null || glintKey === played.current || reduceMotion === null) return;
    // Noted before the check for reduced motion, so a key that arrives under that setting is used
    // up and doesn't shine later when the setting changes.
    played.current = glintKey;
    if (reduceMotion) return;
    const glint = Animated.sequence([
      Animated.timing(opacity, {
        toValue: GLINT_PEAK,
        duration: motion.gentle,
        easing: Easing.out(Easing.quad),
        useNativeDriver,
      }),
      Animated.timing(opacity, {
        toValue: 0,
        duration: motion.gentle + motion.standard,
        easing: Easing.in(Easing.quad),
        useNativeDriver,
      }),
    ]);
    glint.start();
    // Stopping leaves the opacity where it was, perhaps at 0.3, and the golden copy would stay
    // visible over the flower without the reset.
    return () => {
      glint.stop();
      opacity.setValue(0);
    };
  }, [glintKey, opacity, reduceMotion]);

  if (glintKey === null) return null;
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { opacity }]}>
      <PlantPicture source={source} tintColor={flowerColors.heart} />
    </Animated.View>
  );
}
