/*
 * Draws one kept thought as a list item, with its text above a button to plan it and a button to
 * remove it. It holds no state and does no work itself: ThoughtReview decides which row is in hand
 * and passes the callbacks that act on the thought.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.mentalExercises.mindDump.review;

interface Props {
  text: string;
  isFirst: boolean;
  /**
   * Separate from `disabled`: while one thought is worked on, ThoughtReview disables the buttons
   * of all rows but sets this for the one whose key is in hand. While the review closes, rows are
   * disabled and none is in hand.
   */
  isInHand: boolean;
  disabled: boolean;
  onPlan(): void;
  onRemove(): void;
}

export function ReviewRow({ text, isFirst, isInHand, disabled, onPlan, onRemove }: Props) {
  const { colors } = useTheme();
  return (
    <View
      role="listitem"
      style={[styles.row, !isFirst && styles.divided, { borderColor: colors.outlineVariant }]}
    >
      <AppText variant="bodyLarge">{text}</AppText>
      <View style={styles.actions}>
        <AppButton
          contentStyle={styles.button}
          disabled={disabled}
          icon="calendar-plus"
          loading={isInHand}
          mode="contained-tonal"
          onPress={onPlan}
        >
          {texts.addToPlanning}
        </AppButton>
        <AppButton
          contentStyle={styles.button}
          disabled={disabled}
          icon="trash-can-outline"
          onPress={onRemove}
          textColor={colors.onSurfaceVariant}
        >
          {texts.remove}
        </AppButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.xs, paddingVertical: space.sm },
  divided: { borderTopWidth: StyleSheet.hairlineWidth },
  actions: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  button: { flexDirection: "row-reverse", minHeight: 44 },
});
