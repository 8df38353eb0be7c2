import { clamp } from "@/core/clamp";
import {
  FILL_CAP,
  footprint,
  footprints,
  isFiniteRect,
  type LakeFrame,
  type LakeSlot,
  overlaps,
  type Rect,
  slotFits,
} from "./lakeSlot";

/** A strip in which lights stand in one line. `capped`: no label may rise above it. */
export interface LakeRow extends Rect {
  capped?: boolean;
}

export const LAKE_SHORE = { size: 30, minSize: 22, edge: 12, minHeight: 18 } as const;
const LAKE_ACTION_WIDTH = 200;

/** A higher lift stands further back: higher up and smaller. */
const NEIGHBOURS = [
  { id: "shorer1", dx: 50, lift: 0.45 },
  { id: "shorel1", dx: -44, lift: 0.6 },
  { id: "shorer2", dx: 100, lift: 1 },
  { id: "shorel2", dx: -94, lift: 0.85 },
  { id: "shorer3", dx: 148, lift: 0.7 },
  { id: "shorel3", dx: -142, lift: 0.75 },
];
const ROW_SHIFTS = [0, -44, -88, -132, 44, 88, 132];
const FILL_LIFTS = [0.55, 0.9, 0.7, 1, 0.6, 0.85, 0.75];
const FILL_STEP = 12;

/** The middle of a strip, kept for its button. */
export function reservedActionArea(rect: Rect, fontScale = 1): Rect | null {
  if (!isFiniteRect(rect) || rect.width <= 0 || rect.height <= 0) return null;
  const width = Math.min(rect.width, LAKE_ACTION_WIDTH * Math.max(1, fontScale));
  return { x: rect.x + (rect.width - width) / 2, y: rect.y, width, height: rect.height };
}

export function isUsableRow(row: LakeRow | null): row is LakeRow {
  return row !== null && isFiniteRect(row) && row.height >= LAKE_SHORE.minHeight;
}

/** The middle of a row. */
export function rowSeat(row: LakeRow): LakeSlot {
  const size = clamp(1.2 * row.height, LAKE_SHORE.minSize, LAKE_SHORE.size);
  return { id: "shore", x: row.x + row.width / 2, y: row.y + 0.58 * row.height, depth: 1, size, shore: true };
}

function lifted(row: LakeRow, id: string, x: number, lift: number): LakeSlot {
  const { y, size } = rowSeat(row);
  const depth = 1 - 0.35 * lift;
  return { id, x, y: y - 0.4 * row.height * lift, depth, size: size * (1 - 0.22 * lift), shore: true };
}

/** The places to both sides of the row's middle, as far as the row reaches or else up to `rightLimit`. */
export function rowNeighbours(row: LakeRow, rightLimit: number | null = null): LakeSlot[] {
  const middle = rowSeat(row).x;
  return NEIGHBOURS.flatMap(({ id, dx, lift }) => {
    const slot = lifted(row, id, middle + dx, lift);
    const reach = rightLimit === null ? row.width / 2 : dx < 0 ? middle : rightLimit - middle;
    return Math.abs(dx) + slot.size / 2 > reach - LAKE_SHORE.edge ? [] : [slot];
  });
}

export function besideAction(slot: LakeSlot, action: Rect | null, frame: LakeFrame): LakeSlot {
  const own = footprint(slot);
  if (!action || !overlaps(own, action)) return slot;
  const half = own.width / 2;
  const right = action.x + action.width + half + 8;
  if (right + half <= frame.width - LAKE_SHORE.edge) return { ...slot, x: right };
  const left = action.x - half - 8;
  return left - half >= LAKE_SHORE.edge ? { ...slot, x: left } : slot;
}

/** The nearest free place on the slot's line; the slot itself where it is free. */
export function alongRow(slot: LakeSlot, frame: LakeFrame, blocked: readonly Rect[], extended = false) {
  const shifts = [...ROW_SHIFTS];
  for (let far = 176; extended && far < frame.width; far += 44) shifts.push(-far, far);
  return (
    shifts
      .map((shift) => (shift === 0 ? slot : { ...slot, x: slot.x + shift }))
      .find((moved) => slotFits(moved, frame, blocked)) ?? null
  );
}

/** The row, moved up over whatever leaves it no seat. */
export function quietRow(row: LakeRow, frame: LakeFrame, keepClear: readonly Rect[], action: Rect | null) {
  const hasSeat = (tried: LakeRow) => alongRow(besideAction(rowSeat(tried), action, frame), frame, keepClear);
  if (!isUsableRow(row) || hasSeat(row)) return row;
  const seat = footprint(rowSeat(row));
  const band = { ...seat, x: 0, width: frame.width };
  const tops = keepClear
    .filter((rect) => rect.y > row.y - row.height && overlaps(rect, band))
    .map((rect) => rect.y);
  if (tops.length === 0) return row;
  const moved = { ...row, y: Math.min(...tops) - row.height };
  return hasSeat(moved) ? moved : row;
}

/** Further places in the gaps of a row, nearest to the user first. */
export function rowFill(
  row: LakeRow,
  self: LakeSlot | null,
  frame: LakeFrame,
  blocked: readonly Rect[],
  taken: readonly LakeSlot[],
): LakeSlot[] {
  const seat = rowSeat(row);
  const centre = (self ?? seat).x;
  const margin = LAKE_SHORE.edge + seat.size / 2;
  const candidates: LakeSlot[] = [];
  for (let x = row.x + margin; x <= row.x + row.width - margin; x += FILL_STEP) {
    const index = candidates.length;
    candidates.push(lifted(row, `shoref${index}`, x, FILL_LIFTS[index % FILL_LIFTS.length]!));
  }
  candidates.sort((a, b) => Math.abs(a.x - centre) - Math.abs(b.x - centre) || a.x - b.x);

  const usable = taken.filter((slot) => !self || !overlaps(footprint(slot), footprint(self))).length;
  const occupied = [...blocked, ...footprints(self ? [...taken, self] : taken)];
  const filled: LakeSlot[] = [];
  for (const candidate of candidates) {
    if (usable + filled.length >= FILL_CAP) break;
    if (!slotFits(candidate, frame, occupied)) continue;
    filled.push(candidate);
    occupied.push(footprint(candidate));
  }
  return filled;
}
