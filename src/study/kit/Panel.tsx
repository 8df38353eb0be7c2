/*
 * Draws the bordered card that content sits on, and a hairline in the theme's outline colour.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { radius, space } from "@/core/look/theme";
import { useRowColors } from "@/study/rows/useRowColors";

/** A card on the canvas. `flush` leaves the room inside it to its rows. */
export function Panel({ flush = false, style, ...rest }: ComponentProps<typeof View> & { flush?: boolean }) {
  const { canvas } = useRowColors();
  const look = { backgroundColor: canvas.card, borderColor: canvas.cardBorder };
  // `style` comes last in the list, so a caller can override the colours and the padding.
  return <View {...rest} style={[styles.panel, look, !flush && styles.padded, style]} />;
}

export function Rule() {
  const { colors } = useTheme();
  return <View style={{ backgroundColor: colors.outlineVariant, height: StyleSheet.hairlineWidth }} />;
}

/**
 * The clipping matters for `flush`: rows that reach the edge would otherwise cover the rounded
 * corners.
 */
const styles = StyleSheet.create({
  panel: { borderRadius: radius.card, borderWidth: 1, overflow: "hidden" },
  padded: { gap: space.sm, padding: space.md },
});
