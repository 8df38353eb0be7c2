import {
  footprint,
  type LakeFrame,
  type LakeSlot,
  type Point,
  type Rect,
  SELF_FACTOR,
  slotFits,
  toSlot,
} from "./lakeSlot";
import { phaseFor } from "./phaseFor";

// Places on the open water, in the picture's pixels and in order of preference.

function numbered(prefix: string, points: readonly (readonly [number, number])[]) {
  return points.map(([x, y], index) => ({ id: `${prefix}${index + 1}`, x, y }));
}

// oxfmt-ignore
export const NEAR_POINTS = numbered("n", [
  [219, 797], [501, 797], [258, 883], [475, 885], [142, 910], [584, 908],
  [370, 911], [232, 1104], [490, 1140], [132, 1138], [594, 1144], [360, 1040],
]);

// oxfmt-ignore
const SELF_SEATS = numbered("s", [
  [360, 1120], [360, 1010], [360, 900], [252, 1066], [468, 1066], [262, 958], [458, 958], [570, 930], [150, 930],
]);

const OPEN_WATER = [1100, 1060, 1020, 980, 940, 900].flatMap((y) =>
  [0, -70, 70, -140, 140, -210, 210, -270, 270].map((shift) => ({ id: "seat", x: 360 + shift, y })),
);

/** A fine grid over all the water, in an order that shows no rows. */
const SPARE_POINTS = Array.from({ length: 22 * 21 }, (_, index) => ({
  id: `w${index}`,
  x: 45 + (index % 22) * 30,
  y: 740 + Math.floor(index / 22) * 20,
  turn: phaseFor(`${index}w`),
})).sort((a, b) => a.turn - b.turn);
/** Smaller, since they stand in the gaps. */
const SPARE_FACTOR = 0.82;

export function waterSeat(frame: LakeFrame, blocked: readonly Rect[]): LakeSlot | null {
  for (const point of [...SELF_SEATS, ...OPEN_WATER]) {
    const seat = toSlot(point, frame.transform, SELF_FACTOR);
    if (slotFits(seat, frame, blocked)) return seat;
  }
  return null;
}

/** Near the middle and the front. */
const offCentre = ({ x, y }: Point) => Math.abs(x - 360) - 0.15 * y;
const CENTRAL_SEATS = [...SELF_SEATS, ...SPARE_POINTS].sort((a, b) => offCentre(a) - offCentre(b));

/** The user's seat where controls cover the usual ones: rather a smaller light than one at the edge. */
export function centralSeat(frame: LakeFrame, blocked: readonly Rect[]): LakeSlot | null {
  for (const point of CENTRAL_SEATS) {
    const seat = [SELF_FACTOR, SPARE_FACTOR]
      .map((factor) => toSlot(point, frame.transform, factor))
      .find((slot) => slotFits(slot, frame, blocked));
    if (seat) return seat;
  }
  return null;
}

/** Places in whatever water is left, for those whose usual places lie under the screen's controls. */
export function sparePlaces(frame: LakeFrame, blocked: readonly Rect[], count: number): LakeSlot[] {
  const occupied = [...blocked];
  const places: LakeSlot[] = [];
  for (const point of SPARE_POINTS) {
    if (places.length >= count) break;
    const slot = toSlot(point, frame.transform, SPARE_FACTOR);
    if (!slotFits(slot, frame, occupied)) continue;
    places.push(slot);
    occupied.push(footprint(slot, 8));
  }
  return places;
}
