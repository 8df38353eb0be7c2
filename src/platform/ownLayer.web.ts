import type { ViewStyle } from "react-native";

/** A browser would paint it again in every frame, with all that lies over it. */
export const ownLayer = { willChange: "transform" } as ViewStyle;
