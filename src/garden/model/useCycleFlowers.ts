import type { FlowerLook } from "./flowerSpecies";
import { isOfCycle } from "./growthPlant";
import { useGrowthStore } from "./useGrowthStore";

/** How many flowers a cycle has grown, and the look of its last; null only while the garden is not read. */
export function useCycleFlowers(cycleSeed: number | null): { count: number; look?: FlowerLook } | null {
  const plants = useGrowthStore(({ state, ready }) => (ready ? state.plants : null));
  if (!plants) return null;
  const grown = cycleSeed === null ? [] : plants.filter(({ id }) => isOfCycle(id, cycleSeed));
  return { count: grown.length, look: grown.at(-1)?.look };
}
