import type { TextStyle } from "react-native";

export const balancedLines = { textWrapStyle: "balance" } as TextStyle;
