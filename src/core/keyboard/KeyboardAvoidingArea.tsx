/*
 * Wraps its children in an animated view whose bottom padding follows the keyboard. Layout and a
 * changed keyboard inset renew the view's measured place in the window, and the motion value then
 * drives the padding between measurements. An area inside another owner of the inset stays
 * inactive, so that the room is not made twice.
 */
import { useLayoutEffect, useRef } from "react";
import { StyleSheet, type View, type ViewProps } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { getKeyboardOverlap } from "./keyboardGeometry";
import { KeyboardInsetOwnerContext, useHasKeyboardInsetOwner } from "./KeyboardInsetOwner";
import { useKeyboardGeometry } from "./useKeyboardGeometry";
import { useKeyboardMotion } from "./useKeyboardMotion";
import { useWindowSpan } from "./useWindowSpan";

interface Props extends ViewProps {
  enabled?: boolean;
}

/** Pads its lower edge by the part of it that the keyboard covers, frame by frame. */
export function KeyboardAvoidingArea({ enabled = true, style, onLayout, children, ...rest }: Props) {
  const hasOwner = useHasKeyboardInsetOwner();
  const isActive = enabled && !hasOwner;
  const view = useRef<View>(null);
  const keyboard = useKeyboardGeometry(isActive);
  const motion = useKeyboardMotion(isActive);
  const [span, measure] = useWindowSpan(view, isActive);

  // Lets the effect on the inset call the newest `measure` without depending on it. The effect
  // that fills the ref must stand before the one that reads it, as they run in this order.
  const remeasure = useRef(measure);
  useLayoutEffect(() => {
    remeasure.current = measure;
  });
  useLayoutEffect(() => {
    if (keyboard.inset > 0) remeasure.current();
  }, [keyboard.inset]);

  const ownPadding = getBottomPadding(style);
  const bottom = span?.bottom ?? null;
  // The keyboard's lower edge, from which each frame gets its top. With a top of 500 and an inset
  // of 300 it is 800, so at an inset of 120 the top is 680.
  const rootHeight = keyboard.top + keyboard.inset;
  const padding = useAnimatedStyle(() => {
    if (!isActive) return {};
    // Until the first measurement there is no edge to compare, so the view keeps its own padding.
    if (bottom === null) return { paddingBottom: ownPadding };
    const inset = motion.get();
    const overlap = getKeyboardOverlap(bottom, { inset, top: rootHeight - inset });
    // The larger one wins; a sum would leave a gap above the keyboard.
    return { paddingBottom: Math.max(ownPadding, overlap) };
  });

  return (
    <KeyboardInsetOwnerContext value={isActive || hasOwner}>
      <Animated.View
        {...rest}
        ref={view}
        collapsable={false}
        style={[style, padding]}
        onLayout={(event) => {
          measure();
          onLayout?.(event);
        }}
      >
        {children}
      </Animated.View>
    </KeyboardInsetOwnerContext>
  );
}

function getBottomPadding(style: ViewProps["style"]): number {
  const { paddingBottom, paddingVertical, padding } = StyleSheet.flatten(style) ?? {};
  // The most specific number wins: a `paddingVertical` of 12 beats a `padding` of 8. Values that
  // are not numbers are passed over.
  const own = [paddingBottom, paddingVertical, padding].find((value) => typeof value === "number");
  return typeof own === "number" ? own : 0;
}
