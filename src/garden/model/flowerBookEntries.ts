/*
 * Builds the pages of the flower book from the garden's plants and hints at a rare species within
 * reach. The functions read the plants in the order they grew and change nothing.
 */
import { groupBy } from "@/core/groupBy";
import { discoveredSpecies } from "./flowerNews";
import {
  DAY_STREAK_DAYS,
  FLOWER_SPECIES,
  type FlowerLook,
  type FlowerSpecies,
  HOUR_SPECIES_HOURS,
  isHourSpecies,
  RARE_CONDITION_SPECIES,
} from "./flowerSpecies";
import type { GrowthPlant } from "./growthPlant";
import { daysInARow, localDayNumber, plantDays } from "./plantDays";

export interface FlowerBookEntry {
  species: FlowerSpecies;
  /** Of its newest flower; null while none has grown. */
  look: FlowerLook | null;
  count: number;
  /** For a species that waits for more hours of focus. */
  lock: { hours: number; reached: number; progress: number } | null;
}

export type NearestRareHint =
  | { species: FlowerSpecies; kind: "intention"; intention: string }
  | { species: FlowerSpecies; kind: "dayStreak"; when: "today" | "tomorrow" };

export function flowerBookEntries(plants: readonly GrowthPlant[], focusSeconds = 0): FlowerBookEntry[] {
  const bySpecies = groupBy(plants, (plant) => plant.look.species);
  // Every species gets an entry in the fixed order of the list, even with no flower.
  return FLOWER_SPECIES.map((species) => {
    const flowers = bySpecies.get(species);
    return {
      species,
      look: flowers?.at(-1)?.look ?? null,
      count: flowers?.length ?? 0,
      lock: flowers ? null : lockOf(species, Math.max(0, focusSeconds) / 3600),
    };
  });
}

function lockOf(species: FlowerSpecies, focusHours: number): FlowerBookEntry["lock"] {
  if (!isHourSpecies(species)) return null;
  const hours = HOUR_SPECIES_HOURS[species];
  // Reaching the hours exactly opens the species, so progress stays below 1 while there is a lock.
  return focusHours >= hours
    ? null
    : { hours, reached: Math.floor(focusHours), progress: focusHours / hours };
}

export function isBookComplete(plants: readonly GrowthPlant[]): boolean {
  return discoveredSpecies(plants).length === FLOWER_SPECIES.length;
}

/** A rare flower that the user's next step would bring. */
export function nearestRare(plants: readonly GrowthPlant[], now: number): NearestRareHint | null {
  const isMissing = (species: FlowerSpecies) => !plants.some(({ look }) => look.species === species);
  // One day number per plant, in the same order, so that an index into one fits the other.
  const days = plantDays(plants);
  const today = localDayNumber(now);

  const { intention: ofIntention, dayStreak: ofStreak } = RARE_CONDITION_SPECIES;
  if (isMissing(ofIntention)) {
    // An intention from today does not count, since the condition asks for one from an earlier
    // day.
    const earlier = plants.findLast((plant, index) => days[index]! < today && plant.intentionText?.trim());
    if (earlier) return { species: ofIntention, kind: "intention", intention: earlier.intentionText!.trim() };
  }

  if (!isMissing(ofStreak)) return null;
  const withFlowers = new Set(days);
  const hint = { species: ofStreak, kind: "dayStreak" } as const;
  // With a flower today, the missing day can only be tomorrow. Flowers on the 19th and 20th make
  // two in a row on the 20th, so a third day completes the streak.
  if (withFlowers.has(today)) {
    return daysInARow(withFlowers, today) === DAY_STREAK_DAYS - 1 ? { ...hint, when: "tomorrow" } : null;
  }
  // Today is still empty, so the run is counted back from yesterday and a flower today would
  // extend it. A longer run also qualifies while the species is missing.
  return daysInARow(withFlowers, today - 1) >= DAY_STREAK_DAYS - 1 ? { ...hint, when: "today" } : null;
}
