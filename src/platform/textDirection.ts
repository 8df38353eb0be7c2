import { Platform } from "react-native";

/** Android lays a line out by its first letter, whatever direction its style names. */
export const lineFollowsFirstLetter: boolean = Platform.OS === "android";
