/*
 * Draws the words of a campaign as paragraphs and lists, laid out from right to left. Rich blocks
 * are used when the campaign has them, and otherwise the plain body is turned into paragraph
 * blocks, so that one rendering path serves both. Paragraphs and list items end in the same run
 * renderer, which sets bold pieces apart inside one flowing text.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from "react-native";
import { useTheme } from "react-native-paper";
import type { Campaign } from "@/campaigns/records/campaign";
import { type CampaignBlock, listItemText, type TextRun } from "@/campaigns/records/campaignRichBody";
import { AppText } from "@/core/look/AppText";
import { displayText } from "@/core/look/displayText";
import { fontFamilies, space } from "@/core/look/theme";

export function CampaignBody({ campaign }: { campaign: Campaign }) {
  // Each line of a plain body becomes one paragraph with a single run: "a\r\nb" gives two. The
  // fallback applies only when there are no rich blocks at all; an empty block array is kept and
  // draws nothing.
  const blocks =
    campaign.bodyRich?.blocks ??
    campaign.body
      .split(/\r?\n/)
      .map((text): CampaignBlock => ({ type: "paragraph", runs: [{ text, bold: false }] }));
  return (
    <View style={styles.body}>
      {blocks.map((block, index) =>
        block.type === "list" ? (
          <List items={block.items} key={index} ordered={block.ordered} />
        ) : (
          <Runs key={index} runs={block.runs} />
        ),
      )}
    </View>
  );
}

/**
 * Each item is one accessible element with a label built from its runs, so a screen reader speaks
 * the number and the words together. That is why the drawn marker is hidden from it. The index
 * counts from 0 and the marker from 1: the third item shows ".3".
 */
function List({ items, ordered }: { items: TextRun[][]; ordered: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={styles.list}>
      {items.map((runs, index) => (
        <View accessible aria-label={listItemText(runs, ordered, index)} key={index} style={styles.item}>
          {/* Written from the left, so that the number stands at the right edge and is read first. */}
          <AppText
            aria-hidden
            style={[styles.text, styles.marker, { color: colors.primary }]}
            variant="bodyMedium"
          >
            {ordered ? `.${index + 1}` : "•"}
          </AppText>
          <Runs runs={runs} style={styles.fill} />
        </View>
      ))}
    </View>
  );
}

/**
 * The caller's style comes last and so wins over the defaults; a list passes flex: 1, which makes
 * long words wrap beside the marker and not under it. Bold runs change both font and colour, and
 * the others inherit from the surrounding text.
 */
function Runs({ runs, style }: { runs: TextRun[]; style?: StyleProp<TextStyle> }) {
  const { colors } = useTheme();
  return (
    <AppText style={[styles.text, { color: colors.onSurfaceVariant }, style]} variant="bodyMedium">
      {runs.map(({ text, bold }, index) => (
        <Text key={index} style={bold ? [styles.bold, { color: colors.onSurface }] : null}>
          {displayText(text)}
        </Text>
      ))}
    </AppText>
  );
}

/**
 * The reversed row puts the marker to the right of its words. Its minimum width keeps the words of
 * short and longer numbers in line, and its fixed writing direction keeps the dot to the left of
 * the digits.
 */
const styles = StyleSheet.create({
  body: { gap: space.sm },
  text: { fontSize: 15, lineHeight: 23 },
  bold: { fontFamily: fontFamilies.bold },
  list: { gap: space.xs },
  item: { alignItems: "flex-start", flexDirection: "row-reverse" },
  marker: { fontFamily: fontFamilies.bold, minWidth: 22, writingDirection: "ltr" },
  fill: { flex: 1 },
});
