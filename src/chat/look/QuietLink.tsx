/*
 * Draws a text button that has no ground until it is pressed, with an optional icon and a spinner
 * for a running action.
 */
import { Pressable, StyleSheet } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { chatTones } from "./chatTones";

interface Props {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /**
   * Gives way to the spinner while loading, so the two are never shown together.
   */
  icon?: string;
  /** In the colour of secondary text: the way out, beside a way on. */
  muted?: boolean;
  /** Its action is running. */
  loading?: boolean;
  /**
   * Replaces the label for screen readers only, for when the visible words are too short to stand
   * alone.
   */
  accessibilityLabel?: string;
}

/** A compact text button without a frame. */
export function QuietLink({ label, onPress, disabled, icon, muted, loading, accessibilityLabel }: Props) {
  const theme = useTheme();
  const top = useIconAlignedTextOffset("labelLarge");
  const { colors } = theme;
  const ownColor = muted ? colors.onSurfaceVariant : colors.primary;
  // Disabled wins over `muted`. Loading blocks presses as well but leaves the colour as it is, and
  // the spinner takes the same colour as the label.
  const color = disabled ? colors.onSurfaceDisabled : ownColor;
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel ?? label}
      aria-disabled={disabled || loading}
      aria-busy={loading}
      disabled={disabled || loading}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.link, pressed && { backgroundColor: chatTones(theme).fill }]}
    >
      {loading && <ActivityIndicator aria-hidden size={16} color={color} />}
      {icon && !loading ? <Icon source={icon} size={18} color={color} /> : null}
      <AppText style={[styles.label, { color, top }]}>{label}</AppText>
    </Pressable>
  );
}

/**
 * Without a frame the size is easily overlooked: both minimums keep even a very short label at a
 * full touch target, so this link needs no hitSlop.
 */
const styles = StyleSheet.create({
  link: {
    alignItems: "center",
    borderRadius: radius.control,
    flexDirection: "row-reverse",
    gap: 6,
    justifyContent: "center",
    maxWidth: "100%",
    minHeight: touchTarget,
    minWidth: touchTarget,
    paddingHorizontal: space.xs,
  },
  label: { ...typeRoles.label, flexShrink: 1, fontSize: 14, lineHeight: 22 },
});
