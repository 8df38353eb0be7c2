/*
 * Works out the heights of the guide dialog and its video from the window and the safe area; the
 * hook feeds the current measures to the plain function.
 */
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { clamp } from "@/core/clamp";
import { useWindowSize } from "@/platform/view/window";

export const MIN_VIDEO_HEIGHT = 160;

export function getProtectionGuideLayout(windowHeight: number, topInset: number, bottomInset: number) {
  const dialogHeight = Math.max(0, windowHeight - topInset - bottomInset - 32);
  // A window of 800 with insets of 24 and 24 gives a dialog of 720 and a video of 475.2. A dialog
  // of 168 would give 110.88, which is raised to 160.
  return { dialogHeight, videoHeight: clamp(0.66 * dialogHeight, MIN_VIDEO_HEIGHT, 640) };
}

export function useProtectionGuideLayout() {
  const { top, bottom } = useSafeAreaInsets();
  return getProtectionGuideLayout(useWindowSize().height, top, bottom);
}
