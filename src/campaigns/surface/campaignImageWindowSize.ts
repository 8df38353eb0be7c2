/*
 * Fits a dialog to a picture by taking the smaller of two widths: the one a dialog may have, and
 * the one at which the picture fills the height.
 */
import type { EdgeInsets } from "react-native-safe-area-context";
import { lightDialogFrame } from "@/core/look/colorSets";
import { DIALOG_EDGE_GAP, getDialogWidth } from "@/core/look/responsiveLayout";

/** The largest dialog of the picture's shape that the window has room for. */
export function campaignImageWindowSize(
  window: { width: number; height: number },
  insets: EdgeInsets,
  aspectRatio: number,
) {
  // The larger side inset counts on both sides: insets of 0 and 44 take off 88.
  const roomWidth = window.width - 2 * Math.max(insets.left, insets.right);
  const frame = 2 * (DIALOG_EDGE_GAP + lightDialogFrame.borderWidth);
  const roomHeight = Math.max(0, window.height - insets.top - insets.bottom - frame);
  // With a dialog width of 360, a room height of 600 and a ratio of 0.5, the height decides: the
  // width is 300 and the height 600.
  const width = Math.floor(Math.min(getDialogWidth(roomWidth), roomHeight * aspectRatio));
  return { width, height: Math.floor(width / aspectRatio) };
}
