/*
 * Holds the motions of the dial as three independent hooks: a cross-fade between two looks,
 * breathing and settling, and a single nudge of the knob. Each keeps its animated value for the
 * life of the component or of one run, starts it from an effect and stops it in the cleanup.
 * Callers get animated values, styles or plain state to draw with.
 */
import { useEffect, useRef, useState } from "react";
import { Animated, Easing } from "react-native";
import { clamp } from "@/core/clamp";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { useNativeDriver } from "@/platform/view/animation";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";

const useDialBreath = createEndlessMotion({
  roundMs: 3000,
  curve: thereAndBack,
  opacity: [1, 0.82],
  scale: [1, 1.008],
});
const SETTLE_MS = 1150;

const HINT_DELAY_MS = 900;
const HINT_NUDGE = 0.045;
const HINT_OUT_MS = 340;
const HINT_BACK_MS = 480;
/** From here on there is no room to nudge forward. */
const HINT_TURNS_BACK_AT = 0.94;

/** Passes between the two looks of the dial; a look is dropped only once the other is fully there. */
export function useDialLook(isQuiet: boolean, reduceMotion: boolean) {
  const [quietness] = useState(() => new Animated.Value(isQuiet ? 1 : 0));
  // True or false names the only look still drawn; null means a fade is under way and both are
  // drawn.
  const [settled, setSettled] = useState<boolean | null>(isQuiet);
  // Set while rendering, so the incoming look is already there when the effect starts the fade.
  // The null check keeps this from repeating.
  if (settled !== null && settled !== isQuiet) setSettled(null);

  useEffect(() => {
    const fade = Animated.timing(quietness, {
      toValue: isQuiet ? 1 : 0,
      duration: reduceMotion ? 80 : 480,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    fade.start(({ finished }) => {
      // A fade stopped by the cleanup reports finished as false, so settled stays null until a
      // later fade arrives.
      if (finished) setSettled(isQuiet);
    });
    return () => fade.stop();
  }, [isQuiet, quietness, reduceMotion]);

  return { quietness, drawsStandard: settled !== true, drawsQuiet: settled !== false };
}

/** The dial breathes while the timer is paused, and settles when it stops being adjustable. */
export function useDialPresence(isBreathing: boolean, disabled: boolean, reduceMotion: boolean) {
  const powerSaving = usePowerSaving();
  const [settle] = useState(() => new Animated.Value(1));
  const wasDisabled = useRef(disabled);

  const breathing = useDialBreath(isBreathing && !reduceMotion && !powerSaving);

  useEffect(() => {
    // Only the change from enabled to disabled counts; a dial that is disabled when it mounts does
    // not settle.
    const hasStopped = disabled && !wasDisabled.current;
    wasDisabled.current = disabled;
    if (!hasStopped) return;
    settle.setValue(0);
    const animation = Animated.timing(settle, {
      toValue: 1,
      duration: SETTLE_MS,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    animation.start();
    return () => {
      animation.stop();
      // Without this, a dial enabled again halfway would stay dim and small.
      settle.setValue(1);
    };
  }, [disabled, settle]);

  // Starts at opacity 0.24 and scale 0.94, swells slightly past full size at 0.72, and rests at 1.
  const settling = {
    opacity: settle.interpolate({ inputRange: [0, 0.45, 1], outputRange: [0.24, 0.78, 1] }),
    transform: [{ scale: settle.interpolate({ inputRange: [0, 0.72, 1], outputRange: [0.94, 1.018, 1] }) }],
  };
  return { breathing, settling };
}

/** Nudges the knob once to show a new user that it turns. Gives its place meanwhile, else null. */
export function useFirstUseHint(isWanted: boolean, progress: number) {
  const [hint, setHint] = useState<number | null>(null);
  const hasPlayed = useRef(false);
  // Kept in a ref so that a change of progress does not restart the delay, yet the nudge starts
  // from the current place.
  const latestProgress = useRef(progress);
  useEffect(() => void (latestProgress.current = progress), [progress]);
  const stop = useRef(() => {});

  useEffect(() => {
    if (!isWanted || hasPlayed.current) return;
    // Marked when the delay begins, so a hint called off before it moved is not tried again.
    hasPlayed.current = true;
    let movement: Animated.CompositeAnimation | null = null;
    const timer = setTimeout(() => {
      const start = clamp(latestProgress.current, 0, 1);
      // From 0.5 the knob goes to 0.545 and back; from 0.95 it goes to 0.905 instead.
      const nudge = start >= HINT_TURNS_BACK_AT ? -HINT_NUDGE : HINT_NUDGE;
      const position = new Animated.Value(start);
      position.addListener(({ value }) => setHint(value));
      const move = (toValue: number, duration: number, easing: (value: number) => number) =>
        Animated.timing(position, { toValue, duration, easing, useNativeDriver: false });
      movement = Animated.sequence([
        move(clamp(start + nudge, 0, 1), HINT_OUT_MS, Easing.out(Easing.cubic)),
        move(start, HINT_BACK_MS, Easing.inOut(Easing.cubic)),
      ]);
      // This also runs when the movement is stopped, so the hint returns to null either way.
      movement.start(() => {
        position.removeAllListeners();
        setHint(null);
      });
    }, HINT_DELAY_MS);
    // Covers both stages: before the delay ends there is only the timer to clear, afterwards only
    // the movement to stop.
    stop.current = () => {
      clearTimeout(timer);
      movement?.stop();
    };
    return () => stop.current();
  }, [isWanted]);

  return { hint, stopHint: () => stop.current() };
}
