import type { Box, PeekSide } from "@/companion/portrait/peekLayout";
import type { Bounds } from "@/companion/speech/speechPlacement";
import { clamp } from "@/core/clamp";

/** The upper left corner of the figure's frame, in the window; bounds are the room that this corner has. */
export interface Point {
  x: number;
  y: number;
}

const DIALOG_PERCH_INSET = 14;

const middleOf = ({ left, right }: Bounds) => (left + right) / 2;

export function clampCompanion({ x, y }: Point, { left, right, top, bottom }: Bounds): Point {
  return { x: clamp(x, left, right), y: clamp(y, top, bottom) };
}

/** The place at a share of the room, so that the figure keeps it when the window changes. */
export function placeCompanion(share: Point, bounds: Bounds): Point {
  const { left, right, top, bottom } = bounds;
  return clampCompanion({ x: left + share.x * (right - left), y: top + share.y * (bottom - top) }, bounds);
}

export function companionFraction(point: Point, bounds: Bounds): Point {
  const { left, right, top, bottom } = bounds;
  const { x, y } = clampCompanion(point, bounds);
  return { x: (x - left) / (right - left || 1), y: (y - top) / (bottom - top || 1) };
}

export function isBottomCenter({ x, y }: Point, bounds: Bounds): boolean {
  return Math.abs(x - middleOf(bounds)) < 1 && Math.abs(y - bounds.bottom) < 1;
}

/** The corner that a figure goes to when it is let go; with `bottomCenter` also the middle between the lower two. */
export function snapCompanion(
  { x, y }: Point,
  bounds: Bounds,
  { bottomCenter = false }: { bottomCenter?: boolean } = {},
): Point {
  const { left, right, top, bottom } = bounds;
  const third = (right - left) / 3;
  const isLow = y >= (top + bottom) / 2;
  if (bottomCenter && isLow && x >= left + third && x <= right - third)
    return { x: middleOf(bounds), y: bottom };
  return { x: x < middleOf(bounds) ? left : right, y: isLow ? bottom : top };
}

interface PeekRoom {
  side: PeekSide;
  /** 0 is as high as it goes, 1 as low. */
  y: number;
  /** Of the window. */
  width: number;
  insets: { left: number; right: number };
  ceiling: number;
  floor: number;
  size: { width: number; height: number };
}

export function peekCompanion({ side, y, width, insets, ceiling, floor, size }: PeekRoom): Point {
  const lowest = Math.max(ceiling, floor - size.height);
  return {
    x: side === "left" ? insets.left : Math.max(insets.left, width - insets.right - size.width),
    y: ceiling + clamp(y, 0, 1) * (lowest - ceiling),
  };
}

interface Heads {
  /** Within the frame of the peeking figure. */
  head: Box;
  /** How far below the top of the standing figure's frame the middle of its head lies. */
  standingHead: number;
  bounds: Bounds;
}

/** Where a figure stands up that peeked from there: its head stays at the same height. */
export function standFromPeek({
  peek,
  side,
  head,
  standingHead,
  bounds,
}: Heads & { peek: Point; side: PeekSide }): Point {
  const y = peek.y + head.y + head.height / 2 - standingHead;
  return clampCompanion({ x: side === "left" ? bounds.left : bounds.right, y }, bounds);
}

/** The way back: how low a figure peeks that stood there. */
export function peekFromStanding({
  point,
  head,
  standingHead,
  bounds,
  ceiling,
  floor,
  height,
}: Heads & { point: Point; ceiling: number; floor: number; height: number }): number {
  const lowest = Math.max(ceiling, floor - height);
  if (point.y >= bounds.bottom || lowest <= ceiling) return 1;
  const top = point.y + standingHead - (head.y + head.height / 2);
  return clamp((top - ceiling) / (lowest - ceiling), 0, 1);
}

interface PeekBesideDialog {
  /** The top of the peeking figure where it is at home. */
  home: number;
  height: number;
  /** Of the dialog. */
  top: number;
}

export function dialogCoversPeek({
  home,
  height,
  top,
  bottom,
}: PeekBesideDialog & { bottom: number }): boolean {
  return bottom > home && top < home + height;
}

/** High enough for the figure to end where the dialog begins. */
export function liftedPeek({ home, height, top, ceiling }: PeekBesideDialog & { ceiling: number }): number {
  return Math.max(ceiling, Math.min(home, top - height));
}

interface Perch {
  dialog: Point;
  /** How far below the dialog's upper edge the feet stand. */
  floor: number;
  ceiling: number;
  maxHeight: number;
  minHeight: number;
}

/** A figure that stands on a dialog, as tall as the room above lets it be. */
export function dialogPerch({ dialog, floor, ceiling, maxHeight, minHeight }: Perch) {
  const foot = dialog.y + floor;
  const height = Math.max(minHeight, Math.min(maxHeight, foot - ceiling));
  return { x: dialog.x + DIALOG_PERCH_INSET, y: foot - height, height };
}
