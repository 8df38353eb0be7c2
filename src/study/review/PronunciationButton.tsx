/*
 * Draws the button that plays a card's clip, disabled for as long as no address for the clip is
 * known.
 */
import { useEffect, useSyncExternalStore } from "react";
import { StyleSheet } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import type { CardAudio } from "@/cards/content/types";
import { packAudioUri, subscribePackAudio } from "@/cards/packs/packAudio";
import { withTick } from "@/core/kit/withTick";
import { touchTarget } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { playPronunciation, stopPronunciation } from "./pronunciation";

/** Comes alive when its clip has arrived, and takes the sound with it when it goes. */
export function PronunciationButton({ audio: clip }: { audio: CardAudio }) {
  const { colors } = useTheme();
  // Read again at each notice from subscribePackAudio, so the button wakes up without its parent
  // being redrawn.
  const uri = useSyncExternalStore(subscribePackAudio, () => packAudioUri(clip));
  // stopPronunciation is returned as the cleanup: it does nothing on mount and runs when the clip
  // id changes or the button goes.
  useEffect(() => stopPronunciation, [clip.id]);
  return (
    <IconButton
      icon="volume-high"
      size={22}
      iconColor={colors.primary}
      accessibilityLabel={cardsStrings.review.listen}
      disabled={!uri}
      onPress={withTick(() => uri && playPronunciation(uri))}
      style={styles.button}
    />
  );
}

const styles = StyleSheet.create({
  button: { alignSelf: "center", height: touchTarget, margin: 0, width: touchTarget },
});
