/*
 * Lists the breathing exercises on one glass card, in the order of breathingExercises. A row has
 * two touch targets side by side: the wide area reports the exercise through onOpen, the
 * information button through onExplain. The list keeps no state, so what follows a tap is up to
 * its owner.
 */
import { Fragment } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors, readinessAccentColors } from "@/readiness/look/exerciseColors";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { type BreathingExercise, breathingExercises } from "./breathingExercises";

const texts = appStrings.breathing.screen;

interface Props {
  /**
   * The breathing screen answers this by showing the exercise without starting it.
   */
  onOpen(exercise: BreathingExercise): void;
  onExplain(exercise: BreathingExercise): void;
}

export function BreathingList({ onOpen, onExplain }: Props) {
  // The divider takes its colour from the Paper theme, while the texts and icons use the exercise
  // palette for the same light or dark mode.
  const { dark, colors } = useTheme();
  const { title, secondary } = exerciseColors(dark);
  const accent = readinessAccentColors(dark);
  // The key sits on the Fragment because a divider and its row are siblings. A divider comes
  // before each row but the first, so four exercises have three. The information button stands
  // beside the Pressable and not inside it, so a tap on it does not open the exercise as well. The
  // facts line joins the summary values of the steps, so three steps give two dots between them.
  return (
    <ExerciseGlassSurface>
      {breathingExercises.map((exercise, index) => (
        <Fragment key={exercise.id}>
          {index > 0 ? <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} /> : null}
          <View style={styles.row}>
            <Pressable
              aria-label={texts.startExercise(exercise.title)}
              onPress={() => onOpen(exercise)}
              role="button"
              style={({ pressed }) => [styles.area, pressed && styles.pressed]}
            >
              <View style={[styles.badge, { backgroundColor: accent.iconBackground }]}>
                <Icon color={accent.icon} size={22} source={exercise.icon} />
              </View>
              <View style={styles.texts}>
                <AppText style={[styles.title, { color: title }]} variant="titleMedium">
                  {exercise.title}
                </AppText>
                <View style={styles.facts}>
                  <AppText style={{ color: secondary }} variant="bodySmall">
                    {exercise.steps.map((step) => step.summaryValue).join("  •  ")}
                  </AppText>
                  <AppText style={[styles.title, { color: accent.icon }]} variant="bodySmall">
                    {texts.exerciseCycles(exercise.cycles)}
                  </AppText>
                </View>
              </View>
            </Pressable>
            <IconButton
              accessibilityLabel={texts.exerciseInfo(exercise.title)}
              icon="information-outline"
              iconColor={secondary}
              onPress={() => onExplain(exercise)}
              size={20}
            />
          </View>
        </Fragment>
      ))}
    </ExerciseGlassSurface>
  );
}

/**
 * In a left-to-right layout, row-reverse puts the badge at the right edge and the information
 * button at the left, which is why the paddings differ by side. The flex of area and texts lets a
 * long title wrap instead of pushing the button out. The badge is a circle because its radius of
 * 22 is half of 44.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", paddingLeft: space.xxs },
  area: {
    alignItems: "center",
    flex: 1,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 76,
    paddingRight: space.md,
  },
  pressed: { opacity: 0.7 },
  badge: { alignItems: "center", borderRadius: 22, height: 44, justifyContent: "center", width: 44 },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: fontFamilies.bold },
  facts: { columnGap: space.xl, flexDirection: "row-reverse", flexWrap: "wrap" },
  divider: { height: StyleSheet.hairlineWidth, marginHorizontal: space.md },
});
