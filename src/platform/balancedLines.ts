import type { TextStyle } from "react-native";

/** Goes with `textBreakStrategy="balanced"`, which is all that a phone needs. */
export const balancedLines: TextStyle = {};
