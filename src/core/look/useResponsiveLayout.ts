/*
 * Measures the window inside its safe area and hands that size to `getResponsiveLayout`, so
 * thresholds apply to the usable space. The font scale comes from a different hook than the size.
 */
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useWholeWindow } from "@/platform/keyboard";
import { useWindowSize } from "@/platform/view/window";
import { getResponsiveLayout, type ResponsiveLayout } from "./responsiveLayout";

interface WindowLayout extends ResponsiveLayout {
  /** The window inside the safe area; the keyboard doesn't make it any smaller. */
  width: number;
  height: number;
  fontScale: number;
}

export function useResponsiveLayout(): WindowLayout {
  const window = useWholeWindow();
  const { fontScale } = useWindowSize();
  const insets = useSafeAreaInsets();
  const width = Math.max(0, window.width - insets.left - insets.right);
  const height = window.height - insets.top - insets.bottom;
  // A window 620 wide with insets of 24 on both sides counts as 572, and so gets the phone layout.
  return {
    ...getResponsiveLayout(width, height, fontScale),
    width,
    height: Math.max(0, height),
    fontScale,
  };
}
