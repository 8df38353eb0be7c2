/*
 * Plays one campaign video with native controls, a loading veil and a way to try again. The outer
 * component keeps only the attempt number and the position to resume from; the inner one owns a
 * player and the playback logic built round it. That logic publishes its state as a signal, from
 * which the veil, the controls and the message of trouble are derived. A retry hands the reached
 * position outwards, and this replaces the whole inner session.
 */
import { useEffect, useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { FORWARD_BUFFER_SECONDS, VIDEO_MIN_BUFFER_SECONDS } from "@/guided/playback/playbackRules";
import { useVideoPlayer } from "@/platform/useVideoPlayer";
import { VideoView } from "@/platform/video";
import { type CampaignPlaybackOptions, createCampaignPlayback } from "./campaignPlayback";

const { guidedContent, learning } = appStrings;
/**
 * Kept outside the components so that every render passes the same object to the player hook.
 */
const PLAYER = { buffer: { forward: FORWARD_BUFFER_SECONDS, minimum: VIDEO_MIN_BUFFER_SECONDS } };

type Props = Omit<CampaignPlaybackOptions, "position"> & { aspectRatio: number };

/** Each retry gets a new player, which goes on where the last one stood. */
export function ForegroundVideo(props: Props) {
  // Both values sit in one state so that they change together. A retry at position 42 turns
  // attempt 0 into 1, and the new key mounts a session that starts with 42.
  const [{ attempt, position }, setTry] = useState({ attempt: 0, position: 0 });
  return (
    <VideoSession
      {...props}
      key={attempt}
      onRetry={(reached) => setTry({ attempt: attempt + 1, position: reached })}
      position={position}
    />
  );
}

function VideoSession({
  aspectRatio,
  onRetry,
  ...options
}: Props & { position: number; onRetry: (position: number) => void }) {
  const { colors } = useTheme();
  const player = useVideoPlayer(PLAYER);
  // The initializer runs once per session and takes the options of the first render. A later
  // change of address or callbacks does not reach this playback, so another video needs a new
  // mount, which CampaignContent gets by its key.
  const [playback] = useState(() => createCampaignPlayback(player, options));
  // What start returns becomes the effect's cleanup, so it runs when the session is unmounted,
  // also on a retry.
  useEffect(() => playback.start(), [playback]);
  const { isLoaded, hasFailed, isLoading, isDelayed } = useSignal(playback.state);
  // Controls appear only once the video is loaded and has not failed. Failure takes precedence
  // over delay in both the message and its colour, and either one offers the retry. The position
  // is read at the moment of the press, not at the last render.
  return (
    <>
      <View style={[videoStyles.frame, styles.frame, { aspectRatio }]}>
        <VideoView
          accessibilityLabel={options.title}
          controls={isLoaded && !hasFailed}
          onFullScreenChange={playback.setFullScreen}
          player={player}
          style={StyleSheet.absoluteFill}
        />
        {isLoading ? (
          <View style={[videoStyles.veil, styles.waiting]}>
            <ActivityIndicator color="#FFFFFF" />
            <AppText style={styles.onVeil} variant="bodyMedium">
              {guidedContent.buffering}
            </AppText>
          </View>
        ) : null}
      </View>
      {hasFailed || isDelayed ? (
        <>
          <AppText
            aria-live="polite"
            style={[styles.trouble, { color: hasFailed ? colors.error : colors.onSurfaceVariant }]}
            variant="bodyMedium"
          >
            {hasFailed ? learning.videoFailed : guidedContent.playbackDelayed}
          </AppText>
          <AppButton onPress={() => onRetry(playback.position())}>{guidedContent.retryPlayback}</AppButton>
        </>
      ) : null}
    </>
  );
}

/** The poster's, too. */
export const videoStyles = StyleSheet.create({
  frame: {
    alignSelf: "center",
    backgroundColor: "#0B100E",
    borderRadius: radius.row,
    overflow: "hidden",
    width: "100%",
  },
  veil: {
    alignItems: "center",
    inset: 0,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
  },
});

/**
 * This frame style is laid over the shared one and only limits the height.
 */
const styles = StyleSheet.create({
  frame: { maxHeight: 300 },
  waiting: { backgroundColor: "rgba(0,0,0,0.55)", gap: space.sm },
  onVeil: { color: "#FFFFFF" },
  trouble: { textAlign: "center" },
});
