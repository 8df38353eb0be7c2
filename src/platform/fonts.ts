import { Platform } from "react-native";

export { useFonts } from "expo-font";

/** iOS knows no generic family. */
export const monospaceFont: string = Platform.OS === "ios" ? "Menlo" : "monospace";
