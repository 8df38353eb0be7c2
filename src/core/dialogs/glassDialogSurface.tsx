import { StyleSheet, View, type ViewStyle } from "react-native";
import { type MD3Theme, useTheme } from "react-native-paper";
import { androidDialogGlassTint, radius } from "@/core/look/theme";

/** The look of a glass dialog, also for one that a feature composes itself on `AppDialog`. */
export function glassDialogSurfaceStyle(theme: MD3Theme, maxWidth = 400): ViewStyle {
  return {
    alignSelf: "center",
    // The backdrop below gives the colour.
    backgroundColor: "transparent",
    borderColor: theme.dark ? "rgba(255,255,255,0.13)" : "rgba(255,255,255,0.7)",
    borderRadius: radius.sheet,
    borderWidth: 1,
    elevation: 8,
    maxWidth,
    overflow: "hidden",
    shadowColor: theme.colors.shadow,
    shadowOffset: { width: 0, height: 10 },
    shadowOpacity: theme.dark ? 0.32 : 0.18,
    shadowRadius: 24,
    width: "90%",
  };
}

/** The tint that fills the surface, placed first in it. */
export function GlassDialogBackdrop() {
  const { dark } = useTheme();
  const backgroundColor = dark ? androidDialogGlassTint.dark : androidDialogGlassTint.light;
  return <View style={[StyleSheet.absoluteFill, styles.tint, { backgroundColor }]} />;
}

const styles = StyleSheet.create({ tint: { pointerEvents: "none" } });
