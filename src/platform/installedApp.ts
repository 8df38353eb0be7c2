import { nativeApplicationVersion } from "expo-application";
import { Platform } from "react-native";

export type StorePlatform = "android" | "ios";

/** Whose store the app comes from. */
export function storePlatform(): StorePlatform {
  return Platform.OS === "ios" ? "ios" : "android";
}

/** As the system knows it. */
export function installedAppVersion(): string | null {
  return nativeApplicationVersion;
}
