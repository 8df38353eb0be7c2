import { useEffect, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { RELAXED_READING_CHARS_PER_SECOND, transcriptTimeline } from "@/companion/speech/transcript";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { AppText } from "@/core/look/AppText";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { findPlant } from "@/garden/model/growthPlant";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import {
  BLOOM_REVEAL_MS,
  useWaitingReveal,
  type WaitingReveal,
  WYLA_REVEAL_GRACE_MS,
} from "@/garden/model/useWaitingReveal";
import type { BloomTeller } from "@/home/companion/potScene";

interface Props {
  /** Home is in front, and neither the summary nor another notice shows. */
  hasRoom: boolean;
  wyla: BloomTeller;
  wrapperStyle: StyleProp<ViewStyle>;
  onShown?(isShown: boolean): void;
}

/** Reveals the flowers that bloomed during focus, and tells what is new about them. */
export function BloomNotice({ hasRoom, wyla, wrapperStyle, onShown }: Props) {
  const { colors } = useTheme();
  // Wyla has the first turn, and once he is at it the words are his alone.
  const reveal = useWaitingReveal(
    hasRoom && wyla !== "showing",
    wyla === "absent" ? 0 : WYLA_REVEAL_GRACE_MS,
  );
  // The bar keeps its words while it fades, and until they can have been read.
  const [last, setLast] = useState<{ reveal: WaitingReveal; isDismissed: boolean } | null>(null);
  if (reveal && reveal !== last?.reveal) setLast({ reveal, isDismissed: false });
  else if (last && !last.isDismissed && !hasRoom) setLast({ ...last, isDismissed: true });
  const isShown = last !== null && !last.isDismissed;
  useEffect(() => onShown?.(isShown), [isShown, onShown]);
  const newest = last?.reveal.ids.at(-1);
  const look = useGrowthStore(({ state }) => (newest ? findPlant(state.plants, newest)?.look : undefined));
  if (!last) return null;
  const words = last.reveal.speech.join(" ");
  const { total } = transcriptTimeline(words, BLOOM_REVEAL_MS / 1000, RELAXED_READING_CHARS_PER_SECOND);
  return (
    <AppSnackbar
      duration={total}
      onDismiss={() => setLast({ ...last, isDismissed: true })}
      visible={isShown}
      wrapperStyle={wrapperStyle}
    >
      <View style={styles.message}>
        <PlantGlyph look={look} size={36} />
        <AppText style={[styles.text, { color: colors.inverseOnSurface }]} variant="bodyMedium">
          {words}
        </AppText>
      </View>
    </AppSnackbar>
  );
}

const styles = StyleSheet.create({
  message: { alignItems: "center", flexDirection: "row-reverse", gap: 10 },
  text: { flex: 1, lineHeight: 22 },
});
