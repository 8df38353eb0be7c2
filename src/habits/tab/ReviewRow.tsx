/*
 * Shows one pressable row that is worded in two ways. With prompt it names the count, and the
 * spoken label adds what a press does. Without it, both are the plain title.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitText } from "@/habits/parts/HabitText";

interface Props {
  /**
   * Read only when prompt is set.
   */
  count: number;
  /** Days that were put off are not counted out to the user. */
  prompt: boolean;
  disabled: boolean;
  onPress: () => void;
}

const texts = appStrings.habits;

export function ReviewRow({ count, prompt, disabled, onPress }: Props) {
  const { colors } = useTheme();
  // The 12 is a hexadecimal alpha, 18 of 255 or about 7%, so the primary colour has to be a
  // six-digit hex value for this to work. Disabled outranks pressed: 0.5, not 0.72.
  return (
    <Pressable
      role="button"
      aria-label={prompt ? `${texts.reviewCount(count)}. ${texts.reviewAction}` : texts.reviewTitle}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: `${colors.primary}12`, opacity: disabled ? 0.5 : pressed ? 0.72 : 1 },
      ]}
    >
      <Icon source="calendar-check-outline" size={20} color={colors.primary} />
      <HabitText variant="labelLarge" numberOfLines={1} style={styles.text}>
        {prompt ? texts.reviewCount(count) : texts.reviewTitle}
      </HabitText>
      <Icon source="chevron-left" size={20} color={colors.onSurfaceVariant} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: touchTarget,
    paddingHorizontal: space.md,
  },
  text: { flex: 1 },
});
