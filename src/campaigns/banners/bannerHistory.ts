/*
 * Keeps on the device which banners were closed, together with the server they belong to. Loading
 * reads the present record first and turns to the older list of dismissals only when there is
 * none, then writes the converted result at once. Both records are checked strictly on reading,
 * and both count only for the server they were saved for.
 */
import { isCampaignId, isTime } from "@/campaigns/records/campaignFields";
import { asFields } from "@/core/parse";
import { persistedApiSource, sameApiSource } from "@/core/requests/apiSource";
import { blankAsMissing } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";
import { keyValueStore } from "@/platform/keyValue";

export interface BannerHistoryEntry {
  /** The server's time. */
  closedAt: number;
  visit: string;
  permanent: boolean;
}

/** The latest closing of each banner. */
export type BannerHistory = Readonly<Record<string, BannerHistoryEntry>>;

export const BANNER_HISTORY_KEY = "@vererazu/image-banner-history-v2";
export const IMAGE_BANNER_STORAGE_KEY = "@vererazu/image-banner-dismissals-v1";

const record = createStrictRecord<{ version: 2; source: string; history: BannerHistory } | undefined>({
  key: BANNER_HISTORY_KEY,
  // Undefined, unlike a stored history without entries, tells the loader that nothing was saved
  // yet and the older list is still to be taken over.
  empty: () => undefined,
  parse(stored) {
    const fields = asFields(stored) ?? {};
    const history = asFields(fields.history);
    if (fields.version !== 2 || typeof fields.source !== "string" || !history) return null;
    // One bad entry refuses the whole history; dropping just that entry would bring back a banner
    // the user had closed.
    if (!Object.entries(history).every(([id, entry]) => isCampaignId(id) && isEntry(entry)))
      throw new Error("Invalid banner history entry");
    return { version: 2, source: fields.source, history: history as BannerHistory };
  },
  invalidCode: "Invalid banner history",
  version: 2,
  isExpendable: true,
  storage: blankAsMissing(keyValueStore),
});

/** Only ever read, to be taken over. */
const olderRecord = createStrictRecord<{ source: string; dismissed: string[] }>({
  key: IMAGE_BANNER_STORAGE_KEY,
  empty: () => ({ source: "", dismissed: [] }),
  parse(stored) {
    const { version, source, dismissed } = asFields(stored) ?? {};
    const isValid =
      version === 1 &&
      typeof source === "string" &&
      Array.isArray(dismissed) &&
      dismissed.every(isCampaignId);
    return isValid ? { source, dismissed } : null;
  },
  invalidCode: "Invalid image banner dismissals",
  isExpendable: true,
  storage: blankAsMissing(keyValueStore),
});

/** Another server's ids mean other banners, so its history counts as empty. */
export async function loadBannerHistory(base: string): Promise<BannerHistory> {
  const stored = await record.read();
  if (stored) return sameApiSource(stored.source, base) ? stored.history : {};
  const ids = await loadImageBannerDismissals(base);
  // The older list knew neither time nor visit. The permanent flag makes up for that, since the
  // dismissal check answers on it before it looks at the other two.
  const history = Object.fromEntries(ids.map((id) => [id, { closedAt: 0, visit: "", permanent: true }]));
  // Written even when there were no ids, so the older list is not consulted again. If the write
  // fails, the load fails too, and the next one repeats the takeover.
  await saveBannerHistory(base, history);
  return history;
}

export function saveBannerHistory(base: string, history: BannerHistory): Promise<void> {
  return record.write({ version: 2, source: persistedApiSource(base), history });
}

async function loadImageBannerDismissals(base: string): Promise<string[]> {
  const { source, dismissed } = await olderRecord.read();
  return sameApiSource(source, base) ? dismissed : [];
}

/**
 * A value that is no object yields no fields and so fails the type checks.
 */
function isEntry(entry: unknown): boolean {
  const { closedAt, visit, permanent } = asFields(entry) ?? {};
  return (
    isTime(closedAt) && typeof visit === "string" && visit.length <= 100 && typeof permanent === "boolean"
  );
}
