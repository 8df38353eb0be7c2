/*
 * Works out where the user's light, the neighbours, a landmark and the horizon's lights can stand
 * in one frame without lying on the controls. A given shore or front row chooses between three
 * arrangements: along the shore, round the islet, or on open water. Each settles the landmark
 * first and then fits the user's light round it. Neighbours that still clash with either are not
 * removed but named as conflicts, and the horizon is filled last.
 */
import { type CoverTransform, getCoverTransform } from "@/core/background/getCoverTransform";
import { horizonSlots } from "./horizonSlots";
import {
  FILL_CAP,
  fits,
  footprint,
  footprints,
  type Insets,
  type LakeFrame,
  type LakeSlot,
  overlaps,
  overlapsAny,
  type Rect,
  type Size,
  slotFits,
  toSlot,
} from "./lakeSlot";
import {
  frontRowLandmark,
  lakeLandmark,
  landmarkAreasOf,
  landmarkFootprint,
  type LandmarkSlot,
} from "./landmarkPlaces";
import { isOnIslet, ringFill, ringSeat } from "./ringPlaces";
import {
  alongRow,
  besideAction,
  isUsableRow,
  type LakeRow,
  quietRow,
  rowFill,
  rowNeighbours,
  rowSeat,
} from "./rowPlaces";
import { centralSeat, NEAR_POINTS, sparePlaces, waterSeat } from "./waterPlaces";

export interface LakeGeometryOptions {
  frame: Size;
  insets?: Partial<Insets>;
  /** The tight boxes of the screen's controls and texts. */
  keepClear?: readonly Rect[];
  /** Where there is no lake: the lights stand in this row only. */
  shore?: LakeRow | null;
  /** Where the lake has its islet: the lights stand on the rocks round it, or else in this row. */
  front?: LakeRow | null;
  /**
   * The row and the rocks make way for it. Open water does not look at it, so there only
   * `keepClear` counts.
   */
  action?: Rect | null;
  /** A landmark is placed only with a name. */
  roomName?: string | null;
  /** What the places on the rocks avoid, in place of `keepClear` and the action. */
  ringClear?: readonly Rect[] | null;
  /** What the horizon avoids, in place of `keepClear`. */
  horizonClear?: readonly Rect[];
  /** On the open lake, makes up for places that the controls cover. */
  fillsGaps?: boolean;
}

export interface LakeGeometry {
  transform: CoverTransform;
  /** In order of preference. */
  near: LakeSlot[];
  self: LakeSlot | null;
  landmark: LandmarkSlot | null;
  /** Ids of the near slots that the landmark, and that the user's own light, would cover. */
  landmarkConflicts: string[];
  /**
   * Empty too when the user sits in the shore row's own seat.
   */
  selfConflicts: string[];
  horizon: LakeSlot[];
}

const SELF_MARK_HEIGHT = 12;

type Arrangement = Pick<LakeGeometry, "self" | "near" | "landmark">;

interface Setting {
  frame: LakeFrame;
  keepClear: readonly Rect[];
  action: Rect | null;
  roomName: string | null;
}

/** Where lights may stand in one frame. What does not fit is left out. */
export function buildLakeGeometry(options: LakeGeometryOptions): LakeGeometry {
  const { keepClear = [], shore = null, front = null, action = null, roomName = null } = options;
  const transform = getCoverTransform(options.frame);
  // Sides that the caller leaves out of the insets count as 0.
  const frame = {
    ...options.frame,
    transform,
    insets: { top: 0, right: 0, bottom: 0, left: 0, ...options.insets },
  };
  const setting = { frame, keepClear, action, roomName };
  // A shore wins over a front row and is taken as given, while a front row is first fitted to the
  // controls and the action.
  const given = shore ?? (front && quietRow(front, frame, keepClear, action));
  const row = isUsableRow(given) ? given : null;

  let arrangement: Arrangement = { self: null, near: [], landmark: null };
  // An unusable shore leaves everything but the horizon empty; an unusable front row falls through
  // to open water.
  if (shore) arrangement = row ? onShore(row, setting) : arrangement;
  else if (row) arrangement = roundIslet(row, options.ringClear ?? null, setting);
  else arrangement = onOpenWater(setting, options.fillsGaps ?? false);

  const { self, near, landmark } = arrangement;
  const coveredBy = (areas: Rect[]) =>
    near.filter((slot) => overlapsAny(footprint(slot), areas)).map(({ id }) => id);
  // In its own seat the user's light belongs to the layout of the row's neighbours, so no clash is
  // looked for. If it had to move, its x differs and the slots under it are named.
  const hasOwnSeat = shore && row && self?.x === rowSeat(row).x;
  // The horizon avoids the row in use even when `horizonClear` stands in for the controls.
  return {
    ...arrangement,
    transform,
    landmarkConflicts: coveredBy(areasOf(landmark)),
    selfConflicts: self && !hasOwnSeat ? coveredBy([footprint(self)]) : [],
    horizon: horizonSlots(frame, [...(options.horizonClear ?? keepClear), ...(row ? [row] : [])]),
  };
}

function areasOf(landmark: LandmarkSlot | null): Rect[] {
  return landmark ? landmarkAreasOf(landmark) : [];
}

function rowLandmark(row: LakeRow, { frame, keepClear, action, roomName }: Setting): LandmarkSlot | null {
  if (!roomName) return null;
  // The action's left edge is passed on only if the action reaches into the row.
  const landmark = frontRowLandmark(
    row,
    frame,
    roomName,
    action && overlaps(action, row) ? action.x : undefined,
  );
  // A landmark that would lie on a control is given up, not moved.
  return landmark && fits(landmarkFootprint(landmark), frame, keepClear) ? landmark : null;
}

