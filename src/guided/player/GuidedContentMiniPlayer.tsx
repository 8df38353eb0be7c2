/*
 * Shows a card for the current item, and nothing while there is none. Its texts open the item, the
 * round control plays or retries, and the last button stops. During a plain load a spinner takes
 * the place of the round control. The words and the button's meaning come from the same helpers as
 * on the full player, so both describe one state alike.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { neutralCancellationFeedback } from "@/core/kit/hapticFeedback";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { getTabActivityCardHeight } from "@/core/kit/tabMetrics";
import { canvasCardStyle } from "@/core/look/canvasCardStyle";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentPlayback, useGuidedContentProgress } from "@/guided/GuidedContentProvider";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { openGuidedContent } from "@/guided/kit/openGuidedContent";
import { useWindowSize } from "@/platform/view/window";
import { getStatusLine } from "./playbackWords";
import { PlayButton } from "./PlayButton";

const texts = appStrings.guidedContent;
/**
 * Fills the second row when there is no status to tell, so that the row is not left blank. It is
 * looked up by the item's kind, so a new kind needs a name here.
 */
const TAB_NAMES = {
  meditation: appStrings.navigation.meditationsAccessibility,
  lesson: appStrings.navigation.libraryAccessibility,
};

/** What plays, above the tab bar. */
export function GuidedContentMiniPlayer() {
  const { colors, dark } = useTheme();
  const { fontScale } = useWindowSize();
  const playback = useGuidedContentPlayback();
  const item = playback.currentItem;
  // The hooks stand above this return because React needs the same hooks in the same order on each
  // render, with or without an item.
  if (!item) return null;
  // The spinner may replace the button only when the button has nothing to offer. With a play
  // pending it must stay, as a press takes that play back; once the load counts as delayed it must
  // stay as the retry.
  const isBusy = playback.isPlaybackLoading && !playback.isPlayPending && !playback.isPlaybackDelayed;

  function stop() {
    neutralCancellationFeedback();
    playback.stopPlayback();
  }

  // The card takes this height whatever its texts hold, which is why the title is cut at two lines
  // and the second row at one.
  const height = getTabActivityCardHeight(fontScale);
  return (
    <View
      style={canvasCardStyle(
        [layout.card, layout.row, styles.card, { borderColor: colors.outlineVariant, height }],
        dark,
      )}
    >
      <Pressable
        aria-label={texts.open(item.title)}
        onPress={() => openGuidedContent(item)}
        role="button"
        style={styles.texts}
      >
        <GuidedText numberOfLines={2} variant="titleSmall" weight="bold">
          {item.title}
        </GuidedText>
        <GuidedText
          aria-live="polite"
          numberOfLines={1}
          tone={playback.error === "playback" ? "error" : "muted"}
          variant="bodySmall"
        >
          {getStatusLine(playback, item.kind) ?? TAB_NAMES[item.kind]}
        </GuidedText>
      </Pressable>
      {isBusy ? (
        <ActivityIndicator
          aria-label={texts.preparingAudio}
          color={colors.primary}
          role="progressbar"
          style={styles.control}
        />
      ) : (
        <PlayButton id={item.id} playback={playback} size={touchTarget} />
      )}
      <IconButton
        accessibilityLabel={texts.stopAndClosePlayer}
        icon="stop-circle-outline"
        iconColor={colors.onSurfaceVariant}
        onPress={stop}
        size={28}
        style={styles.control}
      />
      <PositionTrack />
    </View>
  );
}

/**
 * A component of its own because it follows the progress: with the hook in the card, each change
 * of position would redraw the texts and buttons too.
 */
function PositionTrack() {
  const { playbackPosition, playbackDuration } = useGuidedContentProgress();
  return <ProgressLine done={playbackPosition} style={styles.track} total={playbackDuration} />;
}

/**
 * The spinner and the stop button get the same square as the play button, so the row does not
 * shift when spinner and button change places. The position line lies over the bottom edge and
 * lets touches through to what is under it.
 */
const styles = StyleSheet.create({
  card: {
    boxShadow: "0 2px 14px rgba(0,0,0,0.22)",
    gap: space.xxs,
    paddingLeft: space.xs,
    paddingRight: space.md,
  },
  texts: { alignSelf: "stretch", flex: 1, gap: 2, justifyContent: "center", paddingLeft: space.xs },
  control: { borderRadius: touchTarget / 2, height: touchTarget, margin: 0, width: touchTarget },
  // Time runs to the right, as on the player's own bar.
  track: {
    bottom: 0,
    flexDirection: "row",
    height: 3,
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
  },
});
