import { getCoverTransform } from "./getCoverTransform";

/** Where the companion stands on the islet and how high he is there, in the picture's own pixels. */
export const LAKE_ISLET_STAND_Y = 927;
export const LAKE_ISLET_WYLA_HEIGHT = 285;

/** Where his head is in a window of that size. */
export function isletHeadY(frame: { width: number; height: number }): number {
  const { offsetY, scale } = getCoverTransform(frame);
  return offsetY + (LAKE_ISLET_STAND_Y - LAKE_ISLET_WYLA_HEIGHT) * scale;
}
