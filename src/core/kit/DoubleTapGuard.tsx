import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { type GestureResponderEvent, StyleSheet, View } from "react-native";
import { getWindowRect, toWindowX } from "@/platform/view/window";
import { DOUBLE_TAP_MS } from "./doubleTap";

/** True for as long as the touch that changed the value may still become a double tap. */
export function useJustChanged<T>(value: T, before = value): boolean {
  const [settled, setSettled] = useState(before);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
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
let touch = { x: 0, y: 0 };

/** Asked at the start of every touch, which it never takes. */
export function noteTouch({ nativeEvent }: GestureResponderEvent): false {
  touch = { x: toWindowX(nativeEvent.pageX), y: nativeEvent.pageY };
  return false;
}

/** Covers only the place of the last touch. For content that changes at once, and then stands still. */
export function FingerGuard() {
  const area = useRef<View>(null);
  const [place, setPlace] = useState({ left: touch.x - REACH, top: touch.y - REACH });
  useLayoutEffect(() => {
    const { x, y } = getWindowRect(area.current) ?? { x: 0, y: 0 };
    setPlace({ left: touch.x - x - REACH, top: touch.y - y - REACH });
  }, []);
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
