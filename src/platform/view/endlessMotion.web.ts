import { useEffect, useRef, useState } from "react";
import { StyleSheet, type ViewStyle } from "react-native";
import type { EndlessMotion, Ends, UseEndlessMotion } from "./endlessMotion";

/** As many as the film behind home has pictures. Between two steps nothing is drawn. */
const STEPS_PER_SECOND = 24;
/** With fewer, a turn would be seen to jerk. */
const TURN_STEPS_PER_SECOND = 60;

/** Without it a movement would jump back at the end of its way out. */
const KNOWS_STEPS = CSS.supports("animation-timing-function", "linear(0, 1)");

/** By the browser itself: the script would draw each frame, and take that time from whatever is being waited for. */
export function createEndlessMotion(motion: EndlessMotion): UseEndlessMotion {
  const { roundMs, opacity, scale = [1, 1], scaleX = scale, scaleY = scale } = motion;
  const { translateY = [0, 0], rotate = [0, 0] } = motion;
  const at = (distance: number) => {
    const between = ([atRest, farthest]: Ends) => atRest + (farthest - atRest) * distance;
    return {
      ...(opacity && { opacity: between(opacity) }),
      transform: `translateY(${between(translateY)}px) rotate(${between(rotate)}deg) scale(${between(scaleX)}, ${between(scaleY)})`,
    };
  };
  const styles = StyleSheet.create({
    still: at(0),
    moving: {
      animationDuration: `${roundMs}ms`,
      animationIterationCount: "infinite",
      animationKeyframes: [KNOWS_STEPS ? { from: at(0), to: at(1) } : alongCurve(motion, at)],
      animationTimingFunction: KNOWS_STEPS ? inSteps(motion) : "linear",
    } as ViewStyle,
  });
  return function useEndlessMotion(moves, easeMs = 0) {
    // What shall die away goes on to the end of its round, where the view is at rest.
    const [isInRound, setInRound] = useState(moves);
    const isMoving = moves || (isInRound && easeMs > 0);
    if (isInRound !== isMoving) setInRound(isMoving);
    const startedAt = useRef(0);
    useEffect(() => {
      if (isMoving) startedAt.current = performance.now();
    }, [isMoving]);
    useEffect(() => {
      if (moves || !isMoving) return;
      const elapsed = (performance.now() - startedAt.current) % roundMs;
      const timer = setTimeout(() => setInRound(false), roundMs - elapsed);
      return () => clearTimeout(timer);
    }, [isMoving, moves]);
    return isMoving ? styles.moving : styles.still;
  };
}

/** For older browsers, which draw every frame of it. */
function alongCurve<Style>({ curve }: EndlessMotion, at: (distance: number) => Style): Record<string, Style> {
  const percents = Array.from({ length: 21 }, (_, step) => step * 5);
  return Object.fromEntries(percents.map((percent) => [`${percent}%`, at(curve(percent / 100))]));
}

function inSteps({ roundMs, curve, rotate }: EndlessMotion): string {
  const count = Math.round((roundMs / 1000) * (rotate ? TURN_STEPS_PER_SECOND : STEPS_PER_SECOND));
  const percent = (step: number) => `${((100 * step) / count).toFixed(3)}%`;
  const steps = Array.from(
    { length: count },
    (_, step) => `${curve((step + 0.5) / count).toFixed(4)} ${percent(step)} ${percent(step + 1)}`,
  );
  return `linear(${steps.join(", ")})`;
}
