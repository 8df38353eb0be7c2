import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Animated, Easing } from "react-native";
import { useNativeDriver } from "@/platform/view/animation";

export function glide(
  value: Animated.Value,
  toValue: number,
  duration: number,
  easing = Easing.inOut(Easing.ease),
) {
  return Animated.timing(value, { toValue, duration, easing, isInteraction: false, useNativeDriver });
}

/** Up to 1 and back to 0. */
export function sway(value: Animated.Value, upMs: number, downMs = upMs, easing?: (time: number) => number) {
  return Animated.sequence([glide(value, 1, upMs, easing), glide(value, 0, downMs, easing)]);
}

/** A value that rests at 0 and plays `motion` once for each new `occasion`; without one it stands still. */
export function useMotion(
  occasion: string | number | null,
  motion: (value: Animated.Value) => Animated.CompositeAnimation,
): Animated.Value {
  const [value] = useState(() => new Animated.Value(0));
  const create = useEffectEvent(motion);
  useEffect(() => {
    if (occasion === null) return;
    const running = create(value);
    running.start();
    return () => {
      running.stop();
      value.setValue(0);
    };
  }, [occasion, value]);
  return value;
}

/** A value that follows `target`; `duration` may depend on where it comes from. */
export function useEased(
  target: number,
  duration: number | ((from: number) => number),
  easing?: (time: number) => number,
): Animated.Value {
  const [value] = useState(() => new Animated.Value(target));
  const last = useRef(target);
  const create = useEffectEvent((from: number) =>
    glide(value, target, typeof duration === "number" ? duration : duration(from), easing),
  );
  useEffect(() => {
    if (last.current === target) return;
    create(last.current).start();
    last.current = target;
  }, [target]);
  useEffect(() => () => value.stopAnimation(), [value]);
  return value;
}

/** True for `ms` after each change of `value` that happens while `counts`. */
export function useAfterChange(value: unknown, ms: number, counts = true): boolean {
  const [last, setLast] = useState({ value, isRecent: false });
  if (last.value !== value) setLast({ value, isRecent: counts });
  useEffect(() => {
    if (!last.isRecent) return;
    const timer = setTimeout(() => setLast({ ...last, isRecent: false }), ms);
    return () => clearTimeout(timer);
  }, [last, ms]);
  return last.isRecent;
}

export function between<T extends number | string>(
  value: Pick<Animated.Value, "interpolate">,
  from: T,
  to: T,
) {
  return value.interpolate({ inputRange: [0, 1], outputRange: [from, to] as number[] | string[] });
}
