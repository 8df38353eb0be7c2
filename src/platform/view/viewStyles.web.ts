import type { TextStyle, ViewStyle } from "react-native";

export const balancedLines = { textWrapStyle: "balance" } as TextStyle;

/** The tips of a line that is hidden below reach into the last one that is shown. */
export const withoutTipsBelow = { clipPath: "inset(0 0 3px)" } as TextStyle;

/** A browser that does not know this keeps two lines, and scrolls inside them. */
export const growsWithText = { fieldSizing: "content" } as TextStyle;

/** The keyboard would still reach what is only transparent. */
export const hiddenInPlace = { visibility: "hidden" } as ViewStyle;

/** A browser would show them through the transparent screen in front. */
export const inactiveScreenStyle: ViewStyle | null = { display: "none" };

/** A browser's styles refuse `direction`, and know it by this name. */
export const leftToRight: TextStyle = { writingDirection: "ltr" };

/** A browser would paint it again in every frame, with all that lies over it. */
export const ownLayer = { willChange: "transform" } as ViewStyle;

/**
 * A browser cuts them off with whatever is too long for the line, and leaves another word. A text that is clipped
 * like this no longer makes room for what stands beside it by itself.
 */
export const marksAboveLine = {
  minWidth: 0,
  overflow: "clip",
  overflowClipMargin: "0.5em",
} as unknown as TextStyle;

/**
 * A browser cuts only what is shortened. Below that stand the tips of the line that it hides. A single line hides
 * none, so `marksAboveLine` can show it whole at its ends too, where letters reach out as well.
 */
export function textOverhang(numberOfLines = 0): { above: number; below: number } | null {
  return numberOfLines > 1 ? { above: 8, below: 0 } : null;
}

export const lineFollowsFirstLetter: boolean = false;
