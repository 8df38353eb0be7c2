import { useEffect, useLayoutEffect, useState } from "react";
import { Animated } from "react-native";
import { Gesture } from "react-native-gesture-handler";
import { glide } from "@/companion/portrait/motions";
import type { PeekSide } from "@/companion/portrait/peekLayout";
import { clamp } from "@/core/clamp";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { motion } from "@/core/look/theme";
import { createSignal } from "@/core/state/signal";
import { holdPageWhileDragging } from "@/platform/view/dragHold";
import { getWindowSize, toWindowX } from "@/platform/view/window";

const TAKES_DRAG_AT = 8;

export interface EdgePlace {
  side: PeekSide;
  top: number;
}

interface Props {
  /** Where the figure rests. */
  place: EdgePlace;
  range: { top: number; bottom: number };
  still: boolean;
  /** Without it the figure can't be moved. */
  onDrop?(place: EdgePlace): void;
}

/** Lets a finger move the figure along the window's edges: past the middle it changes to the other one. */
export function usePeekDrag({ place, range, still, onDrop }: Props) {
  const [top] = useState(() => new Animated.Value(place.top));
  const [isHeld] = useState(() => createSignal(false));
  const [touchedAt] = useState(() => createSignal(0));
  const [heldSide, setHeldSide] = useState<PeekSide | null>(null);
  useEffect(() => holdPageWhileDragging(isHeld.get), [isHeld]);
  useLayoutEffect(() => {
    if (heldSide) return;
    const moving = glide(top, place.top, still ? 0 : motion.standard);
    moving.start();
    return () => moving.stop();
  }, [heldSide, place.top, still, top]);

  // The gesture's own translation leaves out the way that it took to begin.
  const under = (event: { absoluteX: number; absoluteY: number }): EdgePlace => ({
    side: toWindowX(event.absoluteX) < getWindowSize().width / 2 ? "left" : "right",
    top: clamp(place.top + event.absoluteY - touchedAt.get(), range.top, range.bottom),
  });
  /** Each touch zone needs a gesture of its own. */
  const createPan = () =>
    Gesture.Pan()
      .enabled(onDrop !== undefined)
      .minDistance(TAKES_DRAG_AT)
      .maxPointers(1)
      .runOnJS(true)
      .onBegin((event) => touchedAt.set(event.absoluteY))
      .onStart(() => {
        isHeld.set(true);
        selectionFeedback();
        setHeldSide(place.side);
      })
      .onUpdate((event) => {
        const finger = under(event);
        top.setValue(finger.top);
        setHeldSide(finger.side);
      })
      .onFinalize((event, isDropped) => {
        if (!isHeld.get()) return;
        isHeld.set(false);
        setHeldSide(null);
        if (isDropped) onDrop?.(under(event));
      });
  return { top, heldSide, createPan };
}
