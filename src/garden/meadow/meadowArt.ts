import type { CoverTransform } from "@/core/background/getCoverTransform";
import { clamp } from "@/core/clamp";
import { type ByLook, findByLook, type Picture } from "@/garden/art/flowerFrameSet";
import type { FlowerLook } from "@/garden/model/flowerSpecies";

// Places are in the pixels of the lake's picture.

export type SceneTransform = CoverTransform;

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

export interface MeadowSlot {
  /** Of the flower's root. */
  x: number;
  y: number;
  scale: number;
  /** From 0 to 1: the farther away, the more haze. */
  mist: number;
  /** Degrees, clockwise. */
  tilt: number;
  flip: boolean;
  /** Of the companion and the pot. */
  layer: "front" | "behind";
  /** Among the last to be filled. */
  late: boolean;
}

/** A flower's picture in a slot of scale 1, with its root in fractions. */
export interface MeadowTile {
  width: number;
  height: number;
  rootX: number;
  rootY: number;
}

export interface MeadowArt {
  frame: { width: number; height: number };
  tile: MeadowTile;
  /** A step into the depth counts `depthWeight` times as much as one to the side. */
  neighbours: { reach: number; depthWeight: number };
  slots: readonly MeadowSlot[];
  /** In which the slots are filled. */
  order: readonly number[];
  sprites: ByLook<Picture>;
}

export interface MeadowTone {
  dark: boolean;
  resting: boolean;
}

export const ISLET_VIEW = { x: 140, y: 812, width: 440, height: 176 } as const;

export function placeBox(
  { left, top, width, height }: Box,
  { scale, offsetX, offsetY }: SceneTransform,
): Box {
  return {
    left: offsetX + left * scale,
    top: offsetY + top * scale,
    width: width * scale,
    height: height * scale,
  };
}

/** The origin is the root, measured from the box's corner. */
export function isletSlotBox(
  slot: MeadowSlot,
  tile: MeadowTile,
  transform: SceneTransform,
): Box & { originX: number; originY: number } {
  const width = tile.width * slot.scale;
  const height = tile.height * slot.scale;
  const box = placeBox(
    { left: slot.x - tile.rootX * width, top: slot.y - tile.rootY * height, width, height },
    transform,
  );
  return { ...box, originX: tile.rootX * box.width, originY: tile.rootY * box.height };
}

export function meadowSprite(art: MeadowArt, { species, color }: FlowerLook): Picture | null {
  return findByLook(art.sprites, species, color);
}

export function meadowHaze(mist: number, { dark, resting }: MeadowTone): { color: string; opacity: number } {
  const distance = clamp(mist, 0, 1);
  const veil = (dark ? 0.1 + 0.5 * distance : 0.7 * distance) + (resting ? 0.04 : 0);
  return { color: dark ? "#0B1B1A" : "#E2E2DA", opacity: Math.min(0.3, veil) };
}
