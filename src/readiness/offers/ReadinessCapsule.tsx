/*
 * Draws a capsule button whose label, colours and spoken text all turn on one flag from the recall
 * provider. It keeps no state: a tap gives feedback and then calls the owner, which decides what
 * happens next.
 */
import { StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";
import { readinessAccentColors } from "@/readiness/look/exerciseColors";
import { useRecall } from "@/readiness/recall/RecallProvider";

const texts = appStrings.mentalExercises.readinessSheet;

/** Opens the readiness sheet, and shows at a glance whether recall pauses are on. */
export function ReadinessCapsule({ onPress }: { onPress(): void }) {
  const { dark } = useTheme();
  // The selector takes just this flag, as nothing else of the recall state is drawn here.
  const isActive = useRecall((recall) => recall.isActive);
  const accent = readinessAccentColors(dark);
  // Icon and label share this colour. When recall is off, `surfaceStyle` is `false`, so the button
  // keeps its own surface and only the ink is set here.
  const color = isActive ? accent.icon : capsuleSurfaceColors[dark ? "dark" : "light"].sceneInk;
  // Moves the label alone. A relative `top` does not change the layout, so the capsule keeps its
  // height and the icon its place.
  const top = useIconAlignedTextOffset();
  return (
    <CapsuleButton
      accessibilityLabel={isActive ? texts.capsuleActiveAccessibility : texts.capsuleAccessibility}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      surfaceStyle={isActive && { backgroundColor: accent.highlight, borderColor: accent.border }}
    >
      <Icon color={color} size={16} source="creation" />
      <AppText maxFontSizeMultiplier={1.3} numberOfLines={1} style={[styles.label, { color, top }]}>
        {isActive ? texts.capsuleActive : texts.capsule}
      </AppText>
    </CapsuleButton>
  );
}

const styles = StyleSheet.create({ label: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium } });
