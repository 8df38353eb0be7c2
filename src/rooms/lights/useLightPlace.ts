/*
 * Keeps a light's layout at its first slot and turns each later slot into a translation and a
 * scale relative to it. One effect compares the new target with the last and chooses a jump, a
 * glide or a hop, which is a fade out, a move while unseen and a fade in. The target and the
 * running hop live in refs, so a timer set earlier still reads the newest place.
 */
import { useEffect, useRef, useState } from "react";
import { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";

const IN_PLACE_MS = 500;
const GLIDE_MS = 1400;
export const HOP_OUT_MS = 240;
export const HOP_IN_MS = 420;

/**
 * A light is laid out once, at its home slot, and reaches every later one by a transform: it glides
 * to a place of the same kind, and fades over to one of another kind.
 */
export function useLightPlace(slot: LakeSlot, placeKind: string, motion: boolean, inPlace: boolean) {
  const [home] = useState(slot);
  // Frozen at mount, like the home, so later changes of inPlace or motion cannot start this fade
  // again.
  const [fadesIn] = useState(inPlace && motion);
  const opacity = useSharedValue(fadesIn ? 0 : 1);
  const left = useSharedValue(0);
  const top = useSharedValue(0);
  const scale = useSharedValue(1);
  const { x, y, size } = slot;
  const target = useRef({ x, y, size, placeKind });
  const hop = useRef<{ phase: "out" | "in"; timer: ReturnType<typeof setTimeout> } | null>(null);

  useEffect(() => {
    if (fadesIn) opacity.set(withTiming(1, { duration: IN_PLACE_MS, easing: Easing.inOut(Easing.quad) }));
    return () => clearTimeout(hop.current?.timer);
  }, [fadesIn, opacity]);

  useEffect(() => {
    const last = target.current;
    // Stored before the early returns, because a pending land reads its destination from here.
    target.current = { x, y, size, placeKind };
    if (last.x === x && last.y === y && last.size === size) return;
    // Offsets are relative to the home: going from size 40 to 30 gives a scale of 0.75. Without an
    // argument the values jump.
    function move(way = (value: number) => value) {
      left.set(way(target.current.x - home.x));
      top.set(way(target.current.y - home.y));
      scale.set(way(target.current.size / home.size));
    }
    function land() {
      move();
      opacity.set(withTiming(1, { duration: HOP_IN_MS, easing: Easing.out(Easing.quad) }));
      hop.current = { phase: "in", timer: setTimeout(() => (hop.current = null), HOP_IN_MS) };
    }
    // A hop that is fading out lands at the newest place.
    if (motion && hop.current?.phase === "out") return;
    // Stops the timer of a fade in, which would otherwise clear the record of the hop that may
    // start next.
    clearTimeout(hop.current?.timer);
    if (!motion) {
      hop.current = null;
      move();
      opacity.set(1);
    } else if (placeKind !== last.placeKind || hop.current) {
      // A light still fading in also hops again, even to a place of the same kind.
      opacity.set(withTiming(0, { duration: HOP_OUT_MS, easing: Easing.in(Easing.quad) }));
      hop.current = { phase: "out", timer: setTimeout(land, HOP_OUT_MS) };
    } else {
      move((value) => withTiming(value, { duration: GLIDE_MS, easing: Easing.inOut(Easing.cubic) }));
    }
  }, [home, left, motion, opacity, placeKind, scale, size, top, x, y]);

  const placeStyle = useAnimatedStyle(() => ({
    opacity: opacity.get(),
    transform: [{ translateX: left.get() }, { translateY: top.get() }, { scale: scale.get() }],
  }));
  return { home, placeStyle };
}
