/*
 * Checks an update policy of unknown shape and answers questions about it. parseAppUpdate tests
 * the envelope and hands one platform's entry to parsePlatformUpdate, which also reads entries
 * back from the cache. The questions are pure functions: the caller passes in the installed
 * version, the deferral and the time, and a missing policy or version answers false.
 */
import { asFields } from "@/core/parse";
import type { StorePlatform } from "@/platform/installedApp";
import { isAppVersion, isNewerAppVersion } from "./appVersion";
import { isAppStoreUrl } from "./isAppStoreUrl";

export const UPDATE_CHECK_INTERVAL_MS = 6 * 3_600_000;
export const UPDATE_REMINDER_DELAY_MS = 7 * 86_400_000;

/** What the maker recommends and requires on one platform. */
export interface AppUpdate {
  recommendedVersion: string;
  minimumVersion: string | null;
  description: string;
  storeUrl: string;
}

/** Null when the platform has no policy; throws for a document that breaks a rule. */
export function parseAppUpdate(document: unknown, platform: StorePlatform): AppUpdate | null {
  const fields = asFields(document);
  const platforms = asFields(fields?.platforms);
  if (fields?.schemaVersion !== 1 || !platforms) throw new Error("Invalid app update response");
  return parsePlatformUpdate(platforms[platform], platform);
}

export function parsePlatformUpdate(entry: unknown, platform: StorePlatform): AppUpdate | null {
  // Only an explicit null means "no policy". A platform left out of the document arrives as
  // undefined and ends in the throw below.
  if (entry === null) return null;
  const { recommendedVersion, minimumVersion = null, description, storeUrl } = asFields(entry) ?? {};
  if (
    !isAppVersion(recommendedVersion) ||
    !isDescription(description) ||
    !isAppStoreUrl(storeUrl, platform)
  ) {
    throw new Error("Invalid platform update");
  }
  if (minimumVersion !== null && !isAppVersion(minimumVersion)) throw new Error("Invalid minimum version");
  return { recommendedVersion, minimumVersion, description, storeUrl };
}

/** One short paragraph of plain text. */
function isDescription(value: unknown): value is string {
  // The limit counts UTF-16 units, so an emoji outside the basic plane uses two of the 240.
  if (typeof value !== "string" || !value.trim() || value.length > 240) return false;
  // Line breaks and tabs sort below the space, so they are refused along with angle brackets.
  return ![...value].some((character) => character < " " || character === "<" || character === ">");
}

export function isUpdateAvailable(update: AppUpdate | null, installedVersion: string | null): boolean {
  return isNewerAppVersion(update?.recommendedVersion, installedVersion);
}

export function isUpdateReminderDue(
  update: AppUpdate | null,
  installedVersion: string | null,
  deferredUntil: number,
  now: number,
): boolean {
  // The moment deferredUntil itself is already due, and 0 means never put off.
  return isUpdateAvailable(update, installedVersion) && now >= deferredUntil;
}

export function isUpdateRequired(update: AppUpdate | null, installedVersion: string | null): boolean {
  // The minimum itself is enough: 1.5.0 installed with a minimum of 1.5.0 gives false.
  return isNewerAppVersion(update?.minimumVersion, installedVersion);
}
