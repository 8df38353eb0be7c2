import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { focusCompanionRecording } from "@/companion/focus/focusClips";
import { useWylaFocusCompanionSetting } from "@/companion/focus/useWylaFocusCompanionSetting";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";

/** Wyla's word on the first visit, while there is only a seed to speak of. */
export function GardenWelcome() {
  const { colors } = useTheme();
  const { tone, ready } = useWylaFocusCompanionSetting();
  const [isFirstVisit] = useState(() => !getGrowthSnapshot().state.introSeen);
  useEffect(() => {
    if (isFirstVisit) updateGrowth((state) => ({ ...state, introSeen: true }));
  }, [isFirstVisit]);
  if (!isFirstVisit || !ready) return null;
  return (
    <View style={[styles.card, { backgroundColor: `${colors.primary}0D` }]}>
      <CompanionPortrait active calm size={36} />
      <AppText style={styles.words} variant="bodyMedium">
        {focusCompanionRecording(tone, "focus_growth_intro").transcript}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.sm,
    padding: space.md,
  },
  words: { flex: 1, lineHeight: 23 },
});
