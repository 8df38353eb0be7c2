import type { TextStyle } from "react-native";

/** Makes a field of several lines as high as its text; a phone's does so by itself. */
export const growsWithText: TextStyle = {};
