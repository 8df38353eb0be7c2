import type { ViewStyle } from "react-native";

/** A browser would show them through the transparent screen in front. */
export const inactiveScreenStyle: ViewStyle | null = { display: "none" };
