/*
 * Draws the app's button in one of five looks, each a set of mode and colours handed to AppButton.
 * The remaining props adjust size, label weight and margins on top of the look. While `busy`, the
 * button shows its spinner and takes no press, so callers need not set `disabled` too.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { space, touchTarget, typeRoles } from "@/core/look/theme";

export type ButtonLook = "filled" | "tonal" | "text" | "quiet" | "danger";

interface Props {
  label: string;
  onPress: () => void;
  look?: ButtonLook;
  icon?: string;
  busy?: boolean;
  disabled?: boolean;
  compact?: boolean;
  /** The press has a haptic of its own, or none. */
  silent?: boolean;
  /** In the place of a tonal button's. */
  colors?: { surface: string; ink: string };
  accessibilityLabel?: string;
  accessibilityHint?: string;
  maxFontSizeMultiplier?: number;
  style?: StyleProp<ViewStyle>;
}

export function StudyButton({
  label,
  onPress,
  look = "filled",
  icon,
  busy = false,
  disabled = false,
  compact = false,
  silent = false,
  colors: own,
  accessibilityLabel,
  accessibilityHint,
  maxFontSizeMultiplier,
  style,
}: Props) {
  const { colors } = useTheme();
  // `own` reaches the tonal look only; with any other look the `colors` prop has no effect. `as
  // const` keeps each mode a literal type instead of a plain string.
  const looks = {
    filled: { mode: "contained" },
    tonal: {
      mode: "contained-tonal",
      buttonColor: own?.surface ?? colors.primaryContainer,
      textColor: own?.ink ?? colors.onPrimaryContainer,
    },
    text: { mode: "text" },
    quiet: { mode: "text", textColor: colors.onSurfaceVariant },
    danger: { mode: "text", textColor: colors.error },
  } as const;
  // The looks with a background get the heavier label unless compact, and the narrower label
  // margins only while neither an icon nor the spinner stands beside the text.
  const hasSurface = look === "filled" || look === "tonal";
  return (
    <AppButton
      {...looks[look]}
      icon={icon}
      loading={busy}
      disabled={disabled || busy}
      accessibilityLabel={accessibilityLabel ?? label}
      accessibilityHint={accessibilityHint}
      {...(maxFontSizeMultiplier && { maxFontSizeMultiplier })}
      onPress={() => {
        // The tick comes before the handler, so it is felt even if the handler leaves the page.
        if (!silent) selectionFeedback();
        onPress();
      }}
      style={[styles.button, style]}
      contentStyle={[styles.content, compact && styles.compact]}
      labelStyle={[
        styles.label,
        hasSurface && !compact && styles.strong,
        hasSurface && !icon && !busy && styles.narrow,
      ]}
    >
      {label}
    </AppButton>
  );
}

/**
 * Later entries win where these are combined: `compact` lowers the minimum height that `content`
 * sets. The reversed row puts the icon to the right of the label.
 */
const styles = StyleSheet.create({
  button: { maxWidth: "100%" },
  content: { flexDirection: "row-reverse", minHeight: touchTarget + space.xxs },
  compact: { minHeight: touchTarget - space.xxs },
  label: { letterSpacing: 0, lineHeight: 24, marginVertical: 0, writingDirection: "rtl" },
  strong: { ...typeRoles.heading, fontSize: 16 },
  narrow: { marginHorizontal: space.sm },
});
