/*
 * Draws a round icon button in one of three looks, with the label serving screen readers only.
 * Pressed and disabled share the same dimming.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { SEND_BUTTON_SIZE } from "@/chat/look/SendButton";
import { radius } from "@/core/look/theme";

interface Props {
  icon: string;
  label: string;
  /**
   * "plain" has no background, "quiet" a soft fill, and "filled" the primary colour with a
   * matching icon colour.
   */
  look?: "plain" | "quiet" | "filled";
  disabled?: boolean;
  busy?: boolean;
  onPress(): void;
}

/** An icon of the composer's toolbar, as large as the send button. */
export function RoundButton({ icon, label, look = "plain", disabled = false, busy, onPress }: Props) {
  const theme = useTheme();
  const { colors } = theme;
  const backgroundColor = { plain: "transparent", quiet: chatTones(theme).fill, filled: colors.primary }[
    look
  ];
  // `onPress` is called without the press event. Handlers with optional parameters, such as
  // `pickImage` or `removePicture`, would otherwise take the event for an argument.
  return (
    <Pressable
      aria-busy={busy}
      aria-disabled={disabled}
      aria-label={label}
      disabled={disabled}
      hitSlop={6}
      onPress={() => onPress()}
      role="button"
      style={({ pressed }) => [styles.button, { backgroundColor }, (pressed || disabled) && styles.dimmed]}
    >
      <Icon color={look === "filled" ? colors.onPrimary : colors.onSurfaceVariant} size={20} source={icon} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: "center",
    borderRadius: radius.pill,
    height: SEND_BUTTON_SIZE,
    justifyContent: "center",
    width: SEND_BUTTON_SIZE,
  },
  dimmed: { opacity: 0.6 },
});
