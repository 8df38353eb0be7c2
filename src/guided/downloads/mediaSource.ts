import { resolvePublicGuidedAsset } from "@/core/requests/premiumAsset";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import type { GuidedPlaybackState } from "@/guided/playback/playbackRecords";
import { findDownload } from "./guidedFiles";

export interface GuidedMediaSource {
  url: string;
  /** Milliseconds; null for an address that lasts. */
  expiresAt: number | null;
}

/** Where the server has the item's media. */
export async function resolveGuidedMediaSource(item: GuidedContentItem): Promise<GuidedMediaSource | null> {
  if (item.offlineOnly) return null;
  if (item.regionRestricted) return resolvePublicGuidedAsset(item.id, item.revision);
  const url = item.lesson?.mediaType === "video" ? item.lesson.videoUrl : item.audioUrl;
  return url ? { url, expiresAt: null } : null;
}

/** The download where there is one, else the server's. */
export async function findPlayableSource(item: GuidedContentItem, stored: GuidedPlaybackState | null) {
  const file = await findDownload(item, stored);
  return file ? { url: file.uri, expiresAt: null } : resolveGuidedMediaSource(item);
}
