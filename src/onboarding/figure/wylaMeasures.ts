import { LIVE_CANVAS, liveFrame } from "@/companion/figure/liveWyla";

/** In fractions of the figure's box, from its upper left corner. */
export interface HeadAnchor {
  x: number;
  y: number;
  halfWidth: number;
  top: number;
  mouth: number;
}

export const WYLA_ASPECT = LIVE_CANVAS.height / LIVE_CANVAS.width;
/** The leaves on his head count as part of it, or a bubble would cover them. */
export const WYLA_HEAD: HeadAnchor = { ...liveFrame.head, top: 0.025 };
/** The garden's sprout would hardly be seen at this size. */
export const SPROUT_SCALE = 2.1;
