import type { ViewStyle } from "react-native";

/** The keyboard would still reach what is only transparent. */
export const hiddenInPlace = { visibility: "hidden" } as ViewStyle;
