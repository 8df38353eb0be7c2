import type { TextStyle } from "react-native";

/** A browser's styles refuse `direction`, and know it by this name. */
export const leftToRight: TextStyle = { writingDirection: "ltr" };
