import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { type GestureResponderEvent, StyleSheet, View } from "react-native";
import { useSignal } from "@/core/state/signal";
import { getWindowRect, toWindowX } from "@/platform/view/window";
import { DOUBLE_TAP_MS, touch } from "./doubleTap";

/** True for as long as the touch that changed the value may still become a double tap. */
export function useJustChanged<T>(value: T, before = value): boolean {
  const [settled, setSettled] = useState(before);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    // Not before the change is drawn: until then a slow browser keeps the second half waiting.
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => setSettled(value), DOUBLE_TAP_MS);
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [value]);
  return settled !== value;
}

/** True for a moment after a dialog has come or gone; `DoubleTapGuard` then lies over everything. */
export function useDoubleTapGuard(visible: boolean): boolean {
  return useJustChanged(visible, false);
}

/**
 * Where the second half of a double tap ends. Otherwise it would close the dialog that the first
 * half has opened, or press what lay under the one that the first half has closed.
 */
export function DoubleTapGuard() {
  return (
    <View onStartShouldSetResponder={always} style={StyleSheet.absoluteFill} testID="double-tap-guard" />
  );
}

function always() {
  return true;
}

/** Both halves of a double tap touch within this distance; a quick press elsewhere is one of its own. */
const REACH = 44;
/** The longest time from one half's touch to the other's: the finger stays down for some 100 ms. */
const LONGEST_MS = DOUBLE_TAP_MS + 100;

/** Asked at the start of every touch, which it never takes. */
export function noteTouch({ nativeEvent }: GestureResponderEvent): false {
  const { pageX, pageY, timestamp } = nativeEvent;
  touch.set({ x: toWindowX(pageX), y: pageY, time: timestamp, heardAt: Date.now() });
  return false;
}

/** Covers only the place of the last touch. For content that changes at once, and then stands still. */
export function FingerGuard() {
  const area = useRef<View>(null);
  const [first] = useState(touch.get);
  const [place, setPlace] = useState({ left: first.x - REACH, top: first.y - REACH });
  useLayoutEffect(() => {
    const { x, y } = getWindowRect(area.current) ?? { x: 0, y: 0 };
    setPlace({ left: first.x - x - REACH, top: first.y - y - REACH });
  }, [first]);
  // On a slow device it comes late, and stays for too long. A browser then presses what lies below.
  const isNewPress = useSignal(touch, ({ time }) => time - first.time > LONGEST_MS);
  if (isNewPress) return null;
  return (
    <View ref={area} pointerEvents="box-none" style={StyleSheet.absoluteFill}>
      <View style={[styles.finger, place]}>
        <DoubleTapGuard />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  finger: { position: "absolute", width: 2 * REACH, height: 2 * REACH },
});
