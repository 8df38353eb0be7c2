/*
 * Supplies the building blocks of a question to the user: an icon badge, the centred explanation
 * and a pair of answer buttons. They are separate so that a caller can place the explanation and
 * the buttons in different parts of its layout, or use just one of them. None holds state; answers
 * leave through onConfirm and onCancel.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";

const texts = appStrings.habits;

export function HabitConfirmationIcon({ icon }: { icon: string }) {
  // The 14 appended to the primary color below is a hex alpha of 20 out of 255, about 8 percent.
  // It forms a valid color only while the theme gives the primary color as six hex digits.
  const { colors } = useTheme();
  return (
    <View style={[styles.badge, { backgroundColor: `${colors.primary}14` }]}>
      <Icon source={icon} size={26} color={colors.primary} />
    </View>
  );
}

interface ContentProps {
  description: string;
  detail?: string;
  icon?: string;
}

export function HabitConfirmationContent({ description, detail, icon }: ContentProps) {
  return (
    <View style={styles.content}>
      {icon ? <HabitConfirmationIcon icon={icon} /> : null}
      <HabitText tone="muted" centred style={styles.description}>
        {description}
      </HabitText>
      {detail ? (
        <HabitText variant="bodySmall" tone="muted" centred>
          {detail}
        </HabitText>
      ) : null}
    </View>
  );
}

interface ActionsProps {
  label: string;
  /** The safe answer is then the prominent one. */
  destructive?: boolean;
  /**
   * Takes effect only together with destructive; otherwise the second button reads texts.cancel.
   */
  safeLabel?: string;
  disabled: boolean;
  /** Only the confirming button is off. */
  unavailable?: boolean;
  loading?: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

export function HabitConfirmationActions({
  label,
  destructive = false,
  safeLabel = texts.cancel,
  disabled,
  unavailable = false,
  loading,
  onConfirm,
  onCancel,
}: ActionsProps) {
  const confirm = (
    <HabitButton
      tone={destructive ? "danger" : "filled"}
      disabled={disabled || unavailable}
      loading={loading}
      onPress={onConfirm}
    >
      {label}
    </HabitButton>
  );
  // Ignores unavailable, so the user can still back out when confirming is impossible; only
  // disabled turns off both buttons.
  const cancel = (
    <HabitButton tone={destructive ? "filled" : "quiet"} disabled={disabled} onPress={onCancel}>
      {destructive ? safeLabel : texts.cancel}
    </HabitButton>
  );
  return (
    <View style={styles.actions}>
      {destructive ? cancel : confirm}
      {destructive ? confirm : cancel}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: 18,
    height: 48,
    justifyContent: "center",
    width: 48,
  },
  content: { gap: 10 },
  description: { lineHeight: 24 },
  actions: { gap: space.xxs },
});
