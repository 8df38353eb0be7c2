import { asArray, asFields, asFinite, asOneOf, type Fields } from "@/core/parse";
import { isGrowthOutcome } from "@/timer/session/growthOutcome";
import { isFlowerLook, isRareCondition } from "./flowerSpecies";
import {
  type GrowthPlant,
  isGrowthColor,
  isGrowthDuration,
  isGrowthTime,
  isPlantId,
  MAX_GROWTH_TAG_NAME,
  MAX_GROWTH_TEXT,
} from "./growthPlant";
import { GROWTH_DISPLAYS, type GrowthState, initialGrowthState } from "./growthState";
import { parseMeadowMemory } from "./meadowMemory";
import { isPlantStage } from "./plantStage";

export function parseGrowthState(text: string | null): GrowthState {
  return text === null ? initialGrowthState() : parseGrowthValue(JSON.parse(text));
}

/** Fails as a whole and repairs nothing. The plants stay the same objects, and unknown fields are kept. */
export function parseGrowthValue(value: unknown): GrowthState {
  const record = asFields(value);
  const plants = asArray(record?.plants);
  if (!record || !plants?.every(hasIdentity)) throw new Error("Invalid focus growth");
  const ids = new Set(plants.map((plant) => plant.id));
  if (ids.size !== plants.length || !hasSettings(record)) throw new Error("Invalid focus growth");
  if (!isCycleMap(record.cycles) || !plants.every(hasMemory)) throw new Error("Invalid growth memory");

  const unseen = record.unseen === undefined ? [] : asArray(record.unseen);
  const hasPause = record.pausedRound === null || isPlantId(record.pausedRound);
  if (!hasPause || !plants.every(hasLook) || !unseen?.every(isPlantId))
    throw new Error("Invalid flower look");

  return {
    ...(record as unknown as GrowthState),
    unseen: unseen.filter((id) => ids.has(id)),
    focusSeconds: Math.max(0, Math.floor(asFinite(record.focusSeconds) ?? 0)),
    meadow: parseMeadowMemory(record.meadow),
  };
}

export function isGrowthPlant(value: unknown): value is GrowthPlant {
  return hasIdentity(value) && hasMemory(value) && hasLook(value);
}

function hasIdentity(value: unknown): value is Fields {
  const plant = asFields(value);
  return plant !== null && isPlantId(plant.id) && isGrowthTime(plant.completedAt);
}

function hasMemory({ intentionText, tagColor, durationSeconds }: Fields): boolean {
  return (
    isOptionalText(intentionText, MAX_GROWTH_TEXT) &&
    (tagColor === undefined || isGrowthColor(tagColor)) &&
    (durationSeconds === undefined || isGrowthDuration(durationSeconds))
  );
}

function hasLook({ look, reason, calm, fullCycle, tagName }: Fields): boolean {
  return (
    isFlowerLook(look) &&
    (reason === undefined || isRareCondition(reason)) &&
    (calm === undefined || typeof calm === "boolean") &&
    (fullCycle === undefined || fullCycle === true) &&
    isOptionalText(tagName, MAX_GROWTH_TAG_NAME)
  );
}

function hasSettings(record: Fields): boolean {
  const active = asFields(record.active);
  return (
    record.version === 3 &&
    (record.active === null || (isPlantId(active?.id) && isPlantStage(active.stage))) &&
    typeof record.introSeen === "boolean" &&
    typeof record.firstBloomSeen === "boolean" &&
    asOneOf(record.display, GROWTH_DISPLAYS) !== null
  );
}

function isCycleMap(value: unknown): boolean {
  const cycles = asFields(value);
  return (
    cycles !== null && Object.keys(cycles).every((seed) => /^\d+$/.test(seed) && isCycleMemory(cycles[seed]))
  );
}

export function isCycleMemory(value: unknown): boolean {
  const memory = asFields(value);
  return (
    memory !== null &&
    (memory.outcome === undefined || isGrowthOutcome(memory.outcome)) &&
    (memory.summaryDismissed === undefined || typeof memory.summaryDismissed === "boolean") &&
    isOptionalText(memory.title, MAX_GROWTH_TEXT)
  );
}

function isOptionalText(value: unknown, most: number): boolean {
  return value === undefined || (typeof value === "string" && value.length <= most);
}
