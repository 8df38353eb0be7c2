import type { MD3Theme } from "react-native-paper";
import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { companionAtmospherePalette } from "@/core/look/companionAtmospherePalette";

export interface IntentionInputColors {
  primary: string;
  ink: string;
  mutedInk: string;
  surface: string;
  border: string;
  error: string;
}

/** A companion's scene is dark in both themes. */
export function intentionInputColors({ colors, dark }: MD3Theme, darkOverlay: boolean): IntentionInputColors {
  if (darkOverlay) {
    const { border, glass, onSurface, onSurfaceVariant, primary } = companionAtmospherePalette;
    return { border, error: "#FFB4AB", ink: onSurface, mutedInk: onSurfaceVariant, primary, surface: glass };
  }
  const capsule = capsuleSurfaceColors[dark ? "dark" : "light"];
  return {
    border: capsule.border,
    error: colors.error,
    ink: colors.onSurface,
    mutedInk: capsule.mutedInk,
    primary: colors.primary,
    // At night the lake's horizon still shines: white glass would swallow the words.
    surface: dark ? capsule.surface : "rgba(255,255,255,0.68)",
  };
}
