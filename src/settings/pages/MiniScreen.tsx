/*
 * Draws a tiny page of a title, two cards and a button from plain views, with no text and nothing
 * to press. It fills its parent, which must therefore have a size.
 */
import { StyleSheet, View } from "react-native";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { darkPaperTheme, lightPaperTheme, radius } from "@/core/look/theme";

/** A page in miniature, in the colours of one theme whichever is in force. */
export function MiniScreen({ dark }: { dark: boolean }) {
  // The colours come from the fixed sets, not from useTheme, so a light miniature stays light
  // while the app is dark.
  const canvas = canvasSurfaceColors[dark ? "dark" : "light"];
  const { colors } = dark ? darkPaperTheme : lightPaperTheme;
  // One element placed twice below; it holds no state, so both cards look the same.
  const card = (
    <View style={[styles.card, { backgroundColor: canvas.card, borderColor: canvas.cardBorder }]}>
      <View style={[styles.line, styles.longLine, { backgroundColor: colors.onSurfaceVariant }]} />
      <View style={[styles.line, { backgroundColor: colors.outlineVariant }]} />
    </View>
  );
  return (
    <View style={[styles.screen, { backgroundColor: canvas.canvasTop }]}>
      <View style={[styles.title, { backgroundColor: colors.onSurface }]} />
      {card}
      {card}
      <View style={[styles.action, { backgroundColor: colors.primary }]} />
    </View>
  );
}

/**
 * The automatic top margin pushes the button to the bottom, whatever height is left under the
 * cards.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, gap: 6, paddingHorizontal: 8, paddingVertical: 12 },
  title: { alignSelf: "flex-end", borderRadius: 2, height: 5, opacity: 0.8, width: "46%" },
  card: { alignItems: "flex-end", borderRadius: 6, borderWidth: 1, gap: 4, padding: 6 },
  line: { borderRadius: 2, height: 3, width: "45%" },
  longLine: { opacity: 0.55, width: "70%" },
  action: { alignSelf: "center", borderRadius: radius.pill, height: 9, marginTop: "auto", width: "64%" },
});
