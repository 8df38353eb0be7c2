import { asInteger } from "@/core/parse";
import { keyValueStore } from "@/platform/keyValue";

export const WHATS_NEW_SEEN_STORAGE_KEY = "@vererazu/whats-new-seen-v1";

export async function loadLastSeenWhatsNewRevision(): Promise<number | null> {
  return asInteger(Number(await keyValueStore.getItem(WHATS_NEW_SEEN_STORAGE_KEY)), 1);
}

export async function markWhatsNewRevisionSeen(revision: number): Promise<void> {
  if (asInteger(revision, 1) === null) throw new Error("Invalid What is New revision.");
  await keyValueStore.setItem(WHATS_NEW_SEEN_STORAGE_KEY, String(revision));
}
