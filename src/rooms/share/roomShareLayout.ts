/*
 * Estimates the height of everything else in the dialog from the font scale and gives the rest to
 * the story's preview. Nothing is measured, so a change to the dialog's rows or spacing has to be
 * repeated in these sums.
 */
import { clamp } from "@/core/clamp";
import { getDialogWidth } from "@/core/look/responsiveLayout";
import type { Insets } from "@/rooms/geometry/lakeSlot";

export const STORY_CARD = { width: 360, height: 640 } as const;

interface Options {
  width: number;
  height: number;
  fontScale: number;
  insets: Insets;
  hasLink: boolean;
  hasToggle: boolean;
  actionCount: number;
}

/** How large the story's preview may be, with all the rest of the dialog in sight. */
export function roomShareLayout({
  width,
  height,
  fontScale,
  insets,
  hasLink,
  hasToggle,
  actionCount,
}: Options) {
  const content = getDialogWidth(width - 2 * Math.max(insets.left, insets.right), 400, 0.9) - 48;
  const isNarrow = content < 240 * fontScale;
  const title = 46 + 30 * fontScale * (fontScale > 1.4 ? 2 : 1);
  const hint = 8 + 23 * fontScale * (isNarrow ? 3 : 2);
  const link = 12 + (isNarrow ? 44 * fontScale + 24 : Math.max(48, 22 * fontScale + 16));
  const toggle = 12 + Math.max(48, 24 * fontScale);
  const actions = 24 + actionCount * Math.max(48, 21 * fontScale + 18) + Math.max(0, actionCount - 1) * 6;
  const usable = height - insets.top - insets.bottom - 88;
  // With a height of 800, font scale 1, a link and three actions: 712 - 76 - 180 - 16 - 114 = 326,
  // and 326 / 640 gives a scale of 0.509375.
  const card = usable - title - actions - 16 - (hasLink ? hint + link : 0) - (hasToggle ? toggle : 0);
  // The width has the last word and may push the scale below 0.28; a negative width counts as 0.
  return {
    scale: Math.min(clamp(card / STORY_CARD.height, 0.28, 0.56), Math.max(0, content) / STORY_CARD.width),
    stackedLink: isNarrow,
  };
}
