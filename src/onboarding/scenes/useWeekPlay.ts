import { useEffect, useEffectEvent } from "react";
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { lightImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";
import { unskipped } from "./sceneMotion";

const BUILD_MS = 1650;
const BLOOM_AT_MS = 1450;
const TICKS_AT_MS = [300, 700];

/** The two values that move everything in the week's scene, each from 0 to 1. */
export interface WeekPlay {
  progress: SharedValue<number>;
  /** The pulse that sweeps through what has been built. */
  wave: SharedValue<number>;
}

/** Plays from the start whenever `play` changes, and blooms once in each play. */
export function useWeekPlay(play: number, onBloom?: () => void): WeekPlay {
  const reduced = useReduceMotionSetting(false);
  const progress = useSharedValue(0);
  const wave = useSharedValue(0);
  // The caller answers a bloom by drawing again; a new callback must not start a new play.
  const bloom = useEffectEvent(() => onBloom?.());

  useEffect(() => {
    if (reduced === null) return;
    progress.set(reduced ? 1 : 0);
    wave.set(reduced ? 1 : 0);
    if (reduced) return void bloom();

    const { Never } = ReduceMotion;
    const sweep = withSequence(
      Never,
      withTiming(1, unskipped(2600)),
      withTiming(0, unskipped(400, Easing.out(Easing.quad))),
    );
    progress.set(withTiming(1, alwaysEaseOut(BUILD_MS)));
    wave.set(withDelay(BLOOM_AT_MS, withRepeat(sweep, -1, false, undefined, Never), Never));
    const timers = [
      ...TICKS_AT_MS.map((at) => setTimeout(selectionFeedback, at)),
      setTimeout(() => {
        lightImpactFeedback();
        bloom();
      }, BLOOM_AT_MS),
    ];
    return () => {
      timers.forEach(clearTimeout);
      cancelAnimation(progress);
      cancelAnimation(wave);
    };
  }, [play, reduced, progress, wave]);

  return { progress, wave };
}
