import { FLOWER_SPECIES, type FlowerSpecies, PEARL_COLOR, type RareCondition } from "./flowerSpecies";
import type { GrowthPlant } from "./growthPlant";

/** What was new about a flower when it bloomed. */
export interface FlowerNews {
  species: FlowerSpecies;
  /** For the first of its species: how many species the garden had with it. */
  discovered: number | null;
  newColor: boolean;
  pearl: boolean;
  reason: RareCondition | null;
  dew: "first" | "again" | null;
  /** Its number in the garden, where that is a round one. */
  milestone: number | null;
}

export const FLOWER_MILESTONES: readonly number[] = [10, 25, 50, 100, 250, 500];

export function flowerNews(plants: readonly GrowthPlant[], index: number): FlowerNews | null {
  const plant = plants[index];
  if (!plant) return null;
  const { species, color, dew } = plant.look;
  const earlier = plants.slice(0, index);
  const isKnown = earlier.some(({ look }) => look.species === species);
  const pearl = color === PEARL_COLOR;
  return {
    species,
    discovered: isKnown ? null : discoveredSpecies(earlier).length + 1,
    newColor:
      isKnown && !pearl && !earlier.some(({ look }) => look.species === species && look.color === color),
    pearl,
    reason: plant.reason ?? null,
    dew: dew ? (earlier.some(({ look }) => look.dew) ? "again" : "first") : null,
    milestone: flowerMilestone(index),
  };
}

/** Null for a flower that is not in the garden. */
export function flowerNewsOf(plants: readonly GrowthPlant[], id: string): FlowerNews | null {
  return flowerNews(
    plants,
    plants.findLastIndex((plant) => plant.id === id),
  );
}

export function flowerMilestone(index: number): number | null {
  return FLOWER_MILESTONES.includes(index + 1) ? index + 1 : null;
}

export function discoveredSpecies(plants: readonly GrowthPlant[]): FlowerSpecies[] {
  const found = new Set(plants.map((plant) => plant.look.species));
  return FLOWER_SPECIES.filter((species) => found.has(species));
}

export function pearlSpecies(plants: readonly GrowthPlant[]): FlowerSpecies[] {
  return discoveredSpecies(plants.filter((plant) => plant.look.color === PEARL_COLOR));
}
