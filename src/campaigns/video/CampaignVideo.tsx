/*
 * Offers a campaign's video behind a poster, or behind a plain button when there is no picture. A
 * press moves the stage from poster to preparing, and the answer of prepare leads on to playing or
 * back to the poster. The player is mounted only in the playing stage, so nothing of the video is
 * loaded before. All of this state lives in the inner component, which is replaced whenever the
 * active flag changes.
 */
import { Image } from "expo-image";
import { useState } from "react";
import { ActivityIndicator, Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import type { Campaign } from "@/campaigns/records/campaign";
import { AppButton } from "@/core/kit/AppButton";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ForegroundVideo, videoStyles } from "./ForegroundVideo";

interface Props {
  campaign: Campaign;
  active: boolean;
  /** Asks the server whether the video may play; false too when the user has left meanwhile. */
  prepare: () => Promise<boolean>;
  onPlay: () => void;
  onFullscreenChange: (isFullScreen: boolean) => void;
}

/** A poster until it is pressed. Out of sight, the video goes back to its poster. */
export function CampaignVideo(props: Props) {
  // The key is the reset: when active flips, React discards the old area along with its stage and
  // any mounted player. An answer of prepare that arrives later belongs to the discarded area and
  // cannot start playback in the new one.
  return <VideoArea {...props} key={String(props.active)} />;
}

function VideoArea({
  campaign: { video, title, imageUrl },
  active,
  prepare,
  onPlay,
  onFullscreenChange,
}: Props) {
  // The hook must stay above the early return below, because hooks have to run in the same order
  // on every render.
  const [stage, setStage] = useState<"poster" | "preparing" | "playing">("poster");
  if (!video) return null;
  const { url, aspectRatio } = video;
  const isBusy = stage === "preparing";
  // Also disabled while preparing, so a second press cannot ask twice.
  const isDisabled = isBusy || !active;

  async function start() {
    setStage("preparing");
    setStage((await prepare()) ? "playing" : "poster");
  }

  if (stage === "playing") {
    return (
      <View style={styles.area}>
        <ForegroundVideo
          aspectRatio={aspectRatio}
          onFullscreenChange={onFullscreenChange}
          onPlay={onPlay}
          title={title}
          url={url}
        />
      </View>
    );
  }
  // Without a picture there is nothing to give a frame its content, so a button with its own
  // loading sign takes the poster's place.
  if (!imageUrl) {
    return (
      <AppButton
        contentStyle={styles.button}
        disabled={isDisabled}
        icon="play"
        loading={isBusy}
        mode="contained-tonal"
        onPress={start}
      >
        {appStrings.imageBanners.playVideo}
      </AppButton>
    );
  }
  // The frame takes the video's ratio, and the picture is fitted inside it uncropped. The play
  // sign gives way to a spinner in the same badge, so nothing moves while preparing.
  return (
    <Pressable
      aria-label={appStrings.imageBanners.playVideo}
      disabled={isDisabled}
      onPress={start}
      role="button"
      style={({ pressed }) => [videoStyles.frame, styles.poster, { aspectRatio }, pressed && styles.pressed]}
    >
      <Image
        accessible={false}
        contentFit="contain"
        source={imageUrl}
        style={StyleSheet.absoluteFill}
        transition={0}
      />
      <View style={[videoStyles.veil, styles.dimmed]}>
        <View style={styles.badge}>
          {isBusy ? (
            <ActivityIndicator color="#FFFFFF" size={32} />
          ) : (
            <Icon color="#FFFFFF" size={36} source="play" />
          )}
        </View>
      </View>
    </Pressable>
  );
}

/**
 * The badge is a circle because its radius of 32 is half its side of 64.
 */
const styles = StyleSheet.create({
  area: { gap: space.xs },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
  poster: { maxHeight: 260 },
  pressed: { opacity: 0.85 },
  dimmed: { backgroundColor: "rgba(0,0,0,0.15)" },
  badge: {
    alignItems: "center",
    backgroundColor: "rgba(0,0,0,0.55)",
    borderRadius: 32,
    height: 64,
    justifyContent: "center",
    width: 64,
  },
});
