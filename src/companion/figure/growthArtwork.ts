import type { Artwork } from "@/companion/portrait/artwork";
import { LIVE_CANVAS, liveFrame, liveWyla } from "./liveWyla";
import { LiveWyla } from "./LiveWylaFigure";
import { potFlower } from "./potFlower";
import { WylaPresentationFrame } from "./WylaPresentationFrame";

/** The companion beside the pot, as the portrait needs it. A spark flies from `chest` to `soil`. */
export const growthArtwork = {
  body: require("@assets/wyla3d-live/wyla-still.webp"),
  /** The live figure blinks by itself. */
  eyes: [],
  dimensions: LIVE_CANVAS,
  chest: [liveWyla.chest.x, liveWyla.chest.y],
  soil: [potFlower.root.x, potFlower.root.y],
  figure: { ...liveFrame, Render: LiveWyla, Frame: WylaPresentationFrame },
} as const satisfies Artwork;
