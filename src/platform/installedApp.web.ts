import Constants from "expo-constants";
import type { StorePlatform } from "./installedApp";

/** A browser follows the Android build. */
export function storePlatform(): StorePlatform {
  return "android";
}

/** Nothing is installed here: it is the version that the build was given. */
export function installedAppVersion(): string | null {
  return Constants.expoConfig?.version ?? null;
}
