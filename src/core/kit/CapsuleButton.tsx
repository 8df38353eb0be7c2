import type { ReactNode } from "react";
import { Pressable, type Role, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { capsuleSurfaceColors } from "@/core/look/colorSets";

export const CAPSULE_VISIBLE_HEIGHT = 40;
export const CAPSULE_TOUCH_HEIGHT = 48;

interface Props {
  children?: ReactNode;
  onPress?: () => void;
  tone?: "glass" | "primary" | "plain";
  disabled?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  accessibilityRole?: Role;
  /** Of the touch area. */
  style?: StyleProp<ViewStyle>;
  /** Of the capsule that is seen. */
  surfaceStyle?: StyleProp<ViewStyle>;
}

/** A pill that answers touches over more than it shows. */
export function CapsuleButton({
  children,
  onPress,
  tone = "glass",
  disabled = false,
  accessibilityLabel,
  accessibilityHint,
  accessibilityRole = "button",
  style,
  surfaceStyle,
}: Props) {
  const { colors, dark } = useTheme();
  const glass = capsuleSurfaceColors[dark ? "dark" : "light"];
  const looks = {
    glass: { backgroundColor: glass.surface, borderColor: glass.border },
    primary: { backgroundColor: colors.primary, borderColor: colors.primary },
    plain: { backgroundColor: "transparent", borderColor: "transparent" },
  };
  return (
    <Pressable
      role={accessibilityRole}
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[styles.touchArea, style]}
    >
      {({ pressed }) => (
        <View style={[styles.capsule, looks[tone], surfaceStyle, pressed && styles.pressed]}>{children}</View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  touchArea: { justifyContent: "center", minHeight: CAPSULE_TOUCH_HEIGHT },
  capsule: {
    alignItems: "center",
    borderRadius: 20,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: 6,
    justifyContent: "center",
    minHeight: CAPSULE_VISIBLE_HEIGHT,
    overflow: "hidden",
    paddingHorizontal: 14,
    paddingVertical: 4,
  },
  pressed: { opacity: 0.72 },
});
