import type { ViewStyle } from "react-native";

/** Lays a view's children out from the left, whatever the device's language. */
export const leftToRight: ViewStyle = { direction: "ltr" };
