import type { ViewStyle } from "react-native";
import { radius } from "@/core/look/theme";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";

/** The gold-edged glass on which the plan and the week stand. */
export const sceneCard: ViewStyle = {
  backgroundColor: colors.card,
  borderColor: colors.goldEdge,
  borderRadius: radius.card,
  borderWidth: 1,
  boxShadow: colors.glassHighlight,
};
