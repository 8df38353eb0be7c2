/*
 * Shows a card's origin on one line: a muted page reference for a PDF, or a link that opens the
 * video at the right second. A card without a source gets nothing.
 */
import { Pressable } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { youTubeUrl } from "@/cards/content/cardSource";
import { formatTimestamp } from "@/cards/content/transcript";
import type { CardSource } from "@/cards/content/types";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { rightToLeftText } from "@/core/texts/direction";
import { openLink } from "@/platform/links";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.source;

/** Where a generated card came from. */
export function SourceLine({ source }: { source?: CardSource | null }) {
  const { colors } = useTheme();
  if (!source) return null;
  // The label may be missing or empty; then the page stands alone.
  if (source.kind === "pdf") {
    return (
      <StudyText tone="muted" variant="bodySmall" numberOfLines={1}>
        {rightToLeftText(source.label ? texts.pdfPage(source.label, source.page) : texts.page(source.page))}
      </StudyText>
    );
  }
  // Whatever isn't a PDF is drawn as a video, so a further kind of source needs its own branch
  // above. Link and label use the same seconds, so the time shown is the one asked for.
  return (
    <Pressable
      role="link"
      accessibilityHint={texts.openVideo}
      hitSlop={8}
      onPress={withTick(() => openLink(youTubeUrl(source.videoId, source.seconds)))}
      style={({ pressed }) => [layout.row, layout.start, pressed && { opacity: 0.6 }]}
    >
      <Icon source="play-circle-outline" size={16} color={colors.primary} />
      <StudyText tone="primary" variant="bodySmall">
        {texts.video(formatTimestamp(source.seconds))}
      </StudyText>
    </Pressable>
  );
}
