/*
 * Draws the controls of one item: the seek bar with its skip buttons, a status line, the speed and
 * the download. The playback state is shared and may belong to another item, so it is first
 * narrowed to this one, and the parts below are given that narrowed view. The position comes from
 * a hook of its own, read in the transport part alone. Presses go back to the shared playback,
 * whose new state then redraws the controls.
 */
import { useIsFocused } from "expo-router";
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { useGuidedContentPlayback, useGuidedContentProgress } from "@/guided/GuidedContentProvider";
import { NO_PLAYBACK, type PlaybackView } from "@/guided/guidedViews";
import { DownloadProgress } from "@/guided/kit/DownloadProgress";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { SpeedButton, SpeedSaveFailure } from "@/guided/kit/SpeedButton";
import { PLAYBACK_SKIP_SECONDS } from "@/guided/playback/playbackRules";
import { getStatusLine } from "./playbackWords";
import { PlayButton } from "./PlayButton";
import { SeekBar } from "./SeekBar";

const texts = appStrings.guidedContent;

/**
 * The playback here is the view already narrowed to the item; AudioControls takes the item alone
 * and makes that view itself.
 */
interface Props {
  item: GuidedContentItem;
  playback: PlaybackView;
}

/** Selects its item whenever its page comes to the front, and never starts by itself. */
export function AudioControls({ item }: Pick<Props, "item">) {
  const shared = useGuidedContentPlayback();
  // Taken out so that the effect can depend on the function alone. With the whole shared object as
  // a dependency it would select again whenever that object changes.
  const { selectItem } = shared;
  const isFocused = useIsFocused();
  // The revision is a dependency although the effect does not read it: a new revision of the same
  // item is selected again. There is no cleanup, so a page that loses focus leaves the selection
  // as it is.
  useEffect(() => {
    if (isFocused) void selectItem(item.id);
  }, [isFocused, item.id, item.revision, selectItem]);

  // While another item is selected, the fields of NO_PLAYBACK are laid over the shared ones, so
  // this page does not show the other's state. Whatever NO_PLAYBACK does not name still comes from
  // the shared playback.
  const playback = shared.selectedId === item.id ? shared : { ...shared, ...NO_PLAYBACK };
  return (
    <View style={styles.controls}>
      <Transport item={item} playback={playback} />
      <GuidedText
        aria-live="polite"
        centred
        style={styles.status}
        tone={playback.error === "playback" ? "error" : "muted"}
      >
        {getStatusLine(playback, item.kind)}
      </GuidedText>
      <Tools item={item} playback={playback} />
      <SpeedSaveFailure />
    </View>
  );
}

/** The only part that follows the position. */
function Transport({ item, playback }: Props) {
  const { colors } = useTheme();
  const { playbackPosition, playbackDuration } = useGuidedContentProgress();
  // The progress hook is not told which item is meant, so its position counts only when the
  // narrowed view has a selected item; otherwise the bar stands at 0.
  const position = playback.selectedId ? playbackPosition : 0;
  // Until there is a current item, the catalog's length fills in for the player's.
  const duration = playback.currentItem ? playbackDuration : item.durationSeconds;
  // Buffering does not block a seek; loading, a failed playback or the lack of a current item
  // does.
  const canSeek =
    playback.currentItem !== null && !playback.isPlaybackLoading && playback.error !== "playback";
  // The bar then simply stays where the player is.
  const seek = (seconds: number) => canSeek && playback.seekTo(seconds).catch(() => undefined);
  // Spread into both skip buttons, so that they are switched off together with the bar.
  const skip = { disabled: !canSeek, iconColor: colors.primary, size: 32 };
  return (
    <>
      <SeekBar disabled={!canSeek} duration={duration} onSeek={seek} position={position} />
      <View style={styles.transport}>
        <IconButton
          {...skip}
          accessibilityLabel={texts.skipBack(PLAYBACK_SKIP_SECONDS)}
          icon="rewind-10"
          onPress={() => seek(position - PLAYBACK_SKIP_SECONDS)}
        />
        <PlayButton id={item.id} playback={playback} size={72} />
        <IconButton
          {...skip}
          accessibilityLabel={texts.skipForward(PLAYBACK_SKIP_SECONDS)}
          icon="fast-forward-10"
          onPress={() => seek(position + PLAYBACK_SKIP_SECONDS)}
        />
      </View>
    </>
  );
}

function Tools({ item, playback }: Props) {
  const { colors } = useTheme();
  const once = useSingleTap();
  // The saved mark takes the place of the download button. While the button shows, it needs a
  // current item, no running download and an item that is not offlineOnly. The progress row and
  // the error text follow their own conditions and can stand under either.
  const { isDownloaded, isDownloading } = playback;
  return (
    <>
      <View style={[layout.row, styles.tools]}>
        <SpeedButton />
        {isDownloaded ? (
          <View style={[layout.row, styles.saved]}>
            <Icon color={colors.primary} size={20} source="check-circle" />
            <GuidedText tone="primary" variant="labelLarge">
              {texts.downloaded}
            </GuidedText>
          </View>
        ) : (
          <GuidedButton
            disabled={isDownloading || !playback.currentItem || item.offlineOnly}
            icon="download"
            mode="outlined"
            onPress={once(playback.downloadCurrentItem)}
          >
            {texts.download}
          </GuidedButton>
        )}
      </View>
      {isDownloading ? (
        <DownloadProgress onCancel={once(playback.cancelDownload)} progress={playback.downloadProgress} />
      ) : null}
      {playback.error === "download" || playback.error === "storage" ? (
        <GuidedText centred tone="error">
          {playback.error === "storage" ? texts.storageFull : texts.downloadFailed}
        </GuidedText>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  controls: { gap: space.xs },
  transport: { alignItems: "center", flexDirection: "row", gap: space.lg, justifyContent: "center" },
  // Keeps its room, or the buttons under it would jump with every short wait.
  status: { minHeight: 20 },
  tools: { flexWrap: "wrap", justifyContent: "center" },
  saved: { gap: 6, paddingHorizontal: space.xs },
});
