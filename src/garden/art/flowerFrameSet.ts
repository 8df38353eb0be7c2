import { FLOWER_SPRITE_ROOT } from "@/companion/figure/potFlower";
import { clamp } from "@/core/clamp";
import { type FlowerColor, type FlowerSpecies, PEARL_COLOR } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";

/** A bundled picture. */
export type Picture = number;

/** Any species or colour may be missing. */
export type ByLook<T> = Partial<Record<FlowerSpecies, Partial<Record<FlowerColor, T>>>>;

export interface FlowerFrameSet {
  /** From the closed bud to the open flower. */
  bloom: readonly Picture[];
  dew: Picture;
  portrait: Picture;
  portraitDew: Picture;
  /** The portrait with gaps between its petals, to be tinted. */
  silhouette?: Picture;
}

export interface FlowerFrameManifest {
  species: ByLook<FlowerFrameSet>;
  stages?: Record<"seed" | "sprout" | "leaves" | "bud", Picture>;
}

export const FLOWER_BLOOM_MS = 1600;
/** How long a bloom waits for its open flower before it ends without it. */
export const FLOWER_REWARD_WAIT_MS = 1500;

/** The light colour stands in for a missing pearl. */
export function findByLook<T>(table: ByLook<T>, species: FlowerSpecies, color: FlowerColor): T | null {
  return table[species]?.[color] ?? (color === PEARL_COLOR ? table[species]?.light : null) ?? null;
}

export function flowerFrameSet(
  manifest: FlowerFrameManifest,
  species: FlowerSpecies,
  color: FlowerColor,
): FlowerFrameSet | null {
  const set = findByLook(manifest.species, species, color);
  return set?.bloom.length ? set : null;
}

export function stageImage({ stages }: FlowerFrameManifest, stage: PlantStage | "seed"): Picture | null {
  if (!stages) return null;
  if (stage === "seed") return stages.seed;
  return stage === 1 ? stages.sprout : stage === 2 ? stages.leaves : stages.bud;
}

export function openFlowerImage(set: FlowerFrameSet, dew: boolean, portrait: boolean): Picture {
  if (portrait) return dew ? set.portraitDew : set.portrait;
  return dew ? set.dew : set.bloom.at(-1)!;
}

/** A flower is open unless it is said not to be. */
export function clampProgress(progress?: number | null): number {
  return Number.isFinite(progress) ? clamp(progress!, 0, 1) : 1;
}

export function bloomFrameIndex(progress: number | undefined, count: number): number {
  return count <= 1 ? 0 : Math.round(clampProgress(progress) * (count - 1));
}

/** The square that puts a plant's root on the point. */
export function flowerSpriteFrame({ x, y }: { x: number; y: number }, width: number) {
  return {
    left: x - FLOWER_SPRITE_ROOT.x * width,
    top: y - FLOWER_SPRITE_ROOT.y * width,
    width,
    height: width,
  };
}
