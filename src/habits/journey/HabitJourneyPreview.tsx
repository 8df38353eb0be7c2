import { useEffect, useState } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useNativeDriver } from "@/platform/view/animation";
import { HabitJourneyGrid } from "./HabitJourneyGrid";

const STEP_MS = 900;
const LAST_STEP = 20;

/** A made-up journey that fills, square by square. Nobody sees a tab that is not `active`, so it rests there. */
export function HabitJourneyPreview({ active = true }: { active?: boolean }) {
  const isMoving = !useReduceMotion(true) && active;
  const [progress, setProgress] = useState(7);
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isMoving) return;
    const timer = setInterval(() => setProgress((step) => (step % LAST_STEP) + 1), STEP_MS);
    const fade = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: STEP_MS / 2, useNativeDriver, isInteraction: false });
    const pulse = Animated.loop(Animated.sequence([fade(0.78), fade(1)]));
    pulse.start();
    return () => {
      clearInterval(timer);
      pulse.stop();
      opacity.setValue(1);
    };
  }, [isMoving, opacity]);
  return (
    <Animated.View aria-hidden importantForAccessibility="no-hide-descendants" style={{ opacity }}>
      <HabitJourneyGrid target={30} progress={progress} />
    </Animated.View>
  );
}
