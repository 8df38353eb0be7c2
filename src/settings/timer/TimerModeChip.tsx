/*
 * Draws one pill-shaped choice that screen readers meet as a radio button. The parent decides
 * whether it is selected; the chip turns that flag into colours and accessibility state. A press
 * is reported even when the chip is already selected, so the parent has to handle a repeated
 * choice.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";

interface Props {
  label: string;
  hint: string;
  selected: boolean;
  onPress: () => void;
  /**
   * Comes last in the style list, so the parent's values win over the chip's own.
   */
  style?: StyleProp<ViewStyle>;
}

/**
 * The chip's minimum height is 8 less than touchTarget; 4 above and 4 below make up for it, so the
 * two have to change together.
 */
const reach = { top: 4, bottom: 4 };

export function TimerModeChip({ label, hint, selected, onPress, style }: Props) {
  const { colors } = useTheme();
  // Only colours differ between the two looks, so selecting a chip doesn't move its neighbours.
  const look = selected
    ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
    : { backgroundColor: colors.surface, borderColor: colors.outline };
  return (
    <TouchableRipple
      accessibilityHint={hint}
      accessibilityState={{ selected }}
      aria-checked={selected}
      aria-label={label}
      borderless
      hitSlop={reach}
      onPress={onPress}
      rippleColor={`${colors.primary}14`}
      role="radio"
      style={[styles.chip, look, style]}
    >
      <View style={styles.content}>
        <AppText
          numberOfLines={1}
          style={[styles.label, { color: selected ? colors.onPrimaryContainer : colors.onSurfaceVariant }]}
          variant="labelLarge"
        >
          {label}
        </AppText>
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  chip: { borderRadius: radius.pill, borderWidth: 1, justifyContent: "center", minHeight: touchTarget - 8 },
  content: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    justifyContent: "center",
    paddingHorizontal: space.sm,
  },
  label: { ...typeRoles.label, flexShrink: 1, textAlign: "center" },
});
