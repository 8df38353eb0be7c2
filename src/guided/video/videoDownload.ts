/*
 * Manages the stored copy of one film and publishes its state for the screen. `read` must come
 * first, because `download` does nothing until the state is ready. A download and a removal both
 * end by asking the catalog to refresh its downloads, and a removal is refused while a download
 * runs. Failures don't reach the caller; they end up in `error`.
 */
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { type GuidedContentItem, isContentAvailable } from "@/guided/catalog/guidedCatalog";
import { GuidedDownloadError } from "@/guided/downloads/downloadGuidedContent";
import {
  deleteGuidedContentFiles,
  type DownloadedFile,
  findDownload,
  getDownloadedFile,
} from "@/guided/downloads/guidedFiles";
import { saveForOffline } from "@/guided/downloads/saveForOffline";
import type { CatalogView } from "@/guided/guidedViews";
import type { LessonDetails } from "@/guided/lesson/lessonDetails";
import { storeLessonDetails } from "@/guided/lesson/storedLessonDetails";
import { loadPlaybackState, NO_DOWNLOAD, updatePlaybackState } from "@/guided/playback/playbackRecords";

export interface VideoDownloadState {
  /** It is known whether there is a file. */
  ready: boolean;
  local: DownloadedFile | null;
  /** `local` is an older revision's file, and the new one can be downloaded. */
  isOutdated: boolean;
  busy: boolean;
  /**
   * Null while nothing is downloading, and also until the first report of a running download.
   */
  progress: number | null;
  error: "storage" | "download" | "save" | null;
}

export type VideoDownload = ReturnType<typeof createVideoDownload>;

/** The offline copy of one video lesson: its film, and with it its text. */
export function createVideoDownload(catalog: ReadonlySignal<CatalogView>) {
  const state = createSignal<VideoDownloadState>({
    ready: false,
    local: null,
    isOutdated: false,
    busy: false,
    progress: null,
    error: null,
  });
  const change = (fields: Partial<VideoDownloadState>) => changeFields(state, fields);
  const refreshDownloads = () =>
    void catalog
      .get()
      .refreshDownloads()
      .catch(() => undefined);
  // Serves as both the lock against a second download and the handle for cancelling the first.
  let running: AbortController | null = null;

  return {
    state,
    cancel: () => running?.abort(),

    async read(item: GuidedContentItem) {
      try {
        const stored = await loadPlaybackState(item.id);
        // Stored revision 2 against an item at 3 is outdated. Without a record this is true as
        // well, which matters only beside a local file.
        const isOutdated = stored?.downloadedRevision !== item.revision;
        change({ ready: true, local: await findDownload(item, stored), isOutdated });
      } catch {
        // Still ready, so that a failed read doesn't block a new download.
        change({ ready: true, local: null, error: "save" });
      }
    },

    async download(item: GuidedContentItem, details: LessonDetails) {
      // Asks the catalog's signal each time, so `saveForOffline` sees a lesson withdrawn during
      // the download.
      const isAvailable = () => isContentAvailable(catalog.get().catalog, item);
      if (!state.get().ready || running || item.offlineOnly || !isAvailable()) return;
      running = new AbortController();
      change({ busy: true, error: null });
      try {
        const local = await saveForOffline(item, {
          signal: running.signal,
          isAvailable,
          onProgress: (progress) => change({ progress }),
          storeAlongside: () => storeLessonDetails(item, details),
        });
        // No file came back: `local` stays as it was, so an older revision's file is still shown,
        // and `finally` ends the busy state.
        if (!local) return;
        change({ local, isOutdated: false });
        refreshDownloads();
      } catch (error) {
        change({ error: error instanceof GuidedDownloadError ? error.reason : "download" });
      } finally {
        running = null;
        change({ busy: false, progress: null });
      }
    },

    /** The saved position stays. */
    async remove(item: GuidedContentItem) {
      const { local } = state.get();
      if (!local || running) return;
      change({ error: null });
      try {
        await deleteGuidedContentFiles([local.uri]);
        // Checks that the file is really gone before the record forgets it. Otherwise the film
        // would go on taking space with nothing pointing to it. On failure `local` stays, so the
        // deletion can be tried again.
        if (await getDownloadedFile(local.uri)) throw new Error("The video is still there");
        await updatePlaybackState(item.id, NO_DOWNLOAD);
        change({ local: null });
        refreshDownloads();
      } catch {
        change({ error: "save" });
      }
    },
  };
}
