/*
 * Offers one button for each grade and passes the pressed grade to its owner. The buttons come in
 * one after another, in a row that runs from right to left.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { CARD_DEMO_GRADES, type CardDemoGrade, type CardDemoLayout } from "./cardDemoModel";

interface Props {
  layout: CardDemoLayout;
  /**
   * Called on each press. Nothing here remembers an earlier choice, so the owner has to see to it
   * that one grade counts.
   */
  onGrade(grade: CardDemoGrade): void;
}

/** Each stands where its slot on the rail will be. */
export function GradeButtons({ layout, onGrade }: Props) {
  // The order comes from CARD_DEMO_GRADES, the list by which the card finds its slot, so button
  // and slot agree by index. The delay staggers the entrances: index 2 starts after 120 ms and is
  // done at 400.
  return (
    <View style={[styles.row, { gap: layout.gradeGap }]}>
      {CARD_DEMO_GRADES.map((grade, index) => (
        <Entrance delay={60 * index} duration={280} key={grade} style={styles.place}>
          <Pressable
            aria-label={cardsStrings.review[grade]}
            onPress={() => onGrade(grade)}
            role="button"
            style={({ pressed }) => [
              styles.button,
              { height: layout.buttonHeight },
              pressed && styles.pressed,
            ]}
          >
            <AppText maxFontSizeMultiplier={1.5} numberOfLines={1} style={styles.label}>
              {cardsStrings.review[grade]}
            </AppText>
          </Pressable>
        </Entrance>
      ))}
    </View>
  );
}

/**
 * Equal flex gives the buttons equal widths whatever their words are, with layout.gradeGap between
 * them.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row-reverse" },
  place: { flex: 1 },
  button: {
    backgroundColor: colors.pill,
    borderColor: colors.pillBorder,
    borderRadius: 22,
    borderWidth: 1,
    boxShadow: colors.glassHighlight,
    justifyContent: "center",
  },
  pressed: { backgroundColor: colors.pillPressed, transform: [{ scale: 0.97 }] },
  label: {
    color: colors.ink,
    fontFamily: fontFamilies.medium,
    fontSize: 15,
    lineHeight: 22,
    textAlign: "center",
  },
});
