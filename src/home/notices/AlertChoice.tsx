/*
 * Draws a full-width pill button with a label and an optional description, in a filled or a quiet
 * look. While its choice is being applied, a spinner takes the place of both texts.
 */
import { Pressable, StyleSheet } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";

interface Props {
  label: string;
  /** Left out where the label says all. */
  description?: string;
  /**
   * "primary" fills the pill with the primary colour and enlarges the label; "quiet" leaves the
   * background out.
   */
  emphasis: "primary" | "quiet";
  /**
   * Blocks presses on its own, whatever loading says. A caller that sets only loading gets a
   * spinner on a button that can still be pressed.
   */
  disabled: boolean;
  /** The choice is being applied. */
  loading: boolean;
  onPress: () => void;
}

/** One large answer; a screen reader hears its label and description as one button. */
export function AlertChoice({ label, description, emphasis, disabled, loading, onPress }: Props) {
  const { colors } = useTheme();
  const isPrimary = emphasis === "primary";
  const labelColor = isPrimary ? colors.onPrimary : colors.primary;
  const descriptionColor = isPrimary ? colors.onPrimary : colors.onSurfaceVariant;
  // The aria-label stays while the spinner hides the texts, so the button keeps its name. Only a
  // button that is disabled without loading is faded: of three disabled choices, the one being
  // applied keeps its full strength and the other two drop to 0.55.
  return (
    <Pressable
      role="button"
      aria-label={description ? `${label}. ${description}` : label}
      aria-busy={loading}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        isPrimary ? [styles.primary, { backgroundColor: colors.primary }] : styles.quiet,
        disabled && !loading && styles.disabled,
        pressed && styles.pressed,
      ]}
    >
      {loading ? (
        <ActivityIndicator size={20} color={labelColor} />
      ) : (
        <>
          <AppText
            numberOfLines={1}
            style={[styles.label, isPrimary && styles.primaryLabel, { color: labelColor }]}
          >
            {label}
          </AppText>
          {description ? (
            <AppText
              numberOfLines={2}
              style={[styles.description, isPrimary && styles.soft, { color: descriptionColor }]}
            >
              {description}
            </AppText>
          ) : null}
        </>
      )}
    </Pressable>
  );
}

/**
 * The minimum heights also hold the pill open while the small spinner stands in for the texts, so
 * the layout does not jump.
 */
const styles = StyleSheet.create({
  choice: {
    alignItems: "center",
    borderRadius: radius.pill,
    justifyContent: "center",
    paddingHorizontal: 10,
    paddingVertical: 6,
    width: "100%",
  },
  // On a narrow phone the description takes a second line.
  primary: { minHeight: 64 },
  quiet: { minHeight: 58 },
  disabled: { opacity: 0.55 },
  pressed: { opacity: 0.82 },
  label: { fontFamily: fontFamilies.bold, fontSize: 15, lineHeight: 22, textAlign: "center" },
  primaryLabel: { fontSize: 16, lineHeight: 24 },
  description: { fontSize: 12.5, lineHeight: 18, textAlign: "center" },
  soft: { opacity: 0.8 },
});
