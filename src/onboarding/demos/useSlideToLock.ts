/*
 * Drives a handle that is dragged to the left to lock something, with a tap on the track as the
 * other way. Both ways end in `requestLock`, which only asks; the lock itself comes back through
 * `locked` and is then kept in `isLocked`. The shared value `progress` follows the finger on the
 * animation thread, and springs or the effect carry it to its end.
 */
import { useEffect, useState } from "react";
import {
  type SharedValue,
  useAnimatedReaction,
  useSharedValue,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { wheelTickFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { appStrings } from "@/core/texts/appStrings";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";
import { lockStep, releaseLocks, slideProgress } from "./slideRules";
import { useFingerDrag } from "./useFingerDrag";

export interface LockProps {
  locked: boolean;
  /** Asks for the lock; the caller answers through `locked`. */
  onLock(): void;
}

export interface SlideToLock {
  /** 0 while open, 1 when locked; a spring may swing a little beyond. */
  progress: SharedValue<number>;
  /** Once locked, it stays so. */
  isLocked: boolean;
  reduced: boolean;
  travel: number;
  /** For the handle. */
  pan: ReturnType<typeof useFingerDrag>;
  /** For the track, which locks at a tap too. */
  button: {
    role: "button";
    "aria-label": string;
    "aria-checked": boolean;
    disabled: boolean;
    onPress(): void;
  };
}

export function useSlideToLock({ locked, onLock }: LockProps, travel: number): SlideToLock {
  const reduced = useReduceMotion();
  const [isLocked, setLocked] = useState(locked);
  // Setting state while rendering takes over the lock before anything is painted. Nothing sets it
  // back, so a later `locked` of false changes nothing.
  if (locked && !isLocked) setLocked(true);
  const progress = useSharedValue(locked ? 1 : 0);

  // Moves the handle for a lock that came by a tap or from outside. After a slide whose spring has
  // already reached 1 there is nothing left to do.
  useEffect(() => {
    if (isLocked && progress.get() < 1) progress.set(withTiming(1, alwaysEaseOut(reduced ? 160 : 280)));
  }, [isLocked, progress, reduced]);

  useAnimatedReaction(
    () => lockStep(progress.get()),
    (step, before) => {
      // Ticks only when a further quarter is entered, such as from 0.49 to 0.5. The first run has
      // no step before it, and the way back is silent.
      if (before !== null && step > before) scheduleOnRN(wheelTickFeedback);
    },
  );

  const requestLock = () => {
    if (!isLocked) onLock();
  };

  const pan = useFingerDrag({
    move: (dx) => {
      "worklet";
      progress.set(slideProgress(dx, travel));
    },
    release: ({ dx, vx, isComplete }) => {
      "worklet";
      if (travel === 0) return;
      // The spring works in progress, not points: -500 points a second on a travel of 250 is a
      // velocity of 2. The return above keeps this from dividing by zero.
      const velocity = -vx / travel;
      if (isComplete && releaseLocks(slideProgress(dx, travel), vx)) {
        progress.set(withSpring(1, { duration: 300, dampingRatio: 1, overshootClamping: true, velocity }));
        scheduleOnRN(requestLock);
      } else progress.set(withSpring(0, { duration: 400, dampingRatio: 0.8, velocity }));
    },
  })
    .activeOffsetX([-8, 8])
    .failOffsetY([-14, 14])
    .hitSlop(6)
    .enabled(!isLocked);

  return {
    progress,
    isLocked,
    reduced,
    travel,
    pan,
    button: {
      role: "button",
      "aria-label": appStrings.onboarding.protection.lockAction,
      "aria-checked": isLocked,
      disabled: isLocked,
      onPress: requestLock,
    },
  };
}
