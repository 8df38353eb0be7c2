/*
 * Runs the turning of a card in two halves and calls `onHalfway` between them, when the card is
 * edge-on and its content can change unseen. `flip` starts it, and `turning` is the style that
 * draws it.
 */
import { useEffect, useRef, useState } from "react";
import { Animated, Easing } from "react-native";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { motion } from "@/core/look/theme";
import { useNativeDriver } from "@/platform/view/animation";

/** The card turns edge-on, shows its answer there, and turns back. It belongs to one showing of one card. */
export function useFlip(onHalfway: () => void) {
  const [turn] = useState(() => new Animated.Value(0));
  const reduceMotion = useReduceMotion();
  // Never set back, so a mount can flip once. A ref also blocks a second press before any
  // re-render.
  const isTurning = useRef(false);
  // Stopping on unmount ends the first half with `finished` false, so `onHalfway` is not called
  // for a card that has gone.
  useEffect(() => () => turn.stopAnimation(), [turn]);

  function half(toValue: number, easing: (time: number) => number) {
    return Animated.timing(turn, { toValue, duration: motion.quick, easing, useNativeDriver });
  }

  function flip() {
    if (isTurning.current) return;
    isTurning.current = true;
    lightImpactFeedback();
    if (reduceMotion) return onHalfway();
    half(0.5, Easing.in(Easing.cubic)).start(({ finished }) => {
      if (!finished) return;
      onHalfway();
      half(1, Easing.out(Easing.cubic)).start();
    });
  }

  // The angle jumps from 90 to -90 degrees at the middle, where the card is edge-on and the jump
  // cannot be seen. The second half then runs from -90 to 0, so the answer is not mirrored: 0.25
  // gives 45 degrees, and 1 lies flat.
  const rotateY = turn.interpolate({
    inputRange: [0, 0.5, 0.5001, 1],
    outputRange: ["0deg", "90deg", "-90deg", "0deg"],
  });
  return { flip, turning: { transform: [{ perspective: 1200 }, { rotateY }] } };
}
