import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { textShadowRadius } from "@/core/look/textShadowRadius";
import { fontFamilies } from "@/core/look/theme";
import { lakeSceneColors } from "@/rooms/scene/lakeLightLook";

/** Small words that stand on the water. */
export function sceneLabelStyle(isDark: boolean) {
  return {
    color: isDark ? lakeSceneColors.labelDark : capsuleSurfaceColors.light.sceneInk,
    fontFamily: fontFamilies.medium,
    fontSize: 12,
    lineHeight: 18,
    // By day the water is as dark as a middle grey, and the words need all their strength.
    opacity: isDark ? 0.86 : 1,
    textAlign: "center",
    textShadowColor: isDark ? lakeSceneColors.mistDark : lakeSceneColors.mistLight,
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: textShadowRadius(8),
  } as const;
}
