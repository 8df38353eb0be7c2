/*
 * Plays a welcome glow on two animated values while it is due and the app is active, then reports
 * it. One effect owns the animation and both timers, and its cleanup undoes all of them together.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { Animated, Easing } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { motion } from "@/core/look/theme";
import { useAppActive } from "@/core/state/useAppActive";
import { useNativeDriver } from "@/platform/view/animation";

export const WELCOME_GLOW_SETTLE_MS = 900;
export const WELCOME_GLOW_MS = 2600;
/**
 * The glow rises and falls twice, so its length is split over four moves: 2600 / 4 = 650 ms each.
 */
const PULSE_MS = WELCOME_GLOW_MS / 4;
const STILL_HOLD_MS = 1100;

const rising = Easing.bezier(0.23, 1, 0.32, 1);
const falling = Easing.inOut(Easing.quad);

/** Light and swell, from 0 to 1. Only a glow that was seen to its end is reported. */
export function useInvitationGlow(isDue: boolean, onShown: () => void) {
  const [light] = useState(() => new Animated.Value(0));
  const [swell] = useState(() => new Animated.Value(0));
  const reduceMotion = useReduceMotion();
  const isRunning = useAppActive() && isDue;
  // An effect event, so that a new callback on each render does not restart the glow.
  const report = useEffectEvent(onShown);

  useEffect(() => {
    if (!isRunning) return;
    const glow = reduceMotion
      ? Animated.sequence([
          move(light, 1, motion.gentle),
          Animated.delay(STILL_HOLD_MS),
          move(light, 0, motion.gentle),
        ])
      : Animated.parallel(
          [light, swell].map((value) =>
            Animated.sequence([1, 0, 1, 0].map((to) => move(value, to, PULSE_MS))),
          ),
        );
    // Must match the animation built above, since the report is timed and not tied to its end:
    // with full motion it comes 900 + 2600 = 3500 ms after the effect starts.
    const length = reduceMotion ? 2 * motion.gentle + STILL_HOLD_MS : WELCOME_GLOW_MS;
    const waits = [
      setTimeout(() => glow.start(), WELCOME_GLOW_SETTLE_MS),
      setTimeout(() => report(), WELCOME_GLOW_SETTLE_MS + length),
    ];
    // Clearing the second timer is what keeps a glow that was cut short from being reported. The
    // values then ease back to 0 from wherever they stopped.
    return () => {
      waits.forEach((wait) => clearTimeout(wait));
      glow.stop();
      for (const value of [light, swell]) move(value, 0, motion.quick).start();
    };
  }, [isRunning, light, reduceMotion, swell]);

  return { light, swell };
}

function move(value: Animated.Value, toValue: number, duration: number) {
  return Animated.timing(value, { toValue, duration, easing: toValue ? rising : falling, useNativeDriver });
}
