/*
 * Draws one message of the user: an optional attachment first, then the words in a coloured pill.
 * The words are trimmed and passed through westernDigits, and whether they hold Arabic decides
 * both the direction of the text and whether isolateLatin is applied. Nothing here keeps state;
 * what is drawn follows from the props and the theme.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "react-native-paper";
import { hasArabic, plainText } from "@/chat/text/characters";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { expandTabs } from "@/core/look/displayText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { westernDigits } from "@/core/texts/westernDigits";
import { LinkedText } from "./LinkedText";

/** What the user said, under the pictures that went with it. */
export function UserMessage({ text, attachment }: { text: string; attachment?: ReactNode }) {
  const { colors } = useTheme();
  const words = westernDigits(text.trim());
  // A text of spaces beside an attachment draws the attachment without a pill; a text of spaces
  // alone draws nothing, not even an empty row.
  if (!words && !attachment) return null;
  const isArabic = hasArabic(words);
  const shown = isArabic ? isolateLatin(words) : words;
  return (
    <View style={styles.row}>
      {attachment ? <View style={styles.attachment}>{attachment}</View> : null}
      {shown ? (
        <View
          accessible
          aria-label={appStrings.smartWyla.chat.yours(plainText(shown))}
          style={[styles.pill, { backgroundColor: colors.primary }]}
        >
          <Text selectable style={[styles.text, !isArabic && styles.latin, { color: colors.onPrimary }]}>
            <LinkedText text={expandTabs(shown)} />
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: "flex-start", alignSelf: "stretch", gap: space.xxs },
  attachment: { maxWidth: "80%" },
  // The letters sit high in their line.
  pill: {
    borderRadius: radius.card,
    maxWidth: "80%",
    paddingBottom: 8,
    paddingHorizontal: space.md,
    paddingTop: 12,
  },
  text: { ...typeRoles.body, fontSize: 15, lineHeight: 23, textAlign: "right", writingDirection: "rtl" },
  latin: { textAlign: "left", writingDirection: "ltr" },
});
