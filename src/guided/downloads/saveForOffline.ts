import { contentMediaBytes, type GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { loadPlaybackState, NO_DOWNLOAD, updatePlaybackState } from "@/guided/playback/playbackRecords";
import { downloadGuidedContent, GuidedDownloadError, type TransferOptions } from "./downloadGuidedContent";
import {
  claimGuidedFiles,
  deleteGuidedContentFiles,
  type DownloadedFile,
  getDownloadedFile,
  releaseGuidedContentDownload,
} from "./guidedFiles";
import { resolveGuidedMediaSource } from "./mediaSource";

interface Options extends TransferOptions {
  signal: AbortSignal;
  /** Asked after every wait. */
  isAvailable(): boolean;
  /** Stores what belongs with the file, before the file is recorded. */
  storeAlongside?(): Promise<void>;
}

/**
 * Downloads the item's media and records the file. Null when it was cancelled or the item was
 * withdrawn meanwhile; then, and after a failure, no file is left.
 */
export async function saveForOffline(item: GuidedContentItem, options: Options) {
  const isWanted = () => !options.signal.aborted && options.isAvailable();
  let uri: string | undefined;
  let saved: DownloadedFile | null = null;

  async function record(downloadedUri: string) {
    if (isWanted()) await options.storeAlongside?.();
    if (!isWanted()) return null;
    const { positionSeconds: _place, ...replaced } = (await loadPlaybackState(item.id)) ?? {};
    // It may be playing, so it is left for the next start's cleanup.
    if (replaced.downloadedUri) claimGuidedFiles([replaced.downloadedUri]);
    const { revision: downloadedRevision, kind: downloadedKind } = item;
    await updatePlaybackState(item.id, { downloadedUri, downloadedRevision, downloadedKind });
    if (!isWanted()) {
      await updatePlaybackState(item.id, { ...NO_DOWNLOAD, ...replaced });
      return null;
    }
    const file = await getDownloadedFile(downloadedUri, contentMediaBytes(item));
    if (!file) throw new Error("The downloaded file is gone");
    return file;
  }

  try {
    const source = await resolveGuidedMediaSource(item);
    if (!isWanted()) return null;
    if (!source) throw new Error("Downloads are unavailable");
    uri = await downloadGuidedContent(item, source.url, options);
    saved = await record(uri);
    return saved;
  } catch (error) {
    if (options.signal.aborted) return null;
    throw uri ? new GuidedDownloadError("save") : error;
  } finally {
    if (uri && !saved) await deleteGuidedContentFiles([uri]);
    if (uri) releaseGuidedContentDownload(uri);
  }
}
