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
/** As he is drawn, with his round face and the leaves on his head: a bubble must cover neither. */
export const WYLA_HEAD: HeadAnchor = { ...liveFrame.head, halfWidth: 0.135, top: 0.025 };
/** The garden's sprout would hardly be seen at this size. */
export const SPROUT_SCALE = 2.1;
