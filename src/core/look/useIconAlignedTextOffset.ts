import { useTheme } from "react-native-paper";
import { useWindowSize } from "@/platform/view/window";

type Variant = "labelSmall" | "labelMedium" | "labelLarge" | "bodySmall" | "bodyMedium" | "bodyLarge";

/** The app's letters sit high in their line; moved down by this, they stand level with an icon beside them. */
export function useIconAlignedTextOffset(variant: Variant = "labelMedium", maxScale = 1.3): number {
  const { fonts } = useTheme();
  const { fontScale } = useWindowSize();
  return Math.round(fonts[variant].fontSize * Math.min(fontScale, maxScale) * 0.17 * 2) / 2;
}
