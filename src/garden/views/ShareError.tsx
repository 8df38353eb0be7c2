/*
 * Shows a failed share as a small centred line in the theme's error colour, marked as an alert and
 * a polite live region so that screen readers can announce it.
 */
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";

export function ShareError({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <AppText
      accessibilityLiveRegion="polite"
      role="alert"
      style={[styles.text, { color: colors.error }]}
      variant="bodySmall"
    >
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({ text: { marginTop: space.sm, textAlign: "center" } });
