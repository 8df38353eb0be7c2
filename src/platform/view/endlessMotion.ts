import { useEffect, useEffectEvent, useState } from "react";
import { Animated, Easing, type ViewStyle } from "react-native";

/** A value of the view at rest, and at the far end of its movement. */
export type Ends = readonly [atRest: number, farthest: number];

export interface EndlessMotion {
  /** One round, after which the next begins. */
  roundMs: number;
  /** How far the view is from its rest at each share of a round, from 0 to 1. */
  curve(share: number): number;
  opacity?: Ends;
  scale?: Ends;
  scaleX?: Ends;
  scaleY?: Ends;
  translateY?: Ends;
  /** In degrees. */
  rotate?: Ends;
}

export type MovingStyle = Animated.WithAnimatedObject<ViewStyle>;

/** The style of an animated view that moves while `moves`; with `easeMs` that sets in and dies away slowly. */
export type UseEndlessMotion = (moves: boolean, easeMs?: number) => MovingStyle;

const SHARES = Array.from({ length: 41 }, (_, step) => step / 40);

/** A movement without end, which goes on apart from the script. Made once for all views that move so. */
export function createEndlessMotion(motion: EndlessMotion): UseEndlessMotion {
  const { roundMs, curve, opacity, scale = [1, 1], scaleX = scale, scaleY = scale } = motion;
  const { translateY = [0, 0], rotate = [0, 0] } = motion;
  const course = { inputRange: SHARES, outputRange: SHARES.map(curve) };
  return function useEndlessMotion(moves, easeMs = 0) {
    const [share] = useState(() => new Animated.Value(0));
    const [level] = useState(() => new Animated.Value(0));
    const ease = useEffectEvent(() => glide(level, Number(moves), easeMs));
    useEffect(() => {
      if (!moves) return ease().start(({ finished }) => finished && share.stopAnimation());
      share.setValue(0);
      Animated.loop(glide(share, 1, roundMs)).start();
      ease().start();
    }, [moves, share]);
    useEffect(
      () => () => {
        level.stopAnimation();
        share.stopAnimation();
      },
      [level, share],
    );

    const distance = Animated.multiply<number>(level, share.interpolate(course));
    const between = (ends: Ends) => distance.interpolate({ inputRange: [0, 1], outputRange: [...ends] });
    const turn = { inputRange: [0, 1], outputRange: rotate.map((degrees) => `${degrees}deg`) };
    return {
      ...(opacity && { opacity: between(opacity) }),
      transform: [
        { translateY: between(translateY) },
        { rotate: distance.interpolate(turn) },
        { scaleX: between(scaleX) },
        { scaleY: between(scaleY) },
      ],
    };
  };
}

function glide(value: Animated.Value, toValue: number, duration: number) {
  const easing = Easing.linear;
  return Animated.timing(value, { toValue, duration, easing, isInteraction: false, useNativeDriver: true });
}
