/*
 * Draws a selectable pill that keeps no selection itself: a press calls the parent, which must
 * pass a new `selected` back before the colours and the checked state change. The welcome uses it
 * for goals, of which several can be on, and for reminder times, of which one is picked.
 */
import { Pressable, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";

interface Props {
  /**
   * Cut to one line on screen, while `aria-label` still carries it whole.
   */
  label: string;
  selected: boolean;
  /** One of its group, where a goal is one of several. */
  radio?: boolean;
  onPress: () => void;
}

export function GoalChip({ label, selected, radio = false, onPress }: Props) {
  const { colors } = useTheme();
  return (
    <Pressable
      role={radio ? "radio" : "checkbox"}
      aria-checked={selected}
      aria-label={label}
      hitSlop={space.xxs}
      onPress={() => onPress()}
      style={({ pressed }) => [
        styles.chip,
        selected
          ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
          : { backgroundColor: colors.surface, borderColor: colors.outlineVariant },
        pressed && styles.pressed,
      ]}
    >
      <AppText
        numberOfLines={1}
        style={{ color: selected ? colors.onPrimaryContainer : colors.onSurface }}
        variant="labelLarge"
      >
        {label}
      </AppText>
    </Pressable>
  );
}

/**
 * The border has its width in both states, so selecting changes colours and not the chip's size.
 */
const styles = StyleSheet.create({
  chip: {
    borderRadius: radius.pill,
    borderWidth: 1,
    justifyContent: "center",
    maxWidth: "100%",
    minHeight: 40,
    paddingHorizontal: space.sm,
  },
  pressed: { transform: [{ scale: 0.97 }] },
});
