/**
 * Works out where the peeking picture and its touch zones lie for a given body width. The
 * constants describe the artwork in its own units; the size comes from making the peeking head 1.3
 * times as wide as the standing one, and that scale then converts head and hand. Everything is
 * laid out for the left side first and moved to the right edge of the frame at the end.
 */
export const PEEK_ARTWORK_SIZE = { width: 663, height: 1486 } as const;
export const PEEK_HEAD = { x: 0, y: 25, width: 638, height: 793 } as const;
export const PEEK_HAND = { x: 0, y: 833, width: 97, height: 258 } as const;
export const STANDING_HEAD_WIDTH_RATIO = (180 * 2.3) / 1536;
export const PEEK_HEAD_WIDTH_RATIO = PEEK_HEAD.width / PEEK_ARTWORK_SIZE.width;
/** With nothing else to see, the head is drawn larger than on the standing figure. */
export const PEEK_HEAD_MAGNIFICATION = 1.3;

export type PeekSide = "left" | "right";

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export function peekCompanionSize(bodyWidth: number) {
  const width = (bodyWidth * STANDING_HEAD_WIDTH_RATIO * PEEK_HEAD_MAGNIFICATION) / PEEK_HEAD_WIDTH_RATIO;
  return { width, height: (width * PEEK_ARTWORK_SIZE.height) / PEEK_ARTWORK_SIZE.width };
}

/** The peeking picture and its touch zones, head first, inside the frame that holds them all. */
export function peekCompanionLayout(bodyWidth: number, side: PeekSide) {
  const artwork = peekCompanionSize(bodyWidth);
  const unit = artwork.width / PEEK_ARTWORK_SIZE.width;

  // Pads the part by 6 above and below, then applies the least sizes. At a body width of 100 a
  // unit is about 0.055, so the hand's 5.3 + 8 = 13.3 is raised to 16.
  function zoneRound(part: Box, leastWidth: number, leastHeight: number): Box {
    const y = Math.max(0, part.y * unit - 6);
    const height = Math.max(leastHeight, (part.y + part.height) * unit + 6 - y);
    return { x: 0, y, width: Math.max(leastWidth, part.width * unit + 8), height };
  }
  const zones = [zoneRound(PEEK_HEAD, 32, 44), zoneRound(PEEK_HAND, 16, 24)] as const;
  const frame = {
    width: Math.max(artwork.width, ...zones.map(({ width }) => width)),
    height: Math.max(artwork.height, ...zones.map(({ y, height }) => y + height)),
  };
  // Measured against the frame, which can be wider than the picture, so right-hand boxes end at
  // its edge.
  const toSide = (box: Box): Box => (side === "left" ? box : { ...box, x: frame.width - box.width });
  return {
    artwork,
    frame,
    imageLeft: side === "left" ? 0 : frame.width - artwork.width,
    head: toSide({
      x: 0,
      y: PEEK_HEAD.y * unit,
      width: PEEK_HEAD.width * unit,
      height: PEEK_HEAD.height * unit,
    }),
    touches: [toSide(zones[0]), toSide(zones[1])] as const,
  };
}
