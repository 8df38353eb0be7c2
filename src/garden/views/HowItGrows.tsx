/*
 * Draws the help panel of the garden: a strip of plant stages with their names, the list of rules,
 * and a note beside a button that leads to the companion's settings. The wording comes from the
 * shared growth texts and the stages from the garden model, so a new stage needs a name in the
 * texts as well. It keeps no state; the button's handler is the one action.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { PLANT_STAGES } from "@/garden/model/plantStage";
import { GardenNote } from "./GardenNote";

/**
 * Pairs of icon and text, drawn from top to bottom in this order. The icon also serves as the
 * React key, so two rules must not share one.
 */
const RULES = [
  ["check-circle-outline", texts.rules.counts],
  ["minus-circle-outline", texts.rules.excluded],
  ["heart-outline", texts.rules.kind],
  ["timer-outline", texts.rules.open],
  ["flower-outline", texts.rules.species],
  ["star-four-points-outline", texts.rules.pearl],
  ["water-outline", texts.rules.dew],
  ["island", texts.rules.meadow],
] as const;

/** The stages and rules of the garden. `onLeave` comes before the settings open. */
export function HowItGrows({ onLeave }: { onLeave(): void }) {
  const { colors } = useTheme();
  function openSettings() {
    selectionFeedback();
    onLeave();
    openPage({ pathname: "/settings-section", params: { section: "wyla-companion" } });
  }
  // Appending 0D adds an alpha of 13/255, about 5 %, which works only while the theme gives its
  // primary colour as six-digit hex. Stage names are looked up one lower, so stage 1 reads entry
  // 0.
  return (
    <>
      <View style={[styles.stages, { backgroundColor: `${colors.primary}0D` }]}>
        {PLANT_STAGES.map((stage) => (
          <View accessible aria-label={texts.stages[stage - 1]} key={stage} role="img" style={styles.stage}>
            <PlantGlyph size={32} stage={stage} />
            <AppText variant="labelMedium">{texts.stages[stage - 1]}</AppText>
          </View>
        ))}
      </View>
      <GardenNote>{texts.stagesCaption}</GardenNote>
      {RULES.map(([icon, rule]) => (
        <View key={icon} style={styles.rule}>
          <Icon color={colors.onSurfaceVariant} size={18} source={icon} />
          <AppText style={styles.ruleText} variant="bodyMedium">
            {rule}
          </AppText>
        </View>
      ))}
      <View style={styles.display}>
        <GardenNote style={styles.fill}>{texts.displayElsewhere}</GardenNote>
        <AppButton compact onPress={openSettings}>
          {texts.openWylaSettings}
        </AppButton>
      </View>
    </>
  );
}

/**
 * In a left-to-right layout the reversed rows put the first stage and each rule's icon at the
 * right. `ruleText` takes the remaining width, so long rules wrap beside their icon.
 */
const styles = StyleSheet.create({
  stages: { borderRadius: radius.row, flexDirection: "row-reverse", paddingVertical: space.sm },
  stage: { alignItems: "center", flex: 1, gap: 6 },
  rule: { flexDirection: "row-reverse", gap: 10 },
  ruleText: { flex: 1, lineHeight: 21 },
  display: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  fill: { flex: 1 },
});
