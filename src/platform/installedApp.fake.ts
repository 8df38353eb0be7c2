/*
 * Both functions read one mutable object when called, so a change to `installedApp` shows in the
 * next answer.
 */
import type { StorePlatform } from "./installedApp";

export const installedApp: { platform: StorePlatform; version: string | null } = {
  platform: "android",
  version: "1.0.0",
};

export const storePlatform = () => installedApp.platform;
export const installedAppVersion = () => installedApp.version;
