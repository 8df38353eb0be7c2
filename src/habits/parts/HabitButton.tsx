import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";

type Ripple = ComponentProps<typeof TouchableRipple>;

interface Props extends Pick<Ripple, "aria-label" | "aria-expanded" | "style"> {
  tone?: "filled" | "tonal" | "text" | "quiet" | "danger";
  icon?: string;
  /** The icon follows the label, as an arrow does. */
  iconAfter?: boolean;
  compact?: boolean;
  disabled?: boolean;
  loading?: boolean;
  onPress: () => void;
  children: string;
}

/** Reads from the right, and lets a long label take a second line where the toolkit's would cut it. */
export function HabitButton({
  tone = "text",
  icon,
  iconAfter = false,
  compact = false,
  disabled = false,
  loading = false,
  style,
  children,
  ...rest
}: Props) {
  const { colors } = useTheme();
  const looks = {
    filled: { ink: colors.onPrimary, fill: colors.primary },
    tonal: { ink: colors.onPrimaryContainer, fill: colors.primaryContainer },
    text: { ink: colors.primary, fill: undefined },
    quiet: { ink: colors.onSurfaceVariant, fill: undefined },
    danger: { ink: `${colors.error}D9`, fill: undefined },
  };
  const { fill } = looks[tone];
  const ink = disabled ? colors.onSurfaceDisabled : looks[tone].ink;
  return (
    <TouchableRipple
      {...rest}
      borderless
      role="button"
      aria-disabled={disabled}
      aria-busy={loading}
      disabled={disabled}
      style={[styles.button, fill && { backgroundColor: disabled ? colors.surfaceDisabled : fill }, style]}
    >
      <View style={[styles.content, compact && styles.compact, iconAfter && styles.iconAfter]}>
        {loading ? (
          <ActivityIndicator size={18} color={ink} />
        ) : icon ? (
          <Icon source={icon} size={18} color={ink} />
        ) : null}
        <AppText variant="labelLarge" selectable={false} style={[styles.label, { color: ink }]}>
          {children}
        </AppText>
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  button: { borderRadius: radius.card, justifyContent: "center", maxWidth: "100%", overflow: "hidden" },
  content: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "center",
    minHeight: touchTarget,
    paddingHorizontal: space.md,
    paddingVertical: space.xxs,
  },
  compact: { gap: 6, minHeight: 44, paddingHorizontal: space.sm },
  iconAfter: { flexDirection: "row", gap: 2 },
  label: { flexShrink: 1, textAlign: "center" },
});
