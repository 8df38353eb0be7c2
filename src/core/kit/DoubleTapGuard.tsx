import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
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
