import { type CoverTransform, LAKE_VIDEO } from "@/core/background/getCoverTransform";
import { clamp } from "@/core/clamp";

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

export interface Rect extends Point, Size {}

export interface Insets {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

/** The place of one light, by its centre in the frame's points. */
export interface LakeSlot extends Point {
  id: string;
  /** 0 at the mist line, 1 at the front of the water. */
  depth: number;
  size: number;
  /** It stands in a row. */
  shore?: true;
}

/** The frame that lights are placed in. */
export interface LakeFrame extends Size {
  insets: Insets;
  transform: CoverTransform;
}

/** The user's own light is a little larger than the others. */
export const SELF_FACTOR = 1.12;
/** No arrangement is filled up beyond this. */
export const FILL_CAP = 8;

export function videoToScreen({ x, y }: Point, { scale, offsetX, offsetY }: CoverTransform): Point {
  return { x: x * scale + offsetX, y: y * scale + offsetY };
}

export function screenToVideo({ x, y }: Point, { scale, offsetX, offsetY }: CoverTransform): Point {
  return { x: (x - offsetX) / scale, y: (y - offsetY) / scale };
}

export function depthAt(row: number): number {
  return clamp((row - LAKE_VIDEO.mistY) / (LAKE_VIDEO.frontY - LAKE_VIDEO.mistY), 0, 1);
}

/** The slot on a point of the picture. */
export function toSlot(point: Point & { id: string }, transform: CoverTransform, factor = 1): LakeSlot {
  const depth = depthAt(point.y);
  const size = clamp((58 + 46 * depth) * transform.scale * factor, 14, 72);
  return { id: point.id, ...videoToScreen(point, transform), depth, size };
}

/** What a light needs round its centre: more below, for its reflection. */
export function footprint({ x, y, size }: Point & { size: number }, pad = 4): Rect {
  const side = Math.max(10, 0.3 * size) + pad;
  const above = Math.max(10, 0.26 * size) + pad;
  const below = Math.max(14, 0.5 * size) + pad;
  return { x: x - side, y: y - above, width: 2 * side, height: above + below };
}

export function footprints(slots: readonly LakeSlot[]): Rect[] {
  return slots.map((slot) => footprint(slot));
}

/** Rectangles that only touch do not overlap. */
export function overlaps(a: Rect, b: Rect): boolean {
  return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

export function overlapsAny(rect: Rect, others: readonly Rect[]): boolean {
  return others.some((other) => overlaps(rect, other));
}

export function fits(rect: Rect, { width, height, insets }: LakeFrame, blocked: readonly Rect[]): boolean {
  return (
    rect.x >= insets.left &&
    rect.y >= insets.top &&
    rect.x + rect.width <= width - insets.right &&
    rect.y + rect.height <= height - insets.bottom &&
    !overlapsAny(rect, blocked)
  );
}

export function slotFits(slot: LakeSlot, frame: LakeFrame, blocked: readonly Rect[]): boolean {
  return fits(footprint(slot), frame, blocked);
}

export function coveredBy(slot: LakeSlot, rects: readonly Rect[]): boolean {
  return overlapsAny(footprint(slot, 0), rects);
}

export function isFiniteRect({ x, y, width, height }: Rect): boolean {
  return [x, y, width, height].every(Number.isFinite);
}
