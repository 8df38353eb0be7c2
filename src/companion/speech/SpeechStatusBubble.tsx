/*
 * Shows a short text, with or without an icon, in a pill whose colours follow the theme's dark
 * flag. The whole pill is one accessible element, and its label has spaces for line breaks, so a
 * text broken into lines for display is still announced as running text.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { companionSpeechColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";

interface Props {
  icon?: string;
  text: string;
  /** It reads as something said, not as a label. */
  speech?: boolean;
}

export function SpeechStatusBubble({ icon, text, speech = false }: Props) {
  const { surface, border, ink } = companionSpeechColors(useTheme().dark);
  return (
    <View
      accessible
      aria-label={text.replaceAll("\n", " ")}
      aria-live="polite"
      style={[styles.pill, speech && styles.spokenPill, { backgroundColor: surface, borderColor: border }]}
    >
      {icon ? <Icon color={ink} size={14} source={icon} /> : null}
      <AppText style={[styles.text, speech && styles.spokenText, { color: ink }]}>{text}</AppText>
    </View>
  );
}

/**
 * The spoken styles come second in the style arrays, so they override only the keys they name.
 * Each radius is half its minimum height, which gives a single line round ends: 21 + 2 × 5 + 2 × 1
 * = 33 stays under 34.
 */
const styles = StyleSheet.create({
  pill: {
    alignItems: "center",
    borderRadius: 17,
    borderWidth: 1,
    boxShadow: "0 3px 12px rgba(12,32,24,0.14)",
    flexDirection: "row-reverse",
    gap: 6,
    minHeight: 34,
    paddingHorizontal: 12,
    paddingVertical: 5,
  },
  spokenPill: { borderRadius: 20, minHeight: 40, paddingHorizontal: 16 },
  text: { flexShrink: 1, fontFamily: fontFamilies.medium, fontSize: 14, lineHeight: 21 },
  spokenText: { fontFamily: fontFamilies.regular, fontSize: 16, lineHeight: 26 },
});
