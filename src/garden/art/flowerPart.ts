import type { PaletteKey } from "./flowerPalette";

/** Every plant is drawn in a square of so many units, with y growing downward. */
export const FLOWER_BOX = 100;
export const FLOWER_ROOT = { x: 50, y: 96 } as const;

export type FlowerDetail = "full" | "compact";

interface Paint {
  fill?: PaletteKey;
  /** An outline needs both its colour and its width. */
  stroke?: PaletteKey;
  width?: number;
  opacity?: number;
}

/** Names its colours, so that one drawing serves every tint and the silhouettes. */
export type FlowerPart = Paint &
  (
    | { kind: "path"; d: string }
    | { kind: "circle"; cx: number; cy: number; r: number }
    | { kind: "ellipse"; cx: number; cy: number; rx: number; ry: number }
  );

export function path(d: string, paint: Paint): FlowerPart {
  return { kind: "path", d, ...paint };
}

export function circle(cx: number, cy: number, r: number, paint: Paint): FlowerPart {
  return { kind: "circle", cx, cy, r, ...paint };
}

export function toTenths(value: number): number {
  return Math.round(value * 10) / 10;
}

export function point(x: number, y: number): string {
  return `${toTenths(x)} ${toTenths(y)}`;
}
