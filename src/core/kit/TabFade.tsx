import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { useSurfaceBackdrop } from "@/core/background/surfaceBackdrop";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { space } from "@/core/look/theme";
import { useTabContentInset } from "./tabMetrics";

/** The lake's water at the lower edge of the window. */
const WATER = { light: "#7B918F", dark: "#122322" };

/** A tab's rows pass under the bar, and none looks out below it. */
export function TabFade() {
  const mode = useTheme().dark ? "dark" : "light";
  const isOverScene = useSurfaceBackdrop() === "scene";
  const inset = useTabContentInset();
  const color = isOverScene ? WATER[mode] : canvasSurfaceColors[mode].canvasBottom;
  // The lake is to be seen round the bar, while a plain page may end above it.
  const height = isOverScene ? inset / 2 : inset + space.xl;
  return (
    <LinearGradient
      colors={[`${color}00`, color]}
      locations={[0, Math.min(1, space.xxxl / height)]}
      style={[styles.fade, { height }]}
    />
  );
}

const styles = StyleSheet.create({
  fade: { bottom: 0, left: 0, pointerEvents: "none", position: "absolute", right: 0 },
});