/**
 * Points are brought into the frame before they are tested, since the controls are measured there.
 * Filtering keeps their order, on which the order of preference in `near` rests.
 */
function waterPoints(frame: LakeFrame, blocked: readonly Rect[], points = NEAR_POINTS): LakeSlot[] {
  return points
    .map((point) => toSlot(point, frame.transform))
    .filter((slot) => slotFits(slot, frame, blocked));
}

function onShore(row: LakeRow, setting: Setting): Arrangement {
  const { frame, keepClear, action } = setting;
  const landmark = rowLandmark(row, setting);
  const blocked = [...keepClear, ...areasOf(landmark)];
  // Tested against the controls alone: a neighbour under the landmark stays and is named in
  // `landmarkConflicts`.
  const neighbours = rowNeighbours(row).filter((slot) => slotFits(slot, frame, keepClear));
  const seat = rowSeat(row);
  // The seat is first tried along the row, beside the action. If that fails, the user takes the
  // position of the first neighbour that is free, keeping the seat's other values; that neighbour
  // stays in `near` and shows up in `selfConflicts`.
  const self =
    alongRow(besideAction(seat, action, frame), frame, blocked, true) ??
    neighbours.map(({ x, y }) => ({ ...seat, x, y })).find((slot) => slotFits(slot, frame, blocked)) ??
    null;
  return { self, landmark, near: [...neighbours, ...rowFill(row, self, frame, blocked, neighbours)] };
}

function roundIslet(row: LakeRow, ringClear: readonly Rect[] | null, setting: Setting): Arrangement {
  const { frame, keepClear, action } = setting;
  const landmark = rowLandmark(row, setting);
  const blocked = [...keepClear, ...areasOf(landmark)];
  // Even an empty `ringClear` replaces the controls and the action, but the landmark is avoided in
  // any case.
  const ringBlocked = [...(ringClear ?? (action ? [...keepClear, action] : keepClear)), ...areasOf(landmark)];
  // Others only fill up to the cap, and the first are never cut. Were the cap 8, 3 first would get
  // 5 others, and 9 first would stay 9.
  const filledUp = (first: LakeSlot[], others: LakeSlot[]) =>
    [...first, ...others].slice(0, Math.max(first.length, FILL_CAP));

  const onRing = ringSeat(frame, ringBlocked);
  if (onRing) {
    const ring = ringFill(onRing, frame, ringBlocked);
    // Points on the islet are left out, as the rocks there are already given to the ring.
    const offIslet = NEAR_POINTS.filter((point) => !isOnIslet(point));
    // Out on the water the real controls count again, whatever `ringClear` allowed on the rocks.
    const water = waterPoints(frame, [...blocked, ...footprints([onRing, ...ring])], offIslet);
    return { self: onRing, landmark, near: filledUp(ring, water) };
  }

  // With no free seat on the rocks, the user moves to the row.
  const seat = rowSeat(row);
  const inRow = alongRow(besideAction(seat, action, frame), frame, blocked);
  // With no place in the row either, the user goes out on the water and the row stays empty. The
  // near points do not avoid the landmark or the user here; clashes are named as conflicts.
  if (!inRow) {
    return {
      self: waterSeat(frame, [...blocked, row]),
      landmark,
      near: waterPoints(frame, [...keepClear, row]),
    };
  }
  // The neighbours move along with the user: if the seat is at 195 and the user found room at 150,
  // the row is laid out 45 further left.
  const neighbours = rowNeighbours({ ...row, x: row.x + inRow.x - seat.x }, frame.width).filter((slot) =>
    slotFits(slot, frame, [...blocked, footprint(inRow)]),
  );
  const lights = [...neighbours, ...rowFill(row, inRow, frame, blocked, neighbours)];
  // The whole row is closed to the water's lights, not just the places taken in it.
  const water = waterPoints(frame, [...blocked, row, ...footprints(lights)]);
  return { self: inRow, landmark, near: filledUp(lights, water) };
}

function onOpenWater({ frame, keepClear, roomName }: Setting, fillsGaps: boolean): Arrangement {
  // Without a name, or when no landmark fits, both defaults apply and nothing more is blocked.
  const { landmark = null, areas = [] } = (roomName && lakeLandmark(frame, roomName, keepClear)) || {};
  const blocked = [...keepClear, ...areas];
  const near = waterPoints(frame, keepClear);
  // Without filling, places under the landmark or the user stay in `near` and become conflicts.
  // With it they are dropped below and made up for.
  if (!fillsGaps) return { self: waterSeat(frame, blocked), landmark, near };

  // A word stands above the user's light, and must not run into what is above it.
  const inTheWay = [...keepClear, ...areasOf(landmark)];
  // Each box grows downwards by the height of the word: one that ends at 400 now blocks down to
  // 412.
  const withMark = inTheWay.map((rect) => ({ ...rect, height: rect.height + SELF_MARK_HEIGHT }));

  // Room for the word is a wish: if no seat has it, one without it is taken before giving up.
  const self = centralSeat(frame, withMark) ?? centralSeat(frame, inTheWay);
  // The user's light counts twice, the second time 12 higher, so that no neighbour stands on the
  // word.
  const taken = [
    ...areasOf(landmark),
    ...(self ? [footprint(self), footprint({ ...self, y: self.y - SELF_MARK_HEIGHT }, 0)] : []),
  ];
  const free = near.filter((slot) => !overlapsAny(footprint(slot), taken));
  // Only the missing number is asked for: were the cap 8 with 5 free, that is 3. The spare places
  // keep off the free ones too.
  const spare = sparePlaces(frame, [...keepClear, ...taken, ...footprints(free)], FILL_CAP - free.length);
  return { self, landmark, near: [...free, ...spare] };
}
