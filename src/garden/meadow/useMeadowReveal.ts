/*
 * Finds the one plant that is new between two successive meadows and plays its entrance once the
 * meadow is in view. The comparison happens during render and the result is kept in state. Three
 * effects then run the rise, the glow and the celebration, and clear their own part of that state
 * when they end. The caller gets the running values and a flag to draw from.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { Animated, Easing } from "react-native";
import type { LocalDayKey } from "@/core/time/days";
import { useNativeDriver } from "@/platform/view/animation";
import type { MeadowLayout } from "./assignMeadowSlots";

export const MEADOW_REVEAL_MS = 700;
export const MEADOW_GLOW_MS = 1800;
export const MEADOW_CELEBRATE_MS = 2400;

export interface ShownMeadow extends MeadowLayout {
  week: LocalDayKey;
}

interface Reveal {
  id: string;
  /** Null under reduced motion. */
  progress: Animated.Value | null;
  hasStarted: boolean;
}

interface State {
  shown: ShownMeadow | null;
  reveal: Reveal | null;
  glow: Animated.Value | null;
  celebrating: boolean;
}

const NOTHING: State = { shown: null, reveal: null, glow: null, celebrating: false };

/** A flower that joins the meadow stays hidden until it can be seen coming; the one that fills it brings a glow. */
export function useMeadowReveal(shown: ShownMeadow | null, inView: boolean, reduceMotion: boolean) {
  const [state, setState] = useState(NOTHING);
  const { reveal, glow, celebrating } = state;
  // State is set during render, so React renders again before a new plant can flash up fully
  // visible. The comparison is by reference: a caller that builds a new object on each render
  // would loop.
  if (shown !== state.shown) {
    setState(shown ? { ...state, shown, reveal: findReveal(state, shown, reduceMotion) } : NOTHING);
  } else if (inView && reveal && !reveal.hasStarted) {
    const fills = reveal.id === shown?.filledBy;
    // Under reduced motion the progress is null, so the reveal ends here without a rise or glow,
    // but a filled meadow is still celebrated.
    setState({
      shown,
      reveal: reveal.progress && { ...reveal, hasStarted: true },
      glow: fills && reveal.progress ? new Animated.Value(0) : glow,
      celebrating: celebrating || fills,
    });
  }

  const change = useEffectEvent((fields: Partial<State>) => setState((now) => ({ ...now, ...fields })));
  const running = inView && reveal?.hasStarted ? reveal.progress : null;
  useEffect(() => {
    if (!running) return;
    const rise = Animated.timing(running, {
      toValue: 1,
      duration: MEADOW_REVEAL_MS,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    // A stop reports finished as false, so scrolling away keeps the reveal and the rise goes on
    // from its current value later.
    rise.start(({ finished }) => finished && change({ reveal: null }));
    return () => rise.stop();
  }, [running]);

  useEffect(() => {
    if (!glow) return;
    const shine = Animated.sequence([
      Animated.timing(glow, {
        toValue: 1,
        duration: 0.4 * MEADOW_GLOW_MS,
        easing: Easing.out(Easing.quad),
        useNativeDriver,
      }),
      Animated.timing(glow, {
        toValue: 0,
        duration: 0.6 * MEADOW_GLOW_MS,
        easing: Easing.in(Easing.quad),
        useNativeDriver,
      }),
    ]);
    shine.start(({ finished }) => finished && change({ glow: null }));
    return () => shine.stop();
  }, [glow]);

  useEffect(() => {
    if (!celebrating) return;
    const timer = setTimeout(() => change({ celebrating: false }), MEADOW_CELEBRATE_MS);
    return () => clearTimeout(timer);
  }, [celebrating]);

  return {
    reveal: reveal?.progress ? { id: reveal.id, progress: reveal.progress } : undefined,
    glow: glow ?? undefined,
    celebrating,
  };
}

function findReveal(
  { shown: before, reveal }: State,
  shown: ShownMeadow,
  reduceMotion: boolean,
): Reveal | null {
  // A first meadow or another week has nothing to compare with, so its plants appear at once.
  if (before?.week !== shown.week) return null;
  const known = new Set(before.placed.map(({ plant }) => plant.id));
  const ids = shown.placed.map(({ plant }) => plant.id);
  const [newcomer, another] = ids.filter((id) => !known.has(id));
  const held = reveal && ids.includes(reveal.id) ? reveal : null;
  // Without a newcomer, a reveal under way survives as long as its plant is still placed.
  if (!newcomer) return held;
  // Several at once simply stand there.
  if (another || (held && !held.hasStarted)) return null;
  return { id: newcomer, progress: reduceMotion ? null : new Animated.Value(0), hasStarted: false };
}
