import { contentMediaBytes, type GuidedContentCatalog, isPublished } from "@/guided/catalog/guidedCatalog";
import { reconcileLessonDetails } from "@/guided/lesson/storedLessonDetails";
import { type GuidedPlaybackState, playbackRecords } from "@/guided/playback/playbackRecords";
import { cleanupGuidedContentDownloadDirectory } from "./guidedFiles";

/** Removes the positions, files and texts of whatever the catalog no longer offers. */
export async function reconcileDevice(catalog: GuidedContentCatalog): Promise<void> {
  const deleted = await cleanupGuidedContentDownloadDirectory(() =>
    reconcilePlaybackStateWithCatalog(catalog),
  );
  await removePlaybackDownloadsByUri(deleted);
  await reconcileLessonDetails(catalog);
}

/** Answers the files that stay, each with its expected size. */
async function reconcilePlaybackStateWithCatalog(catalog: GuidedContentCatalog) {
  const offered = catalog.items.filter(({ kind }) => isPublished(catalog, kind));
  const items = new Map(offered.map((item) => [item.id, item]));
  const withheld = new Set(isPublished(catalog, "lesson") ? catalog.unavailableRegionIds : []);
  const keptFiles = new Map<string, number | null>();

  await playbackRecords.update((records) => {
    if (records.size === 0) return records;
    const kept = new Map<string, GuidedPlaybackState>();
    for (const [id, record] of records) {
      const item = items.get(id);
      if (!item && !withheld.has(id)) continue;
      const isStale = item && record.downloadedRevision !== item.revision;
      kept.set(id, isStale ? withoutDownload(record) : record);
      if (record.downloadedUri && !isStale)
        keptFiles.set(record.downloadedUri, item ? contentMediaBytes(item) : null);
    }
    return kept;
  });
  return keptFiles;
}

async function removePlaybackDownloadsByUri(uris: readonly (string | undefined)[]) {
  if (uris.length === 0) return;
  await playbackRecords.update((records) => {
    const kept = new Map(records);
    for (const [id, record] of records)
      if (uris.includes(record.downloadedUri)) kept.set(id, withoutDownload(record));
    return kept;
  });
}

function withoutDownload({ positionSeconds }: GuidedPlaybackState): GuidedPlaybackState {
  return { positionSeconds };
}
