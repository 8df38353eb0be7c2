import type { ViewStyle } from "react-native";
import { clamp } from "@/core/clamp";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";

/** One size for every page of a sheet, so that it stands still while its content changes. */
export function usePrayerSheetStyle(): ViewStyle {
  const height = clamp(useResponsiveLayout().height - 40, 0, 680);
  return { height, maxHeight: height, maxWidth: 560, width: "94%" };
}
