import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { DOUBLE_TAP_MS } from "./doubleTap";

/** True for a moment after a dialog has come or gone; `DoubleTapGuard` then lies over everything. */
export function useDoubleTapGuard(visible: boolean): boolean {
  const [settled, setSettled] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(visible), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [visible]);
  return settled !== visible;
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
