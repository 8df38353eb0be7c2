/*
 * Places lights on an ellipse of rocks round the islet. Angles are in degrees with 90 at the
 * front, because y grows downwards. ringSeat picks the user's place first, and ringFill then adds
 * others round it, treating that seat's footprint as taken.
 */
import type { CoverTransform } from "@/core/background/getCoverTransform";
import {
  FILL_CAP,
  footprint,
  footprints,
  type LakeFrame,
  type LakeSlot,
  type Point,
  type Rect,
  SELF_FACTOR,
  slotFits,
  toSlot,
} from "./lakeSlot";

/** The rocks round the islet and the islet itself, in the picture's pixels. */
const ROCK_RING = { x: 355, y: 932, rx: 250, front: 76, back: 70 };
const ISLET = { x: 355, y: 927, rx: 222, ry: 60 };
const FRONT = 90;
/**
 * From the front outwards, alternating sides; the first that fits wins, and none lies on the back
 * half.
 */
const SEAT_ANGLES = [90, 80, 100, 70, 110, 60, 120, 50, 130, 40, 140, 30, 150, 20, 160];

export function isOnIslet({ x, y }: Point): boolean {
  return ((x - ISLET.x) / ISLET.rx) ** 2 + ((y - ISLET.y) / ISLET.ry) ** 2 <= 1;
}

export function ringPlace(angle: number, transform: CoverTransform, factor = 1): LakeSlot {
  const radians = (angle * Math.PI) / 180;
  // 1 at the front and -1 at the back: angle 90 gives y 1008 at full size, angle 270 gives y 862
  // at 0.72 of it.
  const nearness = Math.sin(radians);
  const x = ROCK_RING.x + ROCK_RING.rx * Math.cos(radians);
  const y = ROCK_RING.y + (nearness >= 0 ? ROCK_RING.front : ROCK_RING.back) * nearness;
  return toSlot({ id: `ring${angle}`, x, y }, transform, factor * (0.72 + (0.28 * (nearness + 1)) / 2));
}

export function ringSeat(frame: LakeFrame, blocked: readonly Rect[]): LakeSlot | null {
  const seats = SEAT_ANGLES.map((angle) => ringPlace(angle, frame.transform, SELF_FACTOR));
  return seats.find((seat) => slotFits(seat, frame, blocked)) ?? null;
}

/** Pairs to both sides of the front; the side that comes first alternates, so that a few look balanced. */
export function ringFill(seat: LakeSlot, frame: LakeFrame, blocked: readonly Rect[]): LakeSlot[] {
  const occupied = [...blocked, footprint(seat)];
  const places: LakeSlot[] = [];
  for (let away = 5; away <= 125 && places.length < FILL_CAP; away += 5) {
    // Adding 360 keeps the angle positive: 125 away gives 325 instead of -35.
    const right = ringPlace((FRONT - away + 360) % 360, frame.transform);
    const left = ringPlace(FRONT + away, frame.transform);
    // A pair is taken whole or not at all, and its two lights must not overlap each other either.
    if (!slotFits(right, frame, occupied) || !slotFits(left, frame, [...occupied, footprint(right)]))
      continue;
    places.push(...(places.length % 4 === 0 ? [right, left] : [left, right]));
    occupied.push(...footprints([right, left]));
  }
  return places;
}
