/*
 * Works out the layout from the window less its safe-area insets, and hands the measures it used
 * back with it.
 */
import { useWindowDimensions } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { getResponsiveLayout, type ResponsiveLayout } from "./responsiveLayout";

interface WindowLayout extends ResponsiveLayout {
  /** The window inside the safe area. */
  width: number;
  height: number;
  fontScale: number;
}

export function useResponsiveLayout(): WindowLayout {
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const width = Math.max(0, window.width - insets.left - insets.right);
  const height = window.height - insets.top - insets.bottom;
  // The measures stand after the spread, so they would win over layout fields of the same name.
  return {
    ...getResponsiveLayout(width, height, window.fontScale),
    width,
    height: Math.max(0, height),
    fontScale: window.fontScale,
  };
}
