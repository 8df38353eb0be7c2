import type { TextStyle } from "react-native";

/** A browser that does not know this keeps two lines, and scrolls inside them. */
export const growsWithText = { fieldSizing: "content" } as TextStyle;
