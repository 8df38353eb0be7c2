/*
 * Keeps two records on the device: until when the reminder is put off, and the last policy answer.
 * Both carry a format version and the server they belong to, so a read for another server finds
 * nothing.
 */
import { asFields, asInteger, type Fields } from "@/core/parse";
import { persistedApiSource, sameApiSource } from "@/core/requests/apiSource";
import { createRecord, createStrictRecord } from "@/core/storage/record";
import type { StorePlatform } from "@/platform/installedApp";
import { type AppUpdate, parsePlatformUpdate } from "./appUpdatePolicy";

const OLDEST_CACHE_MS = 7 * 86_400_000;
/**
 * Forgives a clock that was set back slightly since the check; a stamp further ahead drops the
 * cache.
 */
const CLOCK_TOLERANCE_MS = 60_000;

const deferral = createStrictRecord<{ source: string; deferredUntil: number } | null>({
  key: "@vererazu/app-updates/reminder-v1",
  invalidCode: "Invalid update deferral",
  isExpendable: true,
  empty: () => null,
  // Another version or a malformed field reads as null, just like no record.
  parse(stored) {
    const { version, source, deferredUntil } = asFields(stored) ?? {};
    const until = asInteger(deferredUntil, 0);
    return version === 1 && typeof source === "string" && until !== null
      ? { source, deferredUntil: until }
      : null;
  },
  // Spreading null adds nothing, so an empty deferral becomes a bare version that parses back to
  // null.
  serialize: (held) => ({ version: 1, ...held }),
});

/** Until when the reminder is held back; 0 when it isn't. */
export async function loadUpdateDeferral(url: string): Promise<number> {
  const held = await deferral.read();
  return held && sameApiSource(held.source, url) ? held.deferredUntil : 0;
}

export function saveUpdateDeferral(url: string, deferredUntil: number): Promise<void> {
  return deferral.write({ source: persistedApiSource(url), deferredUntil });
}

const cache = createRecord<Fields>({
  key: "@vererazu/app-updates/policy-v1",
  empty: () => ({}),
  parse: asFields,
});

/** The answer of the last check, if it is recent and came from this server. */
export async function loadAppUpdateCache(url: string, platform: StorePlatform): Promise<AppUpdate | null> {
  const stored = await cache.read();
  const now = Date.now();
  const isRecent = asInteger(stored.checkedAt, now - OLDEST_CACHE_MS, now + CLOCK_TOLERANCE_MS) !== null;
  const isOwn = stored.version === 1 && sameApiSource(stored.source, url) && stored.platform === platform;
  // Null covers both a stored "no policy" and an unusable record. A recent record of this server
  // with a malformed update rejects instead, so callers have to handle that.
  return isRecent && isOwn ? parsePlatformUpdate(stored.update, platform) : null;
}

export function saveAppUpdateCache(
  url: string,
  platform: StorePlatform,
  update: AppUpdate | null,
): Promise<void> {
  return cache.write({
    version: 1,
    source: persistedApiSource(url),
    platform,
    update,
    checkedAt: Date.now(),
  });
}
