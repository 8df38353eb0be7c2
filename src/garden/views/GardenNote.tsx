/*
 * Draws small text in the theme's muted surface colour, for side remarks.
 */
import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";

/** A line in the muted colour. */
export function GardenNote({ style, ...rest }: ComponentProps<typeof AppText>) {
  const { colors } = useTheme();
  // Order matters: a caller's variant replaces bodySmall, and its style comes last, so it can
  // override the colour.
  return (
    <AppText variant="bodySmall" {...rest} style={[styles.note, { color: colors.onSurfaceVariant }, style]} />
  );
}

const styles = StyleSheet.create({ note: { lineHeight: 19 } });
