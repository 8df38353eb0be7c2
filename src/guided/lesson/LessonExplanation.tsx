import { useDeferredValue } from "react";
import { StyleSheet, Text } from "react-native";
import { useTheme } from "react-native-paper";
import { displayText } from "@/core/look/displayText";
import { fontFamilies, space } from "@/core/look/theme";
import { GuidedText } from "@/guided/kit/GuidedText";
import type { LessonBlock } from "./lessonDetails";

/** More than a screen holds; the rest of a long lesson follows once the page is there. */
const FIRST_BLOCKS = 24;

interface Props {
  blocks: readonly LessonBlock[];
  onOpenLink: (url: string) => void;
}

export function LessonExplanation({ blocks, onOpenLink }: Props) {
  const mostBlocks = useDeferredValue(Infinity, FIRST_BLOCKS);
  return blocks
    .slice(0, mostBlocks)
    .map((block, index) => <Block block={block} key={index} onOpenLink={onOpenLink} />);
}

function Block({ block: { type, runs }, onOpenLink }: Pick<Props, "onOpenLink"> & { block: LessonBlock }) {
  const { colors } = useTheme();
  const link = { color: colors.primary, textDecorationLine: "underline" } as const;
  return (
    <GuidedText selectable style={[styles.block, type === "heading" && styles.heading]} variant="bodyLarge">
      {type === "bullet" ? "• " : null}
      {runs.map(({ text, bold, italic, url }, index) =>
        bold || italic || url ? (
          <Text
            key={index}
            onPress={url ? () => onOpenLink(url) : undefined}
            role={url ? "link" : undefined}
            style={[bold && styles.bold, italic && styles.italic, url ? link : null]}
          >
            {displayText(text)}
          </Text>
        ) : (
          text
        ),
      )}
    </GuidedText>
  );
}

const styles = StyleSheet.create({
  block: { lineHeight: 28 },
  heading: { fontFamily: fontFamilies.bold, fontSize: 18, marginTop: space.xs },
  bold: { fontFamily: fontFamilies.bold },
  italic: { fontStyle: "italic" },
});
