/*
 * Builds plants and whole garden states for tests. A caller names just what its case depends on,
 * since `more` is spread last and overrides the defaults.
 */
import type { FlowerSpecies } from "./flowerSpecies";
import type { GrowthPlant } from "./growthPlant";
import { type GrowthState, initialGrowthState } from "./growthState";

/** For tests: a flower that bloomed at a local time. */
export function testPlant(
  id: string,
  time: string | number,
  species: FlowerSpecies = "jasmine",
  more: Partial<GrowthPlant> = {},
): GrowthPlant {
  const look = { species, color: "light", dew: false } as const;
  // `time` may be text for `Date` to parse or epoch milliseconds.
  return { id, completedAt: new Date(time).getTime(), durationSeconds: 1500, look, ...more };
}

export function testGarden(plants: readonly GrowthPlant[], more: Partial<GrowthState> = {}): GrowthState {
  return { ...initialGrowthState(), plants, ...more };
}
