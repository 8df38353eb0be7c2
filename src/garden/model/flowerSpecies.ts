/*
 * Keeps the catalogue of flower species in three tables, by how they are earned, with their tints
 * and the checks for values of unknown type. The types, key lists, inverse map and full list are
 * derived from the tables, so a new species is entered in one of them, and the compiler then asks
 * for its tints. The constants are built from top to bottom when the module loads, so a derived
 * one must stand below what it reads.
 */
import { asFields } from "@/core/parse";

/** They come by chance from the first flower on. */
export const GARDEN_SPECIES = [
  "jasmine",
  "daisy",
  "tulip",
  "anemone",
  "narcissus",
  "bellflower",
  "morning_glory",
  "hibiscus",
  "iris",
  "rose",
] as const;

/** They join the others once the user has focused for so many hours. */
export const HOUR_SPECIES_HOURS = {
  orange_blossom: 10,
  poppy: 20,
  cosmos: 35,
  frangipani: 50,
  lavender: 75,
  pomegranate_blossom: 100,
} as const;

/** They never come by chance. Of several conditions that are met for the first time, the earliest here wins. */
export const RARE_CONDITION_SPECIES = {
  fullCycle: "sunflower",
  calmStreak: "lily",
  longRound: "orchid",
  returned: "lotus",
  intention: "violet",
  dayStreak: "calla",
  weekStreak: "magnolia",
  focusDay: "dahlia",
  doubleCycle: "peony",
  hourRound: "passion_flower",
  calmSix: "spider_mum",
  fortnight: "protea",
} as const;

export type HourSpecies = keyof typeof HOUR_SPECIES_HOURS;
export type RareCondition = keyof typeof RARE_CONDITION_SPECIES;
export type RareSpecies = (typeof RARE_CONDITION_SPECIES)[RareCondition];
export type FlowerSpecies = (typeof GARDEN_SPECIES)[number] | HourSpecies | RareSpecies;

/**
 * Object.keys promises only strings, hence the cast. The keys come in the order in which the table
 * is written, so moving a row there also moves its species in the flower book.
 */
export const HOUR_SPECIES = Object.keys(HOUR_SPECIES_HOURS) as readonly HourSpecies[];
export const RARE_CONDITIONS = Object.keys(RARE_CONDITION_SPECIES) as readonly RareCondition[];
export const RARE_SPECIES: readonly RareSpecies[] = Object.values(RARE_CONDITION_SPECIES);
/**
 * The rare table turned round, from species to condition: "sunflower" gives "fullCycle". Each
 * condition needs a species of its own, for if two shared one, the later would replace the earlier
 * here.
 */
export const SPECIES_CONDITION = Object.fromEntries(
  RARE_CONDITIONS.map((condition) => [RARE_CONDITION_SPECIES[condition], condition]),
) as Readonly<Record<RareSpecies, RareCondition>>;

/** In the order of the flower book. */
export const FLOWER_SPECIES: readonly FlowerSpecies[] = [...GARDEN_SPECIES, ...HOUR_SPECIES, ...RARE_SPECIES];
export const FIRST_SPECIES = "jasmine";

export const CALM_STREAK_ROUNDS = 3;
export const CALM_SIX_ROUNDS = 6;
/**
 * 45 minutes; the durations here are in whole seconds.
 */
export const LONG_ROUND_SECONDS = 2700;
export const HOUR_ROUND_SECONDS = 3600;
export const FOCUS_DAY_SECONDS = 7200;
export const RETURN_ABSENT_DAYS = 3;
export const DAY_STREAK_DAYS = 3;
export const WEEK_STREAK_DAYS = 7;
export const FORTNIGHT_DAYS = 14;
export const DOUBLE_CYCLE_COUNT = 2;

/**
 * Pearl stays out of this list, since it has one tint for all species and no entry in the table of
 * tints.
 */
export const FLOWER_COLOR_IDS = ["light", "alt"] as const;
export const PEARL_COLOR = "pearl";
export const PEARL_CHANCE = 0.04;
export type FlowerColor = (typeof FLOWER_COLOR_IDS)[number] | typeof PEARL_COLOR;

