/*
 * Draws the round arrow button that sends, with separate looks for ready, nothing to send and
 * blocked.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { radius } from "@/core/look/theme";
import { chatTones } from "./chatTones";

/**
 * Width and height of the visible circle. The hitSlop of 6 on each side brings the touch area to
 * 48.
 */
export const SEND_BUTTON_SIZE = 36;

interface Props {
  /** Names the reason when sending is blocked. */
  label: string;
  disabled: boolean;
  /** Refused for a standing reason, not merely for want of anything to send. */
  blocked?: boolean;
  onPress: () => void;
}

export function SendButton({ label, disabled, blocked = false, onPress }: Props) {
  const theme = useTheme();
  const { colors } = theme;
  // The added 80 is an alpha of 128 in 255, about half, and needs a six-digit hex colour.
  // `blocked` changes only this arrow, which is used while `disabled` is set; alone it neither
  // stops presses nor alters the look.
  const mutedArrow = blocked ? `${colors.onSurfaceVariant}80` : colors.onSurfaceVariant;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={6}
      onPress={() => onPress()}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: disabled ? chatTones(theme).fill : colors.primary },
        pressed && styles.pressed,
      ]}
    >
      <View aria-hidden>
        <Icon source="arrow-up" size={20} color={disabled ? mutedArrow : colors.onPrimary} />
      </View>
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
  pressed: { opacity: 0.8 },
});
