import {
  contentMediaBytes,
  findItem,
  type GuidedContentCatalog,
  type GuidedContentItem,
  isPublished,
} from "@/guided/catalog/guidedCatalog";
import { reconcileLessonDetails } from "@/guided/lesson/storedLessonDetails";
import { NO_DOWNLOAD, playbackRecords } from "@/guided/playback/playbackRecords";
import { cleanupGuidedContentDownloadDirectory, isOfItem } from "./guidedFiles";

/** Removes the files and texts of whatever the catalog no longer offers. The positions stay. */
export async function reconcileDevice(catalog: GuidedContentCatalog): Promise<void> {
  const deleted = await cleanupGuidedContentDownloadDirectory(() =>
    reconcilePlaybackStateWithCatalog(catalog),
  );
  await removePlaybackDownloadsByUri(deleted);
  await reconcileLessonDetails(catalog);
}

/** Answers the files that stay, each with its expected size. */
async function reconcilePlaybackStateWithCatalog(catalog: GuidedContentCatalog) {
  // A list that is hidden or empty for a while says nothing of what was in it.
  const tells = (kind: GuidedContentItem["kind"]) =>
    isPublished(catalog, kind) && catalog.items.some((item) => item.kind === kind);
  const keptFiles = new Map<string, number | null>();
  for (const [id, record] of await playbackRecords.read()) {
    const { downloadedUri, downloadedRevision, downloadedKind } = record;
    if (!downloadedUri) continue;
    const item = findItem(catalog, id);
    const isWithdrawn =
      !catalog.unavailableRegionIds?.includes(id) &&
      (downloadedKind ? tells(downloadedKind) : tells("lesson") && tells("meditation"));
    if (item ? isOfItem(item, record) : !isWithdrawn)
      keptFiles.set(
        downloadedUri,
        item && item.revision === downloadedRevision ? contentMediaBytes(item) : null,
      );
  }
  return keptFiles;
}

async function removePlaybackDownloadsByUri(uris: readonly (string | undefined)[]) {
  if (uris.length === 0) return;
  await playbackRecords.update((records) => {
    const kept = new Map(records);
    for (const [id, record] of records)
      if (uris.includes(record.downloadedUri)) kept.set(id, { ...record, ...NO_DOWNLOAD });
    return kept;
  });
}
