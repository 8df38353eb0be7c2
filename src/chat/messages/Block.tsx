/*
 * Draws one parsed block of an answer as selectable text. `Block` picks the renderer by the
 * block's shape: blocks with spans go to `FromRight`, which handles prose, headings and list
 * items, and blocks with a plain `text` go to `FromLeft`, which handles Latin lines, formulas and
 * code. Both take their text colour from `Block` and put the gap before a block on its outermost
 * element.
 */
import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "react-native-paper";
import { outsideIsolates } from "@/chat/text/isolateLatin";
import type { RichBlock, TextBlock } from "@/chat/text/lineBlocks";
import type { SpanBlock } from "@/chat/text/readMarker";
import { displayText, expandTabs } from "@/core/look/displayText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { rightToLeftText } from "@/core/texts/direction";
import { monospaceFont } from "@/platform/fonts";
import { LinkedText } from "./LinkedText";

/**
 * `Kind` is the shape of the block, so each renderer accepts just the blocks it can draw.
 */
interface Props<Kind> {
  block: Kind;
  color: string;
}

/** One block of an answer, in its own direction. Not `AppText`: its no-break spaces would be copied with code. */
export function Block({ block }: { block: RichBlock }) {
  const color = useTheme().colors.onSurface;
  // The test is for the key, not its value, so a block with an empty `text` still goes to
  // `FromLeft`.
  return "text" in block ? (
    <FromLeft block={block} color={color} />
  ) : (
    <FromRight block={block} color={color} />
  );
}

function FromRight({ block: { kind, spans, isLatin, marker, gapBefore }, color }: Props<SpanBlock>) {
  const isItem = kind === "bullet" || kind === "number";
  // A Latin line only has its tabs expanded. Other text goes through `displayText`, but
  // `outsideIsolates` keeps that away from the isolated runs.
  const shown = (text: string) => (isLatin ? expandTabs(text) : outsideIsolates(text, displayText));
  // An item's text takes the remaining width instead of the gap, because the gap belongs to the
  // row around it. Putting it here would push the text below its marker.
  const line = (
    <Text
      role={kind === "heading" ? "heading" : undefined}
      selectable
      style={[
        styles.prose,
        kind === "heading" && styles.heading,
        isItem ? styles.itemText : gapBefore && styles.gap,
        isLatin && styles.latinLine,
        { color },
      ]}
    >
      {isLatin ? null : rightToLeftText("")}
      {spans.map((span, position) => {
        // `LinkedText` yields pieces without a text element around them, so they take font and
        // colour from the parent, and a strong span needs just one wrapper that sets the font. The
        // key stands on both, as either may be the outermost element of the list.
        const text = <LinkedText key={position} text={shown(span.text)} />;
        if (!span.strong) return text;
        return (
          <Text key={position} style={styles.strong}>
            {text}
          </Text>
        );
      })}
    </Text>
  );
  if (!isItem) return line;
  // The marker stands beside the text, so that an item's further lines begin under its first word.
  return (
    <View style={[styles.item, gapBefore && styles.gap]}>
      <Text style={[styles.prose, styles.marker, { color }]}>
        {rightToLeftText(marker ? `${marker}.` : "•")}
      </Text>
      {line}
    </View>
  );
}

/**
 * Links are made in Latin lines alone; a formula or a piece of code is shown without pressable
 * addresses.
 */
function FromLeft({ block: { kind, text, gapBefore }, color }: Props<TextBlock>) {
  const { colors, dark } = useTheme();
  const line = (
    <Text
      selectable
      style={[styles.fromLeft, styles[kind], kind === "latin" && gapBefore && styles.gap, { color }]}
    >
      {kind === "latin" ? <LinkedText text={expandTabs(text)} /> : expandTabs(text)}
    </Text>
  );
  if (kind === "latin") return line;
  // The box is one element for a screen reader: a formula is read through its own wording, code as
  // its plain text. `gap` follows `box` in the list, so its top margin replaces the smaller one of
  // the box. The tint appends two hex digits to `primary`, about 12 % in the dark and 5 % in the
  // light.
  return (
    <View
      accessible
      aria-label={kind === "formula" ? appStrings.smartWyla.chat.formula(text) : text}
      style={[
        styles.box,
        gapBefore && styles.gap,
        { backgroundColor: colors.primary + (dark ? "1F" : "0D") },
      ]}
    >
      {line}
    </View>
  );
}

/**
 * `latin`, `formula` and `code` are looked up by the block's kind, so their names must match the
 * kinds of `TextBlock`.
 */
const styles = StyleSheet.create({
  gap: { marginTop: space.sm },
  prose: {
    fontFamily: fontFamilies.regular,
    fontSize: 15,
    lineHeight: 25,
    textAlign: "right",
    writingDirection: "rtl",
  },
  heading: { fontFamily: fontFamilies.bold, fontSize: 16, lineHeight: 26 },
  latinLine: { writingDirection: "ltr" },
  strong: { fontFamily: fontFamilies.bold },
  item: { alignItems: "baseline", flexDirection: "row-reverse", gap: 6, paddingRight: space.xxs },
  marker: { fontFamily: fontFamilies.bold, minWidth: space.sm },
  itemText: { flex: 1 },
  fromLeft: { textAlign: "left", writingDirection: "ltr" },
  latin: { fontFamily: fontFamilies.regular, fontSize: 15, lineHeight: 25 },
  formula: { fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 24, top: 2 },
  code: { fontFamily: monospaceFont, fontSize: 14, lineHeight: 21 },
  box: {
    borderRadius: radius.control,
    marginBottom: space.xxs,
    marginTop: space.xxs,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
});