export const PEARL_TINT = "#ECE6E8";
export const SPECIES_TINTS: Readonly<Record<FlowerSpecies, { light: string; alt: string }>> = {
  jasmine: { light: "#E2CFC8", alt: "#D9A3B2" },
  daisy: { light: "#E0D2D2", alt: "#C5B4D1" },
  tulip: { light: "#D9A9AC", alt: "#D8B48E" },
  anemone: { light: "#DCA9A3", alt: "#BCABD1" },
  narcissus: { light: "#E0D6C6", alt: "#DFC890" },
  bellflower: { light: "#ACADD6", alt: "#CDBFD6" },
  morning_glory: { light: "#A5B8DB", alt: "#D9AAC0" },
  hibiscus: { light: "#E2B9A2", alt: "#DCA9B7" },
  iris: { light: "#B9ABD3", alt: "#D6C6AE" },
  rose: { light: "#E3A9B4", alt: "#E9C3A6" },
  orange_blossom: { light: "#EFE6DA", alt: "#F0CDB0" },
  poppy: { light: "#E9A99A", alt: "#E7C0A8" },
  cosmos: { light: "#E3B3C8", alt: "#D7C3E0" },
  frangipani: { light: "#EFE3C6", alt: "#EBB9B3" },
  lavender: { light: "#BDB1DA", alt: "#D2C6E3" },
  pomegranate_blossom: { light: "#E6A090", alt: "#EEC0A2" },
  sunflower: { light: "#E0C170", alt: "#DDB28E" },
  lily: { light: "#EBC4CF", alt: "#EEC9A6" },
  orchid: { light: "#DDCDD3", alt: "#C6B8D6" },
  lotus: { light: "#E9C6CF", alt: "#EDE3C8" },
  violet: { light: "#B8ABD4", alt: "#DACB9E" },
  calla: { light: "#E6E1D6", alt: "#E5BCC6" },
  magnolia: { light: "#EDDDE0", alt: "#E2B8C8" },
  dahlia: { light: "#E3A7A6", alt: "#E8C29B" },
  peony: { light: "#EDBACB", alt: "#F0DAD2" },
  passion_flower: { light: "#C3B8DF", alt: "#E2DAEC" },
  spider_mum: { light: "#E6DBA8", alt: "#E3C9D8" },
  protea: { light: "#E4B2AE", alt: "#ECD2BD" },
};

export interface FlowerLook {
  species: FlowerSpecies;
  color: FlowerColor;
  dew: boolean;
}

export const DEFAULT_LOOK: Readonly<FlowerLook> = { species: FIRST_SPECIES, color: "light", dew: false };

/**
 * Typed as a set of unknown, so that the check below can ask about a value of any type without a
 * cast.
 */
const allSpecies = new Set<unknown>(FLOWER_SPECIES);

export function isFlowerSpecies(value: unknown): value is FlowerSpecies {
  return allSpecies.has(value);
}

/**
 * The cast only satisfies the compiler, as the narrower list would not accept other species; the
 * comparison itself works for all of them.
 */
export function isHourSpecies(species: FlowerSpecies): species is HourSpecies {
  return HOUR_SPECIES.includes(species as HourSpecies);
}

export function isRareSpecies(species: FlowerSpecies): species is RareSpecies {
  return RARE_SPECIES.includes(species as RareSpecies);
}

export function isRareCondition(value: unknown): value is RareCondition {
  return RARE_CONDITIONS.includes(value as RareCondition);
}

export function isFlowerColor(value: unknown): value is FlowerColor {
  return value === "light" || value === "alt" || value === PEARL_COLOR;
}

export function isFlowerLook(value: unknown): value is FlowerLook {
  const look = asFields(value);
  return (
    look !== null &&
    isFlowerSpecies(look.species) &&
    isFlowerColor(look.color) &&
    typeof look.dew === "boolean"
  );
}

/**
 * The limit itself counts: 36000 seconds unlock "orange_blossom" (10 × 3600), while 35999 unlock
 * nothing. NaN and the infinities give an empty list; without the check, Infinity would unlock
 * them all.
 */
export function unlockedHourSpecies(focusSeconds: number): HourSpecies[] {
  if (!Number.isFinite(focusSeconds)) return [];
  return HOUR_SPECIES.filter((species) => HOUR_SPECIES_HOURS[species] * 3600 <= focusSeconds);
}

/**
 * Pearl must be sorted out first, because the table holds only light and alt; the comparison also
 * narrows the color to those two for the lookup.
 */
export function speciesTint(species: FlowerSpecies, color: FlowerColor): string {
  return color === PEARL_COLOR ? PEARL_TINT : SPECIES_TINTS[species][color];
}
