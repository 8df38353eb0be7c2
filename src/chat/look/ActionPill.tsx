/*
 * Draws a filled button with a one-line label, and a spinner beside it while its action runs. The
 * same component serves the toolbar and, with `wide`, a full line.
 */
import { Pressable, StyleSheet } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { chatTones } from "./chatTones";

/**
 * The pill is drawn lower than a touch target by this much above and below, and hitSlop gives it
 * back. With a target of 48 it is 40 high and still answers over 48. Both uses must change
 * together.
 */
const SLOP = 4;

interface Props {
  label: string;
  disabled: boolean;
  loading?: boolean;
  /** On a line of its own, not in the composer's toolbar. */
  wide?: boolean;
  onPress: () => void;
}

export function ActionPill({ label, disabled, loading = false, wide = false, onPress }: Props) {
  const theme = useTheme();
  const top = useIconAlignedTextOffset("labelLarge");
  const { colors } = theme;
  const tones = chatTones(theme);
  // The quiet ground is used only when `disabled` is set. Loading alone blocks presses too but
  // keeps the primary colours, so a running action does not look unavailable.
  const quiet = wide ? tones.chip : tones.fill;
  const color = disabled ? colors.onSurfaceVariant : colors.onPrimary;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled || loading}
      aria-busy={loading}
      disabled={disabled || loading}
      hitSlop={SLOP}
      onPress={() => onPress()}
      style={({ pressed }) => [
        styles.pill,
        wide && styles.wide,
        { backgroundColor: disabled ? quiet : colors.primary },
        pressed && styles.pressed,
      ]}
    >
      {loading && <ActivityIndicator aria-hidden size={16} color={color} />}
      <AppText numberOfLines={1} style={[styles.label, { color, top }]}>
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * In a left-to-right layout, row-reverse puts the spinner, which comes first in the code, to the
 * right of the label.
 */
const styles = StyleSheet.create({
  pill: {
    alignItems: "center",
    borderRadius: radius.pill,
    flexDirection: "row-reverse",
    flexShrink: 1,
    gap: space.xs,
    justifyContent: "center",
    minHeight: touchTarget - 2 * SLOP,
    paddingHorizontal: space.md,
  },
  wide: { alignSelf: "stretch", minHeight: touchTarget },
  pressed: { opacity: 0.85 },
  label: { ...typeRoles.label, flexShrink: 1, fontSize: 15, lineHeight: 22, textAlign: "center" },
});
