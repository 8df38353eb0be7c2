import { getCoverTransform } from "./getCoverTransform";

interface Size {
  width: number;
  height: number;
}

/** Where the companion stands on the islet and how high he is there, in the picture's own pixels. */
export const LAKE_ISLET_STAND_Y = 927;
export const LAKE_ISLET_WYLA_HEIGHT = 285;
/** Below the lights that stand on its rocks. */
const LAKE_ISLET_FOOT_Y = 1050;

export function isletStandY(frame: Size): number {
  return windowY(frame, LAKE_ISLET_STAND_Y);
}

export function isletWylaHeight(frame: Size): number {
  return LAKE_ISLET_WYLA_HEIGHT * getCoverTransform(frame).scale;
}

/** Where his head is in a window of that size. */
export function isletHeadY(frame: Size): number {
  return windowY(frame, LAKE_ISLET_STAND_Y - LAKE_ISLET_WYLA_HEIGHT);
}

/** Where the islet ends, with the people on its shore. */
export function isletFootY(frame: Size): number {
  return windowY(frame, LAKE_ISLET_FOOT_Y);
}

function windowY(frame: Size, y: number): number {
  const { offsetY, scale } = getCoverTransform(frame);
  return offsetY + y * scale;
}
