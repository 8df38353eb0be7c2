/*
 * Draws the square check and follows the save that a press starts. While the promise from onPress
 * is open, isSaving keeps the button dimmed. Whether it is ticked comes from the parent alone, so
 * the tick changes with the data and not with the touch.
 */
import { useState } from "react";
import { Animated, Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { radius } from "@/core/look/theme";

interface Props {
  checked: boolean;
  disabled: boolean;
  label: string;
  /**
   * Applied only while checked; otherwise the square stays at 1.
   */
  scale?: Animated.Value;
  /**
   * Undefined means that nothing was started, and the pressed look ends at once.
   */
  onPress: () => Promise<void> | undefined;
}

export function HabitCheckButton({ checked, disabled, label, scale, onPress }: Props) {
  const { colors } = useTheme();
  /** Years of habits take a moment to save; until then it looks pressed. */
  const [isSaving, setSaving] = useState(false);

  async function press() {
    setSaving(true);
    // Without the finally, a failed save would leave the button looking pressed.
    try {
      await onPress();
    } finally {
      setSaving(false);
    }
  }

  // Disabled outranks the rest: a button that is disabled while it saves shows 0.5, not 0.8. The
  // state isSaving changes only the look and blocks no touch.
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={checked}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={4}
      onPress={press}
      style={({ pressed }) => [styles.target, { opacity: disabled ? 0.5 : pressed || isSaving ? 0.8 : 1 }]}
    >
      <Animated.View
        style={[
          styles.square,
          {
            backgroundColor: checked ? colors.primary : colors.primaryContainer,
            transform: [{ scale: checked && scale ? scale : 1 }],
          },
        ]}
      >
        <Icon
          source={checked ? "check-bold" : "check"}
          size={26}
          color={checked ? colors.onPrimary : `${colors.onPrimaryContainer}99`}
        />
      </Animated.View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  target: { borderRadius: radius.row, height: 52, width: 52 },
  square: { alignItems: "center", borderRadius: radius.row, flex: 1, justifyContent: "center" },
});
