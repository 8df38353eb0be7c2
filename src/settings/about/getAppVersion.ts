import Constants from "expo-constants";

/** The version that the build was given; null without one. */
export function getAppVersion(): string | null {
  return Constants.expoConfig?.version?.trim() || null;
}
