import {
  downloadRemoteMedia,
  fetchRemoteMediaCatalog,
  readLocalRemoteMedia,
  remoteMediaDownload,
  removeRemoteMedia,
  removeRetiredRemoteMedia,
} from "@/core/media/remoteMedia";
import { loadMoodToFetch, noteQuickMoodDeleted } from "./lastQuickMood";
import { QUICK_MOOD_PLANS, type QuickMood, quickMoodMediaKeys } from "./quickMoodPlans";

/** The endings stay, since the moods share them. */
export async function removeQuickMoodMedia(mood: QuickMood): Promise<void> {
  await noteQuickMoodDeleted(mood).catch(() => undefined);
  await removeRemoteMedia(QUICK_MOOD_PLANS[mood].film);
  await removeRemoteMedia(QUICK_MOOD_PLANS[mood].voice);
}

/** Starts the downloads that the last chosen mood lacks, and does not wait for them. Never fails. */
export async function prefetchQuickReadinessFilm(): Promise<void> {
  await removeRetiredRemoteMedia();
  try {
    const mood = await loadMoodToFetch();
    if (!mood) return;
    const catalog = await fetchRemoteMediaCatalog();
    for (const key of quickMoodMediaKeys(mood)) {
      const item = catalog[key];
      if (!item || remoteMediaDownload(key)) continue;
      const stored = await readLocalRemoteMedia(key);
      if ((stored && stored.version >= item.version) || remoteMediaDownload(key)) continue;
      downloadRemoteMedia(key, item).promise.catch(() => undefined);
    }
  } catch {
    // The next visit tries again.
  }
}
