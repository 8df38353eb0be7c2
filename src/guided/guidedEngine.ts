/*
 * Builds the parts of guided content around one shared set of views and answers their operations
 * as a single object. The download is made before the player, which takes its cancel function as
 * `onStop`; a meditation that ends goes to the activities. `dispose` ends what was started here.
 */
import { onAppReturn } from "@/core/state/onAppReturn";
import type { Signal } from "@/core/state/signal";
import { createCatalogKeeper } from "./catalog/catalogKeeper";
import type { ActivityNotice, CatalogView, PlaybackView, PositionView } from "./guidedViews";
import { createAudioDownload } from "./playback/audioDownload";
import { createAudioPlayback } from "./playback/audioPlayback";
import { createMeditationActivities } from "./playback/meditationActivities";
import { createPlaybackRate } from "./playback/playbackRate";

export type RecordMeditation = (title: string, durationSeconds: number, id: string) => Promise<void>;
export type GuidedEngine = ReturnType<typeof startGuidedEngine>;

interface Views {
  catalog: Signal<CatalogView>;
  playback: Signal<PlaybackView>;
  position: Signal<PositionView>;
  activityNotice: Signal<ActivityNotice>;
}

/** Joins the catalog, the audio player and its download, and lets them fill the views. */
export function startGuidedEngine(views: Views, recordMeditation: RecordMeditation) {
  const keeper = createCatalogKeeper(views.catalog);
  const activities = createMeditationActivities(views.activityNotice, recordMeditation);
  const download = createAudioDownload(views);
  const playback = createAudioPlayback(views, {
    onStop: download.cancelDownload,
    onMeditationEnd: activities.queueActivity,
  });
  const stopFollowingApp = onAppReturn(() => {
    keeper.refreshQuietly();
    activities.retrySave();
  });
  // Not awaited, so the caller has the engine at once.
  void keeper.load();

  return {
    ...playback,
    ...createPlaybackRate(views.playback),
    downloadCurrentItem: download.downloadCurrentItem,
    cancelDownload: download.cancelDownload,
    refreshCatalog: keeper.refreshCatalog,
    refreshDownloads: keeper.refreshDownloads,
    // Stands after the spread and so replaces the player's own `dispose`, which therefore has to
    // be called by name.
    dispose() {
      stopFollowingApp();
      playback.dispose();
      download.dispose();
    },
  };
}
