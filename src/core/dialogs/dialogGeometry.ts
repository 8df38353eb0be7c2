import type { ViewStyle } from "react-native";
import type { EdgeInsets } from "react-native-safe-area-context";
import { DIALOG_EDGE_GAP, getDialogWidth } from "@/core/look/responsiveLayout";

interface Window {
  width: number;
  height: number;
}

/** The share of the width that a style asks for, 1 unless it is a percentage. */
function getWidthFraction(width: ViewStyle["width"]): number {
  return typeof width === "string" && width.endsWith("%") ? Number.parseFloat(width) / 100 : 1;
}

function getSafeWidth(window: Window, insets: EdgeInsets): number {
  return window.width - 2 * Math.max(insets.left, insets.right);
}

function asNumber(value: unknown): number | undefined {
  return typeof value === "number" ? value : undefined;
}

export function getAppDialogSize(
  style: ViewStyle,
  window: Window,
  insets: EdgeInsets,
  keyboardInset: number,
) {
  const preferred = asNumber(style.maxWidth) ?? asNumber(style.width);
  const room = window.height - insets.top - Math.max(insets.bottom, keyboardInset) - 32;
  return {
    width: getDialogWidth(getSafeWidth(window, insets), preferred, getWidthFraction(style.width)),
    maxHeight: Math.min(asNumber(style.maxHeight) ?? Number.POSITIVE_INFINITY, Math.max(0, room)),
  };
}

export type SheetPresentation = "dialog" | "bottom-sheet";

export function getSwipeDialogSize(
  style: ViewStyle,
  window: Window,
  insets: EdgeInsets,
  presentation: SheetPresentation,
) {
  const isSheet = presentation === "bottom-sheet";
  /** What the keyboard may take of the height without making the surface any shorter. */
  const floor = isSheet ? 0 : insets.bottom;
  const height = window.height - insets.top - DIALOG_EDGE_GAP * (isSheet ? 1 : 2);
  return {
    width: getDialogWidth(
      getSafeWidth(window, insets),
      asNumber(style.maxWidth),
      getWidthFraction(style.width),
      isSheet ? 0 : DIALOG_EDGE_GAP,
    ),
    maxHeight: Math.min(asNumber(style.maxHeight) ?? Number.POSITIVE_INFINITY, Math.max(0, height - floor)),
    space: { height, floor },
  };
}
