/*
 * Joins the Paper theme's colours with the app's tier and canvas sets for the same light or dark
 * mode.
 */
import { useTheme } from "react-native-paper";
import { canvasSurfaceColors, pageTierColors } from "@/core/look/colorSets";

export function useRowColors() {
  const { colors, dark } = useTheme();
  const mode = dark ? "dark" : "light";
  return { colors, tier: pageTierColors[mode], canvas: canvasSurfaceColors[mode] };
}
