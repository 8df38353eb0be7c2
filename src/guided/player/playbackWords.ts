/*
 * Turns the playback state into the status line and into the icon, label and action of the main
 * button. Several flags can be set at once, so the order of the checks decides what is told; a
 * failed playback comes first in both.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import type { PlaybackState } from "@/guided/guidedViews";

const texts = appStrings.guidedContent;

/** Null while it simply plays or stands. */
export function getStatusLine(state: PlaybackState, kind: GuidedContentItem["kind"]): string | null {
  if (state.error === "playback") return texts.playbackFailedShort;
  if (state.isPlaybackDelayed) return texts.playbackDelayed;
  if (state.isPlaybackLoading) return texts.preparingAudio;
  // Buffering while paused is not told, as nobody is kept waiting by it.
  if (state.isBuffering && state.isPlaying) return texts.buffering;
  return state.isPlaybackComplete ? texts.completed(kind) : null;
}

/** What the round button shows; it is a retry or the toggle between play and pause. */
export function getMainControl(state: PlaybackState) {
  // A delay counts as a retry although nothing has failed yet, so a long wait can be ended by
  // hand.
  const isRetry = state.error === "playback" || state.isPlaybackDelayed;
  if (isRetry) return { isRetry, icon: "refresh", label: texts.retryPlayback };
  if (state.isPlaybackComplete) return { isRetry, icon: "replay", label: texts.replay };
  if (state.isPlayPending) return { isRetry, icon: "pause", label: texts.cancelPendingPlay };
  if (state.isPlaying) return { isRetry, icon: "pause", label: texts.pause };
  return { isRetry, icon: "play", label: state.isPlaybackLoading ? texts.playWhenReady : texts.play };
}
