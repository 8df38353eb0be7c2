import type { Artwork } from "./artwork";
import { PEEK_ARTWORK_SIZE } from "./peekLayout";

export const standingArtwork: Artwork = {
  body: require("@assets/images/readiness/companion.png"),
  closedEyes: require("@assets/images/readiness/companion-closed.png"),
  eyes: [
    [440, 180, 52, 48],
    [528, 180, 52, 48],
  ],
  skin: "#C5C9C2",
  chest: [596, 440],
};

/** The standing picture's head, in fractions of the portrait: where its halo goes. */
export const STANDING_HEAD = { x: 0.5, y: 0.125, halfWidth: 0.182 };

/** Looks in from the left. */
export const peekingArtwork: Artwork = {
  body: require("@assets/images/readiness/companion-peek.png"),
  closedEyes: require("@assets/images/readiness/companion-peek-closed.png"),
  dimensions: PEEK_ARTWORK_SIZE,
  eyes: [
    [43, 395, 155, 135],
    [325, 480, 165, 140],
  ],
};
