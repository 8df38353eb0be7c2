/*
 * Shows one attempt at playing a lesson's film and connects React to a video session. The player
 * reports to the session, the session's state decides what is drawn around the picture, and the
 * buttons call back into the session. Focus, speed and changes of the item reach the session or
 * player through effects. A retry isn't handled here: it hands the current place to the parent,
 * which mounts a new copy of this component.
 */
import { useIsFocused } from "expo-router";
import { useEffect, useEffectEvent, useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { RetryLine } from "@/guided/kit/RetryLine";
import { SpeedSaveFailure } from "@/guided/kit/SpeedButton";
import type { LessonDetails } from "@/guided/lesson/lessonDetails";
import {
  FORWARD_BUFFER_SECONDS,
  PLAYBACK_SKIP_SECONDS,
  VIDEO_MIN_BUFFER_SECONDS,
} from "@/guided/playback/playbackRules";
import { useVideoPlayer } from "@/platform/useVideoPlayer";
import { VideoView } from "@/platform/video";
import type { VideoDownload } from "./videoDownload";
import { createVideoSession, type VideoSessionOptions } from "./videoSession";
import { VideoTools } from "./VideoTools";

const { guidedContent, learning } = appStrings;

/**
 * Kept outside the component, so each render hands the player the same object.
 */
const PLAYER = {
  buffer: { forward: FORWARD_BUFFER_SECONDS, minimum: VIDEO_MIN_BUFFER_SECONDS },
  positionInterval: 1000,
  skipSeconds: PLAYBACK_SKIP_SECONDS,
};

/**
 * `stopGuidedAudio` is left out because the component takes it from the guided playback itself;
 * the other session options come from the parent.
 */
interface Props extends Omit<VideoSessionOptions, "stopGuidedAudio"> {
  item: GuidedContentItem;
  details: LessonDetails | null;
  download: VideoDownload;
  /**
   * The position is undefined when the load failed before any place was known.
   */
  onRetry: (position: number | undefined) => void;
}

export function LessonVideoSession({ item, details, download, onRetry, ...options }: Props) {
  const player = useVideoPlayer(PLAYER);
  const rate = useGuidedContentPlayback((playback) => playback.playbackRate);
  const stopGuidedAudio = useGuidedContentPlayback((playback) => playback.stopPlayback);
  // The initializer runs once per mount, so the options of the first render hold for the session's
  // whole life. A later `autoPlay` or `resumePosition` has no effect without a new key, and
  // `onRenew` must not depend on values of later renders.
  const [session] = useState(() => createVideoSession(player, item.id, { ...options, stopGuidedAudio }));
  const { isReady, hasFailed, wantsPlay, isWaiting, isDelayed, saveFailed, isDeleting } = useSignal(
    session.state,
  );
  const isFocused = useIsFocused();
  const once = useSingleTap();

  // `start` returns its own cleanup, which React runs on unmount. Effects run in the order they
  // are written, so the session is listening and knows its focus before the load below begins.
  useEffect(() => session.start(), [session]);
  useEffect(() => session.setFocused(isFocused), [session, isFocused]);
  useEffect(() => player.setRate(rate), [player, rate]);
  // A new record of the same lesson must not interrupt the film.
  const load = useEffectEvent(() => session.load(item));
  // Only a new title or duration loads again; the effect event still sees the newest item when it
  // runs.
  useEffect(() => void load(), [item.title, item.durationSeconds]);

  const retry = () => onRetry(session.position());
  // The veil names three waits: buffering once the film is ready, a pending play if one was asked
  // for during loading, and otherwise plain loading. The button below offers that pending play
  // only until the film is ready or has failed, since the player's own controls take over when it
  // is ready.
  return (
    <View style={styles.video}>
      <View style={styles.frame}>
        <VideoView
          accessibilityLabel={item.title}
          controls={isReady && !hasFailed}
          onFullScreenChange={session.setFullScreen}
          player={player}
          style={StyleSheet.absoluteFill}
        />
        {isWaiting ? (
          <View style={styles.veil}>
            <ActivityIndicator color="#FFFFFF" />
            <GuidedText aria-live="polite" centred style={styles.onVeil}>
              {isReady
                ? guidedContent.buffering
                : wantsPlay
                  ? guidedContent.pendingPlay
                  : learning.loadingVideo}
            </GuidedText>
          </View>
        ) : null}
      </View>
      {isReady || hasFailed ? null : (
        <GuidedButton
          icon={wantsPlay ? "close" : "play"}
          mode="contained-tonal"
          onPress={once(session.togglePendingPlay)}
        >
          {wantsPlay ? guidedContent.cancelPendingPlay : guidedContent.playWhenReady}
        </GuidedButton>
      )}
      {isDelayed || hasFailed ? (
        <View style={styles.trouble}>
          <GuidedText aria-live="polite" centred tone={hasFailed ? "error" : "muted"}>
            {hasFailed ? learning.videoFailed : guidedContent.playbackDelayed}
          </GuidedText>
          <GuidedButton icon="refresh" onPress={retry}>
            {hasFailed ? learning.retry : guidedContent.retryPlayback}
          </GuidedButton>
        </View>
      ) : null}
      {saveFailed ? <RetryLine onPress={session.savePosition} text={learning.progressSaveFailed} /> : null}
      <SpeedSaveFailure />
      <VideoTools
        // Also after a failure: a damaged file would otherwise stay for good.
        canDelete={isReady || hasFailed}
        details={details}
        download={download}
        isDeleting={isDeleting}
        item={item}
        onDelete={() => session.deleteDownload(item, () => download.remove(item))}
      />
    </View>
  );
}

/**
 * The frame's height follows from its width, so 320 wide gives 180 high before any picture
 * arrives. The veil covers the frame but takes no touches, which leaves the controls under it
 * usable.
 */
const styles = StyleSheet.create({
  video: { gap: space.sm },
  frame: {
    aspectRatio: 16 / 9,
    backgroundColor: "#000000",
    borderRadius: radius.row,
    overflow: "hidden",
    width: "100%",
  },
  veil: {
    alignItems: "center",
    backgroundColor: "rgba(0,0,0,0.55)",
    gap: space.xs,
    inset: 0,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
  },
  onVeil: { color: "#FFFFFF" },
  trouble: { alignItems: "center" },
});
