/*
 * Fills the empty garden with a greeting: a portrait, a seedling, a recorded line shown as text,
 * and a button that hands control back through onStart. The words follow the companion's tone
 * setting, so nothing is drawn until that setting has been read.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { focusCompanionRecording } from "@/companion/focus/focusClips";
import { useWylaFocusCompanionSetting } from "@/companion/focus/useWylaFocusCompanionSetting";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { growthStrings } from "@/core/texts/growthStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";

/** Wyla's word while there is only a seed to speak of, and the way to the timer. */
export function GardenWelcome({ onStart }: { onStart(): void }) {
  const { colors } = useTheme();
  const { tone, ready } = useWylaFocusCompanionSetting();
  // The transcript is picked by tone; drawing earlier could show one tone's words and then swap
  // them.
  if (!ready) return null;
  // 0D is appended as the alpha pair, 13 of 255 or about 5%, so colors.primary must be a six-digit
  // hex colour.
  return (
    <View style={[styles.card, { backgroundColor: `${colors.primary}0D` }]}>
      <View style={styles.speech}>
        <CompanionPortrait active calm size={36} />
        {/* He speaks of it. */}
        <PlantGlyph size={28} stage={1} />
        <AppText style={styles.words} variant="bodyMedium">
          {focusCompanionRecording(tone, "focus_growth_intro").transcript}
        </AppText>
      </View>
      <AppButton contentStyle={styles.button} mode="contained" onPress={onStart}>
        {growthStrings.todayEmpty}
      </AppButton>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.row, gap: space.sm, padding: space.md },
  speech: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  words: { flex: 1, lineHeight: 23 },
  button: { minHeight: touchTarget },
});
