import type { ViewStyle } from "react-native";

/** Unseen and untouched, but still there: `display: "none"` would take a list's scroll position with it. */
export const hiddenInPlace: ViewStyle = { opacity: 0, pointerEvents: "none" };
