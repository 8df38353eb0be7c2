/*
 * Draws one exercise as a pressable row, with its icon on the right, title, duration and a short
 * description beside it, and a chevron on the left. The words are looked up by the exercise's id,
 * and the press is handed to the caller.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { ReadinessExercise } from "@/readiness/exercises";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { EXERCISE_ICON_SIZE, ExerciseIcon } from "@/readiness/look/ExerciseIcon";

/** Where a row's words begin, and so the line between two rows. */
export const EXERCISE_ROW_INSET = space.md + EXERCISE_ICON_SIZE + space.sm;

const texts = appStrings.mentalExercises;

interface Props {
  exercise: ReadinessExercise;
  /**
   * Lets the short description wrap freely. Otherwise it is cut after one line.
   */
  largeText: boolean;
  onPress(): void;
}

export function ExerciseCard({ exercise, largeText, onPress }: Props) {
  const colors = exerciseColors(useTheme().dark);
  // `description` goes into the spoken label, while the row shows the compact text. `hint` may be
  // absent, and the breathing hint then takes its place.
  const { title, duration, description, hint } = texts.items[exercise.id];
  // Changes the spoken hint to that of a preview. The row stays pressable, so the caller's
  // `onPress` must cope with such an exercise too.
  const isAnnounced = exercise.availability === "soon";
  return (
    <TouchableRipple
      accessibilityHint={isAnnounced ? texts.previewHint : (hint ?? texts.breathingHint)}
      aria-label={texts.accessLabel(title, duration, description, texts[exercise.availability])}
      onPress={onPress}
      role="button"
    >
      <View style={styles.row}>
        <ExerciseIcon exercise={exercise} />
        <View style={styles.words}>
          <View style={styles.heading}>
            <AppText style={{ color: colors.title, fontFamily: fontFamilies.bold }} variant="titleMedium">
              {title}
            </AppText>
            <AppText style={{ color: colors.secondary }} variant="labelMedium">
              {duration}
            </AppText>
          </View>
          <AppText
            numberOfLines={largeText ? undefined : 1}
            style={{ color: colors.secondary }}
            variant="bodyMedium"
          >
            {texts.compactDescriptions[exercise.id]}
          </AppText>
        </View>
        <Icon color={colors.secondary} size={20} source="chevron-left" />
      </View>
    </TouchableRipple>
  );
}

/**
 * `row-reverse` sets the first child at the right in a left-to-right layout. From that edge come
 * `space.md`, the icon and a gap of `space.sm`, the same sum as `EXERCISE_ROW_INSET`, so a change
 * to one needs the other, or the dividers no longer line up with the words.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    paddingLeft: space.sm,
    paddingRight: space.md,
    paddingVertical: space.sm,
  },
  words: { flex: 1, gap: 2 },
  heading: {
    alignItems: "baseline",
    columnGap: space.xs,
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    justifyContent: "space-between",
  },
});
