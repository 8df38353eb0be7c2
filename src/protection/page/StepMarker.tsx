/*
 * Draws the round marker of a setup step: a check once it is complete, otherwise its number. It is
 * hidden from screen readers because the label beside it already speaks the number and the
 * progress.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";

/**
 * Width, height and radius share this so that the marker stays a circle. It doesn't grow with the
 * font, which is why the number's scaling is capped at 1.2.
 */
const SIZE = 30;

export function StepMarker({ number, state }: { number: number; state?: "current" | "complete" }) {
  const { colors } = useTheme();
  // A step without a state keeps its number but takes the paler colours of a complete one.
  const isCurrent = state === "current";
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.marker, { backgroundColor: isCurrent ? colors.primary : colors.primaryContainer }]}
    >
      {state === "complete" ? (
        <Icon color={colors.onPrimaryContainer} size={18} source="check" />
      ) : (
        <AppText
          maxFontSizeMultiplier={1.2}
          style={[styles.number, { color: isCurrent ? colors.onPrimary : colors.onPrimaryContainer }]}
          variant="labelLarge"
        >
          {number}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  marker: {
    alignItems: "center",
    borderRadius: SIZE / 2,
    height: SIZE,
    justifyContent: "center",
    width: SIZE,
  },
  number: { fontFamily: fontFamilies.bold, paddingTop: 3, textAlign: "center" },
});
