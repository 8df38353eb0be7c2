/*
 * Draws a small outlined button from two layers: an outer Pressable that takes the touches, and an
 * inner View that is seen as the chip.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { chatTones } from "./chatTones";

/**
 * Height of the visible chip. The touch area adds half of what is missing to a full target above
 * and below: with a target of 48, 4 on each side.
 */
const HEIGHT = 40;

interface Props {
  label: string;
  icon?: string;
  onPress: () => void;
  disabled?: boolean;
}

/** A suggestion or a small action. It answers touches over more than it shows, so rows of chips need no gap. */
export function Chip({ label, icon, onPress, disabled = false }: Props) {
  const theme = useTheme();
  const top = useIconAlignedTextOffset("labelLarge");
  const tones = chatTones(theme);
  // The pressed colour goes to the inner View. On the Pressable it would also fill the padding
  // around the chip.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onPress()}
      style={[styles.touchArea, disabled && styles.disabled]}
    >
      {({ pressed }) => (
        <View
          style={[
            styles.chip,
            // White on the light sheet or on a white card: only the edge shows the chip.
            {
              backgroundColor: pressed ? tones.pressed : tones.chip,
              borderColor: theme.colors.outlineVariant,
            },
          ]}
        >
          {icon ? <Icon source={icon} size={16} color={theme.colors.onSurfaceVariant} /> : null}
          <AppText style={[styles.label, { color: theme.colors.onSurface, top }]}>{label}</AppText>
        </View>
      )}
    </Pressable>
  );
}

/**
 * The extra touch area is padding and not hitSlop, so it takes up room in the layout, and chips in
 * neighbouring rows do not overlap in what they answer to. The chip has only a minimum height, so
 * a label that wraps makes it grow.
 */
const styles = StyleSheet.create({
  touchArea: { maxWidth: "100%", paddingVertical: (touchTarget - HEIGHT) / 2 },
  disabled: { opacity: 0.5 },
  chip: {
    alignItems: "center",
    borderRadius: HEIGHT / 2,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: 6,
    minHeight: HEIGHT,
    paddingHorizontal: 14,
    paddingVertical: space.xxs,
  },
  label: { ...typeRoles.label, flexShrink: 1, fontSize: 14, lineHeight: 22 },
});
