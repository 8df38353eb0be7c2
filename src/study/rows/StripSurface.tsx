/*
 * Supplies the rounded, bordered surface of a strip and the round icon well that goes on it. Both
 * take their colours from the row palette, but the tone is not passed between them: a "plain"
 * surface needs `plain` set on its icon too.
 */
import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon } from "react-native-paper";
import { progressRing, radius } from "@/core/look/theme";
import { useRowColors } from "./useRowColors";

interface Props {
  children?: ReactNode;
  tone?: "tint" | "plain";
  style?: StyleProp<ViewStyle>;
}

export function StripSurface({ children, tone = "tint", style }: Props) {
  const { tier, canvas } = useRowColors();
  const look =
    tone === "tint"
      ? { backgroundColor: tier.strip, borderColor: tier.stripBorder }
      : { backgroundColor: canvas.card, borderColor: canvas.cardBorder };
  // The caller's style comes last, so it can add margins or override the look.
  return <View style={[styles.surface, look, style]}>{children}</View>;
}

/** `plain` for a strip of that tone. */
export function StripIcon({ icon, plain = false }: { icon: string; plain?: boolean }) {
  const { colors, tier } = useRowColors();
  return (
    <View
      testID="strip-icon"
      style={[styles.well, { backgroundColor: plain ? tier.iconWell : tier.stripIconWell }]}
    >
      <Icon source={icon} size={20} color={colors.primary} />
    </View>
  );
}

/**
 * Clipping keeps content such as a press ripple inside the rounded corners.
 */
const styles = StyleSheet.create({
  surface: { borderRadius: radius.row, borderWidth: 1, overflow: "hidden" },
  well: {
    alignItems: "center",
    borderRadius: radius.pill,
    height: progressRing.stripWell,
    justifyContent: "center",
    width: progressRing.stripWell,
  },
});
