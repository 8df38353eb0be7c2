/*
 * Creates the views that the screens read, with operations that pass their calls on to an engine
 * loaded by a dynamic import. Until the engine is there, playback operations do nothing or answer
 * false, while `refreshCatalog` waits for it. `start` has to come first, as the engine is refused
 * while nothing runs. Stopping disposes of the engine, and a later start builds another on the
 * same views.
 */
import { CONTENT_API_BASE } from "@/core/settings";
import { changeFields, createSignal } from "@/core/state/signal";
import { EMPTY_GUIDED_CONTENT_CATALOG } from "./catalog/guidedCatalog";
import type { GuidedEngine, RecordMeditation } from "./guidedEngine";
import {
  type ActivityNotice,
  type CatalogView,
  NO_PLAYBACK,
  type PlaybackView,
  type PositionView,
} from "./guidedViews";

export type GuidedContent = ReturnType<typeof createGuidedContent>;

/**
 * All that the app's start needs: the views. What fills them is loaded apart; until then the
 * catalog is empty, so there is nothing to play.
 */
export function createGuidedContent(recordMeditation: RecordMeditation) {
  // Read at the time of each call, so the operations in the views stay valid across a stop and a
  // new start.
  let engine: GuidedEngine | undefined;

  const views = {
    catalog: createSignal<CatalogView>({
      catalog: EMPTY_GUIDED_CONTENT_CATALOG,
      downloadedLessonIds: [],
      hasLibrary: false,
      hasMeditations: false,
      isCatalogLoading: Boolean(CONTENT_API_BASE),
      refreshCatalog: async (options) => (await loadEngine()).refreshCatalog(options),
      refreshDownloads: async () => engine?.refreshDownloads(),
    }),
    playback: createSignal<PlaybackView>({
      ...NO_PLAYBACK,
      selectItem: async (id) => engine?.selectItem(id) ?? false,
      playItem: async (id) => engine?.playItem(id) ?? false,
      retryPlayback: async (id) => engine?.retryPlayback(id) ?? false,
      pausePlayback: () => engine?.pausePlayback(),
      stopPlayback: () => engine?.stopPlayback(),
      seekTo: async (seconds) => engine?.seekTo(seconds),
      setPlaybackRate: (rate) => engine?.setPlaybackRate(rate),
      downloadCurrentItem: async () => engine?.downloadCurrentItem(),
      cancelDownload: () => engine?.cancelDownload(),
    }),
    position: createSignal<PositionView>({ playbackPosition: 0, playbackDuration: 0 }),
    activityNotice: createSignal<ActivityNotice>(null),
  };
  let isRunning = false;

  async function loadEngine(): Promise<GuidedEngine> {
    const { startGuidedEngine } = await import("./guidedEngine");
    // Tested after the import, since a stop may have come during the wait; an engine started then
    // would have nobody to dispose of it.
    if (!isRunning) throw new Error("Guided content is unavailable");
    // The start and an early refresh can both be waiting for the import; the second to arrive gets
    // the engine of the first.
    return (engine ??= startGuidedEngine(views, recordMeditation));
  }

  return {
    ...views,
    /** Answers the function that stops it. */
    start() {
      isRunning = Boolean(CONTENT_API_BASE);
      // Without this a failed import would leave the catalog marked as loading.
      if (isRunning) loadEngine().catch(() => changeFields(views.catalog, { isCatalogLoading: false }));
      return () => {
        isRunning = false;
        engine?.dispose();
        engine = undefined;
      };
    },
  };
}
