import { Platform, type TextStyle, type ViewStyle } from "react-native";

/** Goes with `textBreakStrategy="balanced"`, which is all that a phone needs. */
export const balancedLines: TextStyle = {};

/** For a text that is cut after two lines. A phone leaves the others out altogether. */
export const withoutTipsBelow: TextStyle = {};

/** Makes a field of several lines as high as its text; a phone's does so by itself. */
export const growsWithText: TextStyle = {};

/** Unseen and untouched, but still there: `display: "none"` would take a list's scroll position with it. */
export const hiddenInPlace: ViewStyle = { opacity: 0, pointerEvents: "none" };

/** A phone takes the screens behind the front one out of the picture by itself. */
export const inactiveScreenStyle: ViewStyle | null = null;

/** Lays a view's children out from the left, whatever the device's language. */
export const leftToRight: ViewStyle = { direction: "ltr" };

/** For a picture that is only moved or scaled. A phone does that without painting it again. */
export const ownLayer: ViewStyle = {};

/** For a text of one line, which needs no overhang then. */
export const marksAboveLine: TextStyle = {};

/** How far a text's view must reach beyond its lines to show it whole. A phone draws nothing outside the view. */
export function textOverhang(_numberOfLines?: number): { above: number; below: number } | null {
  return { above: 8, below: 2 };
}

/** Android lays a line out by its first letter, whatever direction its style names. */
export const lineFollowsFirstLetter: boolean = Platform.OS === "android";
