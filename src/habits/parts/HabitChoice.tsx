import { StyleSheet } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import type { HabitStatus } from "@/habits/records/habit";
import { useWindowSize } from "@/platform/view/window";
import { habitChoiceColors } from "./habitChoiceColors";

interface Props {
  label: string;
  selected: boolean;
  onPress: () => void;
  disabled?: boolean;
  compact?: boolean;
  equalWidth?: boolean;
  tone?: HabitStatus;
}

export function HabitChoice({
  label,
  selected,
  onPress,
  disabled = false,
  compact = false,
  equalWidth = false,
  tone,
}: Props) {
  const theme = useTheme();
  const { colors } = theme;
  const { fontScale } = useWindowSize();
  const chosen =
    tone === "missed"
      ? habitChoiceColors(theme, tone)
      : {
          background: colors.primaryContainer,
          border: colors.primary,
          foreground: colors.onPrimaryContainer,
        };
  const idle = compact
    ? { background: colors.surfaceVariant, border: "transparent", foreground: colors.onSurfaceVariant }
    : { background: "transparent", border: colors.outlineVariant, foreground: colors.onSurface };
  const look = selected ? chosen : idle;
  return (
    <TouchableRipple
      borderless
      role="button"
      aria-label={label}
      aria-selected={selected}
      // A browser's button is pressed, never selected.
      aria-pressed={selected}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.chip,
        { backgroundColor: look.background, borderColor: look.border },
        compact && styles.compact,
        equalWidth && { flexBasis: 76 * fontScale, flexGrow: 1 },
        disabled && styles.disabled,
      ]}
    >
      <AppText variant="labelLarge" style={[styles.label, { color: look.foreground }]}>
        {label}
      </AppText>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  chip: {
    borderRadius: radius.pill,
    borderWidth: 1,
    justifyContent: "center",
    minHeight: 44,
    paddingHorizontal: space.md,
  },
  compact: { borderRadius: radius.control, flex: 1, minWidth: 0, paddingHorizontal: space.xxs },
  disabled: { opacity: 0.5 },
  label: { ...typeRoles.label, textAlign: "center" },
});
