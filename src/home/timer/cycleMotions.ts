/*
 * Holds the motions of the strip of rounds as hooks that hand out animated values. Each hook keeps
 * what it last saw in a ref and starts when that differs, so mounting by itself plays nothing
 * except the endless pulses, which have their own switch elsewhere. With reduced motion the settle
 * jumps to its end and the other one-off motions shrink to 80 ms.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { Animated, Easing } from "react-native";
import { useNativeDriver } from "@/platform/view/animation";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { outwards } from "@/platform/view/motionCurves";
import { type CycleSnapshot, startsNewCycle } from "./cycleStations";

const SHORT_MS = 80;

function move(value: Animated.Value, toValue: number, duration: number, easing: (value: number) => number) {
  return Animated.timing(value, { toValue, duration, easing, useNativeDriver });
}

/**
 * Shared by both pulses, so ring and bar beat at the same pace; the ring adds a scale.
 */
const pulse = { roundMs: 1400, curve: outwards, opacity: [0.55, 0] } as const;

/** Of the ring round the running round, and of the bar between two rounds while the user rests. */
export const useRingPulse = createEndlessMotion({ ...pulse, scale: [1, 1.45] });
export const useRestPulse = createEndlessMotion(pulse);

/** Runs to 1 whenever `key` becomes another one. */
export function useCycleSettle(key: string, reduceMotion: boolean): Animated.Value {
  const [settle] = useState(() => new Animated.Value(1));
  const seen = useRef(key);
  useEffect(() => {
    // Stops the first run, and later ones caused by `reduceMotion` alone.
    if (seen.current === key) return;
    seen.current = key;
    if (reduceMotion) return settle.setValue(1);
    settle.setValue(0);
    const animation = move(settle, 1, 420, Easing.out(Easing.cubic));
    animation.start();
    // A motion cut short by a new key or by unmounting ends at 1, so nothing stays drawn halfway.
    return () => {
      animation.stop();
      settle.setValue(1);
    };
  }, [key, reduceMotion, settle]);
  return settle;
}

/** A ring on the round that has just been completed, and a glow over the strip after the last one. */
export function useCompletionFlash(
  signal: number,
  currentRound: number,
  totalRounds: number,
  reduceMotion: boolean,
) {
  const [flash] = useState(() => new Animated.Value(0));
  const [glow] = useState(() => new Animated.Value(0));
  const [flashingRound, setFlashingRound] = useState<number | null>(null);
  // Starts at the current signal, so a strip mounted after a completion does not replay it.
  const seen = useRef(signal);

  useEffect(() => {
    // Zero stands for no completion yet. The comparison matters because the effect also runs when
    // the round or the total changes.
    if (signal === 0 || signal === seen.current) return;
    seen.current = signal;
    // Remembers the round of this moment, as `currentRound` may move on while the ring is still
    // fading.
    setFlashingRound(currentRound);
    flash.setValue(0);
    // `setValue` above ends a flash still under way with `finished` false, so its callback does
    // not clear the newer round.
    move(flash, 1, reduceMotion ? SHORT_MS : 520, Easing.out(Easing.cubic)).start(({ finished }) => {
      if (finished) setFlashingRound(null);
    });
    if (currentRound !== totalRounds) return;
    glow.setValue(0);
    move(glow, 1, reduceMotion ? SHORT_MS : 900, Easing.out(Easing.cubic)).start();
  }, [currentRound, flash, glow, reduceMotion, signal, totalRounds]);

  // Kept apart from the effect above: a cleanup there would cut the flash off as soon as
  // `currentRound` changes.
  useEffect(
    () => () => {
      flash.stopAnimation();
      glow.stopAnimation();
    },
    [flash, glow],
  );
  return { flash, glow, flashingRound };
}

/** Keeps the finished cycle on screen while the strip dims, and shows the fresh one as it comes back. */
export function useCycleChange(current: CycleSnapshot, reduceMotion: boolean) {
  const [opacity] = useState(() => new Animated.Value(1));
  const [held, setHeld] = useState<CycleSnapshot | null>(null);
  const previous = useRef(current);

  // A layout effect, so the old cycle is held before the browser or the device paints; otherwise
  // the fresh one would show for a moment at full opacity.
  useLayoutEffect(() => {
    const last = previous.current;
    previous.current = current;
    if (!startsNewCycle(last, current)) return;
    setHeld(last);
    opacity.setValue(1);
    const easing = Easing.inOut(Easing.quad);
    // Dims to 0.18, swaps the drawing at the darkest point and comes back: 280 and 340 ms, or
    // twice 80.
    move(opacity, 0.18, reduceMotion ? SHORT_MS : 280, easing).start(({ finished }) => {
      if (!finished) return;
      setHeld(null);
      move(opacity, 1, reduceMotion ? SHORT_MS : 340, easing).start();
    });
  }, [current, opacity, reduceMotion]);

  useEffect(() => () => opacity.stopAnimation(), [opacity]);
  return { opacity, drawn: held ?? current };
}
