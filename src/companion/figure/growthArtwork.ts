import { LIVE_CANVAS, liveFrame, liveWyla } from "./liveWyla";
import { potFlower } from "./potFlower";

/** The companion beside the pot, as the portrait needs it. A spark flies from `chest` to `soil`. */
export const growthArtwork = {
  /** The live figure blinks by itself. */
  eyes: [],
  dimensions: LIVE_CANVAS,
  chest: [liveWyla.chest.x, liveWyla.chest.y],
  soil: [potFlower.root.x, potFlower.root.y],
  figure: liveFrame,
} as const;
