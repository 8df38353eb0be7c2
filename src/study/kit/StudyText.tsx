import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";

interface Props extends ComponentProps<typeof AppText> {
  tone?: "plain" | "muted" | "primary" | "error";
  centred?: boolean;
  /** Read out when it comes or changes, as every failure is. */
  live?: boolean;
}

/** A line of the app's own words. Without any it takes no room. */
export function StudyText({
  tone = "plain",
  centred = false,
  live = tone === "error",
  style,
  ...rest
}: Props) {
  const { colors } = useTheme();
  if (!rest.children) return null;
  const color = {
    plain: colors.onSurface,
    muted: colors.onSurfaceVariant,
    primary: colors.primary,
    error: colors.error,
  }[tone];
  return (
    <AppText
      variant="bodyMedium"
      aria-live={live ? "polite" : undefined}
      {...rest}
      style={[{ color }, !rest.variant && styles.body, centred && styles.centred, style]}
    />
  );
}

const styles = StyleSheet.create({ body: { lineHeight: 22 }, centred: { textAlign: "center" } });
