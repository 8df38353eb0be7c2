/*
 * Turns the state of the minute into shared values that Reanimated moves between renders. One
 * effect runs on a change of phase, banked time or start: it puts the progress where the wall
 * clock says it belongs and, while running, lets it glide linearly to 1. The breath is derived
 * from that progress, so it halts whenever the progress does. A second effect shifts the picture
 * with the sensor's readings while the minute is active and motion is not reduced.
 */
import { useEffect } from "react";
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useDerivedValue,
  useSharedValue,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { clamp } from "@/core/clamp";
import { subscribeToTremorSensor } from "@/platform/motion";
import { lensProgress } from "./lensGeometry";
import { isVisualFocusActive, VISUAL_FOCUS_DURATION_MS, type VisualFocusState } from "./visualFocus";
import { visualBreathAmount } from "./visualFocusCurves";

/**
 * The shift reaches its limit of 22 at a rate of 0.4, since 55 × 0.4 = 22.
 */
const shiftFor = (rate: number) => withTiming(clamp(55 * rate, -22, 22), { duration: 140 });

/** What the lens, the tunnel and the lights follow frame by frame, without the room being drawn again. */
export function useLensMotion({ phase, elapsedMs, runStartedAtMs }: VisualFocusState, reduceMotion: boolean) {
  const progress = useSharedValue(0);
  const slack = useSharedValue(0);
  const flash = useSharedValue(0);
  const offsetX = useSharedValue(0);
  const offsetY = useSharedValue(0);
  const breath = useDerivedValue(() =>
    visualBreathAmount(lensProgress(progress.get()) * VISUAL_FOCUS_DURATION_MS),
  );

  useEffect(() => {
    slack.set(withTiming(phase === "paused" ? 1 : 0, { duration: 500 }));
    if (phase === "ready" || phase === "interrupted") {
      progress.set(withTiming(0, { duration: 600 }));
      flash.set(withTiming(0, { duration: 300 }));
    } else {
      // With 12 s banked and a stretch begun 3 s ago, the run stands at 15 s: progress 0.25, with
      // 45 s left to animate. A clock set back counts as no time.
      const sinceMs = runStartedAtMs === null ? 0 : Math.max(0, Date.now() - runStartedAtMs);
      const runMs = Math.min(VISUAL_FOCUS_DURATION_MS, elapsedMs + sinceMs);
      // Set without an animation first, so that the timing below starts from the true place. When
      // paused or complete, it stays there.
      progress.set(runMs / VISUAL_FOCUS_DURATION_MS);
      // This is the minute's clock, not an ornament: reduced motion must not jump to its end.
      const rest = {
        duration: VISUAL_FOCUS_DURATION_MS - runMs,
        easing: Easing.linear,
        reduceMotion: ReduceMotion.Never,
      };
      if (phase === "running") progress.set(withTiming(1, rest));
      const flashes = phase === "complete" && !reduceMotion;
      flash.set(
        flashes ? withSequence(withTiming(1, { duration: 240 }), withTiming(0.35, { duration: 1100 })) : 0,
      );
    }
    return () => [progress, slack, flash].forEach((value) => cancelAnimation(value));
  }, [elapsedMs, flash, phase, progress, reduceMotion, runStartedAtMs, slack]);

  const followsTremor = isVisualFocusActive(phase) && !reduceMotion;
  useEffect(() => {
    if (!followsTremor) return;
    const stop = subscribeToTremorSensor((aroundX, aroundY) => {
      // The axes cross: turning around x moves the picture up or down, and turning around y moves
      // it sideways.
      offsetY.set(shiftFor(aroundX));
      offsetX.set(shiftFor(aroundY));
    });
    return () => {
      stop();
      for (const offset of [offsetX, offsetY]) offset.set(withTiming(0, { duration: 400 }));
    };
  }, [followsTremor, offsetX, offsetY]);

  return { progress, slack, flash, offsetX, offsetY, breath };
}

export type LensMotion = ReturnType<typeof useLensMotion>;
