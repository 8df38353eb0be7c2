import { asArray, asFields } from "@/core/parse";
import { type GrowthPlant, inBloomOrder } from "./growthPlant";
import type { GrowthState } from "./growthState";
import { isGrowthPlant } from "./parseGrowthState";

/** Only the flowers travel; the rest of the garden belongs to the device. */
export interface GardenBackup {
  plants: readonly GrowthPlant[];
}

export function gardenBackupOf({ plants }: GrowthState): GardenBackup {
  return { plants };
}

/** A bad flower is left out; null when the value is no garden at all. */
export function parseGardenBackup(value: unknown): GardenBackup | null {
  const plants = asArray(asFields(value)?.plants);
  return plants && { plants: unknownPlants(plants.filter(isGrowthPlant), []) };
}

/** A flower that the garden has already stays as it is. */
export function mergeGardenBackup(state: GrowthState, backup: GardenBackup): GrowthState {
  const added = unknownPlants(backup.plants.filter(isGrowthPlant), state.plants);
  if (added.length === 0) return state;
  return { ...state, plants: inBloomOrder(state.plants.concat(added)), firstBloomSeen: true };
}

function unknownPlants(offered: readonly GrowthPlant[], known: readonly GrowthPlant[]): GrowthPlant[] {
  const ids = new Set(known.map((plant) => plant.id));
  return offered.filter(({ id }) => !ids.has(id) && ids.add(id));
}
