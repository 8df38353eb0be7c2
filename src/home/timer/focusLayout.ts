/** Where the scene behind a quiet focus must keep clear of what stands in front of it. */

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface FocusSceneRects {
  action: Rect | null;
  controls: Rect;
  readout: Rect;
}

/** The controls are measured while they are still this far from their place. */
export const FOCUS_CONTROLS_REST_OFFSET = 8;
export const FOCUS_CONTROLS_HIDDEN_SCALE = 0.985;
export const WYLA_ISLET_TOOLS_GAP = 8;

/** The controls may have been measured at their hidden scale; this gives their full size, with air round it. */
export function focusControlsExclusion({ x, y, width, height }: Rect): Rect {
  const fullWidth = width / FOCUS_CONTROLS_HIDDEN_SCALE;
  const fullHeight = height / FOCUS_CONTROLS_HIDDEN_SCALE;
  return {
    x: x - (fullWidth - width) / 2,
    y: y - (fullHeight - height) / 2 - FOCUS_CONTROLS_REST_OFFSET,
    width: fullWidth,
    height: fullHeight + 2 * FOCUS_CONTROLS_REST_OFFSET,
  };
}

/** The same place, seen from the upper left corner of a layer. */
export function lakeLocalRect(rect: Rect | null, origin: { x: number; y: number }): Rect | null {
  return rect && { ...rect, x: rect.x - origin.x, y: rect.y - origin.y };
}

/** The lowest line on which the companion may stand. `islet` is the scene's own ground, if it has one. */
export function focusWylaFloor({
  slotTop,
  toolsTop,
  islet,
}: {
  slotTop: number;
  toolsTop: number;
  islet: number | null;
}): number {
  if (islet === null || !Number.isFinite(islet)) return slotTop;
  return Math.min(islet, toolsTop - WYLA_ISLET_TOOLS_GAP);
}
