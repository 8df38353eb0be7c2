/*
 * Draws the large card that leads into the quick exercise: duration, title, stages and a start
 * pill over a gradient, with an emblem beside them. The whole card is a single button, and the
 * caller decides what a press does.
 */
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { QuickStartEmblem } from "./QuickStartEmblem";

const texts = appStrings.mentalExercises.quick;

/**
 * With large text the emblem is left out, which gives its width to the words.
 */
export function QuickStartEntry({ largeText, onPress }: { largeText: boolean; onPress(): void }) {
  const { colors, dark } = useTheme();
  const { title } = exerciseColors(dark);
  // The gradient runs from the top right to the bottom left and ends in the surface colour in the
  // dark theme, in the background colour otherwise. The label names the card by its title, and the
  // hint adds the stages and the subtitle. The pill merely looks like a button: it has no handler
  // and is hidden from screen readers, so they do not meet a second control.
  return (
    <ExerciseGlassSurface>
      <LinearGradient
        colors={[colors.primaryContainer, dark ? colors.surface : colors.background]}
        end={{ x: 0, y: 1 }}
        start={{ x: 1, y: 0 }}
      >
        <TouchableRipple
          accessibilityHint={`${texts.stages}. ${texts.subtitle}`}
          aria-label={texts.title}
          onPress={onPress}
          role="button"
        >
          <View style={styles.face}>
            <View style={styles.words}>
              <View style={styles.line}>
                <Icon color={colors.primary} size={16} source="timer-outline" />
                <AppText style={{ color: colors.primary }} variant="labelLarge">
                  {texts.duration}
                </AppText>
              </View>
              <AppText style={{ color: title, fontFamily: fontFamilies.extraBold }} variant="titleLarge">
                {texts.heroTitle}
              </AppText>
              <AppText style={{ color: colors.onPrimaryContainer }} variant="bodyMedium">
                {texts.stages}
              </AppText>
              <View aria-hidden style={[styles.line, styles.pill, { backgroundColor: colors.primary }]}>
                <Icon color={colors.onPrimary} size={18} source="play" />
                <AppText style={{ color: colors.onPrimary }} variant="labelLarge">
                  {texts.start}
                </AppText>
              </View>
            </View>
            {largeText ? null : <QuickStartEmblem color={colors.primary} size={80} />}
          </View>
        </TouchableRipple>
      </LinearGradient>
    </ExerciseGlassSurface>
  );
}

/**
 * `line` serves both the duration and the pill, and `pill` adds the rounded shape to it.
 * `row-reverse` puts the icons to the right of their words in a left-to-right layout, and
 * `flex-end` moves the pill to that same side. Its height is a minimum, so larger type can stretch
 * it. `flex: 1` gives the words the width that the emblem leaves.
 */
const styles = StyleSheet.create({
  face: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm, padding: space.lg },
  words: { flex: 1, gap: space.xxs },
  line: { alignItems: "center", flexDirection: "row-reverse", gap: 6 },
  pill: {
    alignSelf: "flex-end",
    borderRadius: radius.pill,
    marginTop: space.xs,
    minHeight: 40,
    paddingHorizontal: space.md,
  },
});
