/*
 * Downloads the audio player's current item for offline use and keeps the player's view in step
 * with it. The running download is held here, apart from the view, because the selected item can
 * change while it goes on. Each change of the playback signal runs publish, which compares the two
 * again.
 */
import { successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, type ReadonlySignal, type Signal } from "@/core/state/signal";
import { findItem, isContentAvailable } from "@/guided/catalog/guidedCatalog";
import { GuidedDownloadError } from "@/guided/downloads/downloadGuidedContent";
import { saveForOffline } from "@/guided/downloads/saveForOffline";
import type { CatalogView, PlaybackView } from "@/guided/guidedViews";

interface Views {
  catalog: ReadonlySignal<CatalogView>;
  playback: Signal<PlaybackView>;
}

/** The download of the item in the audio player; one at a time. It goes on when another item is selected. */
export function createAudioDownload({ catalog, playback }: Views) {
  // Set before the first await, so a second call finds it and starts nothing.
  let running: { id: string; abort: AbortController } | null = null;

  function publish() {
    changeFields(playback, {
      isDownloading: running !== null && running.id === playback.get().currentItem?.id,
    });
  }

  async function downloadCurrentItem() {
    const { currentItem, isDownloaded } = playback.get();
    if (!currentItem || running || isDownloaded) return changeFields(playback, { error: "download" });
    // The catalog's record has the server's address; the player's may have run out.
    const item = findItem(catalog.get().catalog, currentItem.id);
    // An item that has left the catalog, or exists offline only, ends here without an error.
    if (!item || item.offlineOnly) return;

    const abort = new AbortController();
    const isCurrent = () => playback.get().currentItem?.id === item.id;
    // Must come before the change below: that change runs publish, which would find no download
    // and set isDownloading to false.
    running = { id: item.id, abort };
    changeFields(playback, { error: null, downloadProgress: null, isDownloading: true });
    try {
      const file = await saveForOffline(item, {
        signal: abort.signal,
        isAvailable: () => isContentAvailable(catalog.get().catalog, item),
        onProgress: (downloadProgress) => changeFields(playback, { downloadProgress }),
      });
      // Without a file there is no success to report, but the finally block still clears the
      // state.
      if (!file) return;
      // Not awaited, and a rejection is swallowed, so a failed refresh does not turn a saved file
      // into a failed download.
      catalog
        .get()
        .refreshDownloads()
        .catch(() => undefined);
      if (isCurrent()) changeFields(playback, { isDownloaded: true });
      successFeedback();
    } catch (error) {
      const isFull = error instanceof GuidedDownloadError && error.reason === "storage";
      const failure = isFull ? "storage" : "download";
      // Leaves the view alone if another item is selected by now. An error set since the start is
      // kept rather than replaced.
      if (isCurrent()) changeFields(playback, { error: playback.get().error ?? failure });
    } finally {
      // Cleared first for the same reason as at the start: publish then agrees that nothing is
      // downloading.
      running = null;
      changeFields(playback, { downloadProgress: null, isDownloading: false });
    }
  }

  // cancelDownload just signals the abort; running is cleared when the download itself ends.
  // dispose does not touch a running download.
  return {
    downloadCurrentItem,
    cancelDownload: () => running?.abort.abort(),
    dispose: playback.subscribe(publish),
  };
}
