import type { ViewStyle } from "react-native";

/** A phone takes the screens behind the front one out of the picture by itself. */
export const inactiveScreenStyle: ViewStyle | null = null;
