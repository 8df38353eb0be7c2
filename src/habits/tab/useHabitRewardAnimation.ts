/*
 * Animates a card when its reward changes. A new sequence number sets the values to their starting
 * points and runs fade and spring together; without a reward, or with reduced motion, they rest at
 * 1 and the card is drawn plainly.
 */
import { useLayoutEffect, useState } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useNativeDriver } from "@/platform/view/animation";
import type { HabitReward } from "./habitEncouragement";

const FADE_MS = 250;

/** The reward's line fades in, and a successful step springs to its size. */
export function useHabitRewardAnimation(reward: HabitReward | undefined) {
  const reduceMotion = useReduceMotion(true);
  // Made once, so the same animated values survive each render.
  const [values] = useState(() => ({
    opacity: new Animated.Value(1),
    stepOpacity: new Animated.Value(1),
    stepScale: new Animated.Value(1),
  }));
  const sequence = reward?.sequence;
  const pops = reward?.status === "success";

  // Before the frame is drawn, so that the line never shows at full strength first.
  useLayoutEffect(() => {
    if (sequence === undefined || reduceMotion) return;
    const { opacity, stepOpacity, stepScale } = values;
    opacity.setValue(0);
    // A miss starts the step at 1, so only its line is seen to fade in.
    stepOpacity.setValue(pops ? 0.25 : 1);
    stepScale.setValue(pops ? 0.6 : 1);
    const movement = Animated.parallel([
      Animated.timing(opacity, { toValue: 1, duration: FADE_MS, useNativeDriver }),
      Animated.timing(stepOpacity, { toValue: 1, duration: FADE_MS, useNativeDriver }),
      Animated.spring(stepScale, { toValue: 1, friction: 4, tension: 140, useNativeDriver }),
    ]);
    movement.start();
    // Stopping midway would leave the card half faded or shrunken, so the values go back to 1.
    return () => {
      movement.stop();
      for (const value of [opacity, stepOpacity, stepScale]) value.setValue(1);
    };
  }, [sequence, pops, reduceMotion, values]);

  return { visible: reward !== undefined, ...values };
}
