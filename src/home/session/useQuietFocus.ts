import { useEffect, useState } from "react";
import { Animated, Easing } from "react-native";
import { usePresence } from "@/core/kit/usePresence";
import { useNativeDriver } from "@/platform/view/animation";

const FADE_MS = { usual: 620, reduced: 80 };
const CONTROLS_FADE_MS = 220;

/** How long the controls stay once nothing needs them any more, by what needed them last. */
const CONCEAL_AFTER_MS = { pause: 1500, typing: 2200 };

type ControlsNeed = keyof typeof CONCEAL_AFTER_MS | null;

interface Wishes {
  isWanted: boolean;
  /** What keeps the controls on the screen. */
  need: ControlsNeed;
  reduceMotion: boolean;
}

/**
 * The calm view of a session: the scene takes the screen, and a tap brings the controls back. It
 * lasts through pauses and breaks, so that nothing blinks when the timer changes.
 */
export function useQuietFocus({ isWanted, need, reduceMotion }: Wishes) {
  const [isOn, setOn] = useState(false);
  const [isShown, setShown] = useState(false);
  const [isRevealed, setRevealed] = useState(false);
  const [content] = useState(() => new Animated.Value(1));
  const [scene] = useState(() => new Animated.Value(0));
  const [controls] = useState(() => new Animated.Value(1));

  useEffect(() => {
    const fade = Animated.timing(scene, {
      toValue: isWanted ? 1 : 0,
      duration: reduceMotion ? FADE_MS.reduced : FADE_MS.usual,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    const start = setTimeout(() => {
      if (isWanted) {
        content.setValue(0);
        setOn(true);
      }
      setShown(false);
      fade.start(({ finished }) => {
        if (!finished) return;
        setShown(isWanted);
        if (isWanted) return;
        content.setValue(1);
        setOn(false);
        setRevealed(false);
      });
    }, 0);
    return () => {
      clearTimeout(start);
      fade.stop();
    };
  }, [content, isWanted, reduceMotion, scene]);

  const wanted = isOn ? need : null;
  const [held, setHeld] = useState<ControlsNeed>(null);
  if (wanted && wanted !== held) setHeld(wanted);
  useEffect(() => {
    if (wanted || !held) return;
    const timer = setTimeout(() => {
      setHeld(null);
      setRevealed(false);
    }, CONCEAL_AFTER_MS[held]);
    return () => clearTimeout(timer);
  }, [held, wanted]);

  const isQuiet = isOn || isWanted;
  const showsControls = !isQuiet || isRevealed || held !== null;
  useEffect(() => {
    const fade = Animated.timing(controls, {
      toValue: showsControls ? 1 : 0,
      duration: reduceMotion ? FADE_MS.reduced : CONTROLS_FADE_MS,
      useNativeDriver,
    });
    fade.start();
    return () => fade.stop();
  }, [controls, reduceMotion, showsControls]);

  return {
    /** From the moment it is wanted until its scene is gone. */
    isOn: isQuiet,
    isSettled: isOn === isWanted,
    /** The scene has come up fully. */
    isShown,
    showsControls,
    /** They have faded out, and must be out of every reach. */
    areControlsGone: !usePresence(showsControls, CONTROLS_FADE_MS),
    /** Opacities: of what rests round the timer, of the scene, and of the session's controls. */
    content,
    scene,
    controls,
    toggleControls() {
      if (isOn && !held) setRevealed(!isRevealed);
    },
  };
}
