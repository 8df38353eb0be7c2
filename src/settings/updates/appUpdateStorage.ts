import { createQueue } from "@/core/async/queue";
import { asFields, asInteger, type Fields } from "@/core/parse";
import { persistedApiSource, sameApiSource } from "@/core/requests/apiSource";
import { createRecord } from "@/core/storage/record";
import type { StorePlatform } from "@/platform/installedApp";
import { keyValueStore } from "@/platform/keyValue";
import { type AppUpdate, parsePlatformUpdate } from "./appUpdatePolicy";

const DEFERRAL_KEY = "@vererazu/app-updates/reminder-v1";
const OLDEST_CACHE_MS = 7 * 86_400_000;
const CLOCK_TOLERANCE_MS = 60_000;

// Not a record: a damaged deferral fails the read, which keeps the reminder quiet, yet may be written over.
const deferralWrites = createQueue();

/** Until when the reminder is held back; 0 when it isn't. */
export async function loadUpdateDeferral(url: string): Promise<number> {
  const text = await keyValueStore.getItem(DEFERRAL_KEY);
  if (text === null) return 0;
  const stored = asFields(JSON.parse(text));
  const deferredUntil = asInteger(stored?.deferredUntil, 0);
  if (stored?.version !== 1 || typeof stored.source !== "string" || deferredUntil === null) {
    throw new Error("Invalid update deferral");
  }
  return sameApiSource(stored.source, url) ? deferredUntil : 0;
}

export function saveUpdateDeferral(url: string, deferredUntil: number): Promise<void> {
  const text = JSON.stringify({ version: 1, source: persistedApiSource(url), deferredUntil });
  return deferralWrites(() => keyValueStore.setItem(DEFERRAL_KEY, text));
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
