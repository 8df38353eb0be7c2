import { fnv1a32 } from "@/core/hash";
import {
  DEFAULT_LOOK,
  FLOWER_COLOR_IDS,
  type FlowerLook,
  type FlowerSpecies,
  GARDEN_SPECIES,
  PEARL_CHANCE,
  PEARL_COLOR,
  RARE_CONDITION_SPECIES,
  type RareCondition,
  unlockedHourSpecies,
} from "./flowerSpecies";
import type { GrowthPlant } from "./growthPlant";
import { type FlowerCompletion, metConditions } from "./metConditions";
import { localDayNumber, plantsOfDays } from "./plantDays";

export interface FlowerChoice {
  look: FlowerLook;
  /** Null for a flower that came by chance. */
  reason: RareCondition | null;
}

/** At least every fifth flower is of a new species, while there is one left. */
export const NEW_SPECIES_EVERY = 5;
/** So many flowers of a new garden all differ. */
export const DISTINCT_FIRST = 4;
export const RARE_REPEAT_CHANCE = 0.1;
/** The first flower of a day is so much more likely to be a new one. */
export const FIRST_OF_DAY_WEIGHT = 3;

/**
 * All chance comes from the plant's id, so that the pot can know its flower before it blooms.
 * The draws follow each other in a fixed order: one more or less changes every species.
 */
export function chooseFlower(
  plants: readonly GrowthPlant[],
  completion: FlowerCompletion,
  conditions: readonly RareCondition[] = metConditions(plants, completion),
): FlowerChoice {
  if (plants.length === 0) return { look: { ...DEFAULT_LOOK }, reason: null };
  const draw = createDraws(completion.id);
  const ordinary = pick(FLOWER_COLOR_IDS, draw());
  const color = createDraws(`${completion.id}:pearl`)() < PEARL_CHANCE ? PEARL_COLOR : ordinary;

  const { found, sinceDiscovery } = surveySpecies(plants);
  const today = localDayNumber(completion.completedAt);
  const foundToday = new Set(plantsOfDays(plants, today, today).map((plant) => plant.look.species));
  const isYoung = plants.length < DISTINCT_FIRST;

  function chooseReason(): RareCondition | null {
    const first = conditions.find((condition) => !found.has(RARE_CONDITION_SPECIES[condition]));
    if (first) return first;
    const repeats = conditions.filter((condition) => !foundToday.has(RARE_CONDITION_SPECIES[condition]));
    if (isYoung || repeats.length === 0) return null;
    return draw() < RARE_REPEAT_CHANCE ? pick(repeats, draw()) : null;
  }

  function chooseByChance(): FlowerSpecies {
    const pool = chancePool(gardenFocusSeconds(plants, completion.focusSeconds, completion.durationSeconds));
    const undiscovered = pool.filter((species) => !found.has(species));
    const isNewDue = undiscovered.length > 0 && (isYoung || sinceDiscovery >= NEW_SPECIES_EVERY - 1);
    const candidates = isNewDue ? undiscovered : pool;
    const weightOf = (species: FlowerSpecies) =>
      !found.has(species) && foundToday.size === 0 ? FIRST_OF_DAY_WEIGHT : 1;
    let left = draw() * candidates.reduce((sum, species) => sum + weightOf(species), 0);
    for (const species of candidates) {
      left -= weightOf(species);
      if (left < 0) return species;
    }
    return candidates.at(-1)!;
  }

  const reason = chooseReason();
  const species = reason ? RARE_CONDITION_SPECIES[reason] : chooseByChance();
  return { look: { species, color, dew: completion.calm }, reason };
}

export function chancePool(focusSeconds: number): FlowerSpecies[] {
  return [...GARDEN_SPECIES, ...unlockedHourSpecies(focusSeconds)];
}

/** The recorded total may lag behind the flowers, after a restore for one. */
export function gardenFocusSeconds(
  plants: readonly GrowthPlant[],
  focusSeconds = 0,
  extraSeconds = 0,
): number {
  const grown = plants.reduce((sum, plant) => sum + (plant.durationSeconds ?? 0), 0);
  return Math.max(finiteOrZero(focusSeconds), grown + finiteOrZero(extraSeconds));
}

function finiteOrZero(value: number): number {
  return Number.isFinite(value) ? value : 0;
}

function surveySpecies(plants: readonly GrowthPlant[]) {
  const found = new Set<FlowerSpecies>();
  let sinceDiscovery = 0;
  for (const { look } of plants) {
    sinceDiscovery = found.has(look.species) ? sinceDiscovery + 1 : 0;
    if (sinceDiscovery === 0) found.add(look.species);
  }
  return { found, sinceDiscovery };
}

function pick<T>(items: readonly T[], chance: number): T {
  return items[Math.floor(chance * items.length)]!;
}

/** Mulberry32: numbers from 0 up to 1. */
function createDraws(seed: string): () => number {
  let state = fnv1a32(seed);
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
