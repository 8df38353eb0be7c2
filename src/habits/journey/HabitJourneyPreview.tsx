/*
 * Plays an endless demonstration on a small grid of 30 steps: a timer moves the progress while the
 * whole grid pulses in opacity. Both stop together for reduced motion, power saving or an inactive
 * tab, and the progress stays where it was. Screen readers skip it.
 */
import { useEffect, useState } from "react";
import { Animated } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";
import { HabitJourneyGrid } from "./HabitJourneyGrid";

/**
 * The pulse takes the same time as a step, so each new square comes with one round.
 */
const STEP_MS = 900;
const LAST_STEP = 20;
const usePulse = createEndlessMotion({ roundMs: STEP_MS, curve: thereAndBack, opacity: [1, 0.78] });

/** A made-up journey that fills, square by square. Nobody sees a tab that is not `active`, so it rests there. */
export function HabitJourneyPreview({ active = true }: { active?: boolean }) {
  const powerSaving = usePowerSaving();
  const isMoving = !useReduceMotion(true) && !powerSaving && active;
  const [progress, setProgress] = useState(7);
  const pulse = usePulse(isMoving);
  useEffect(() => {
    if (!isMoving) return;
    // The count runs from 1 to 20 and starts over: 19 gives 20, and 20 gives 1.
    const timer = setInterval(() => setProgress((step) => (step % LAST_STEP) + 1), STEP_MS);
    return () => clearInterval(timer);
  }, [isMoving]);
  return (
    <Animated.View aria-hidden importantForAccessibility="no-hide-descendants" style={pulse}>
      <HabitJourneyGrid target={30} progress={progress} />
    </Animated.View>
  );
}
