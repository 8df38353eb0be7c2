/*
 * Chooses between a column and artwork beside the text, with the greatest widths for each, from
 * window size and font scale.
 */
import { clamp } from "@/core/clamp";

export function getPlayerLayout(width: number, height: number, fontScale: number, noSideBySide: boolean) {
  const sideBySide = !noSideBySide && width >= 840 && width > height && fontScale <= 1.3;
  return {
    sideBySide,
    contentMaxWidth: sideBySide ? 1040 : width >= 600 ? 720 : 480,
    artworkMaxWidth: clamp(height * (sideBySide ? 0.46 : 0.38), 0, 360),
  };
}
