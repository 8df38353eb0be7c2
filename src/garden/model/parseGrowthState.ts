/*
 * Turns stored text or an already parsed value into a garden state, or throws. The checks run in
 * stages: identity and settings, then cycles and plant memory, then looks and the unseen list,
 * each stage with its own message. Only after all have passed is the result put together. The
 * plant and cycle checks are also exported, so that a damaged garden can be sifted piece by piece.
 */
import { asArray, asBoolean, asFields, asFinite } from "@/core/parse";
import { areAll, type Check, hasShape, isAbsentOr, isNullOr, isOneOf, passes } from "@/core/shape";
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
import { GROWTH_DISPLAYS, type GrowthCycleMemory, type GrowthState, initialGrowthState } from "./growthState";
import { parseMeadowMemory } from "./meadowMemory";
import { isPlantStage } from "./plantStage";

/**
 * Null means that nothing is stored and gives a fresh garden; text that isn't JSON throws from
 * `JSON.parse`.
 */
export function parseGrowthState(text: string | null): GrowthState {
  return text === null ? initialGrowthState() : parseGrowthValue(JSON.parse(text));
}

type Identity = Pick<GrowthPlant, "id" | "completedAt">;
type Memory = Pick<GrowthPlant, "intentionText" | "tagColor" | "durationSeconds">;
type Settings = Pick<GrowthState, "version" | "active" | "introSeen" | "firstBloomSeen" | "display">;

const isTextOf =
  (most: number): Check<string> =>
  (value): value is string =>
    typeof value === "string" && value.length <= most;
const isShortText = isTextOf(MAX_GROWTH_TEXT);

const hasIdentity = hasShape<Identity>({ id: isPlantId, completedAt: isGrowthTime });
const hasMemory = hasShape<Memory>({
  intentionText: isAbsentOr(isShortText),
  tagColor: isAbsentOr(isGrowthColor),
  durationSeconds: isAbsentOr(isGrowthDuration),
});
/**
 * Its type is whatever `Identity` and `Memory` leave over, so a plant field belongs to exactly one
 * of the three groups. `fullCycle` is either absent or true; a stored false fails.
 */
const hasLook = hasShape<Omit<GrowthPlant, keyof Identity | keyof Memory>>({
  look: isFlowerLook,
  reason: isAbsentOr(isRareCondition),
  calm: isAbsentOr(passes(asBoolean)),
  fullCycle: isAbsentOr((value) => value === true),
  tagName: isAbsentOr(isTextOf(MAX_GROWTH_TAG_NAME)),
});

const hasSettings = hasShape<Settings>({
  version: isOneOf([3]),
  active: isNullOr(hasShape<NonNullable<GrowthState["active"]>>({ id: isPlantId, stage: isPlantStage })),
  introSeen: passes(asBoolean),
  firstBloomSeen: passes(asBoolean),
  display: isOneOf(GROWTH_DISPLAYS),
});

export const isCycleMemory = hasShape<GrowthCycleMemory>({
  outcome: isAbsentOr(isGrowthOutcome),
  summaryDismissed: isAbsentOr(passes(asBoolean)),
  title: isAbsentOr(isShortText),
});

const isPausedRound = isNullOr(isPlantId);

/** Fails as a whole and repairs nothing. The plants stay the same objects, and unknown fields are kept. */
export function parseGrowthValue(value: unknown): GrowthState {
  // The fields taken out here are checked or settled one by one below, while `hasSettings` looks
  // at the whole value.
  const { cycles, pausedRound, focusSeconds, meadow, ...fields } = asFields(value) ?? {};
  const plants = asArray(fields.plants);
  if (!plants || !areAll(plants, hasIdentity)) throw new Error("Invalid focus growth");
  const ids = new Set(plants.map((plant) => plant.id));
  // Plants are looked up by id, so two with the same id fail the garden, even if they are equal.
  if (ids.size !== plants.length || !hasSettings(value)) throw new Error("Invalid focus growth");
  if (!isCycleMap(cycles) || !areAll(plants, hasMemory)) throw new Error("Invalid growth memory");

  // A garden without the field has nothing unseen, but a stored null fails.
  const unseen = fields.unseen === undefined ? [] : asArray(fields.unseen);
  if (!isPausedRound(pausedRound) || !areAll(plants, hasLook) || !unseen?.every(isPlantId)) {
    throw new Error("Invalid flower look");
  }
  // The spread comes first so that unknown fields survive and the settled ones replace what was
  // stored. Focus seconds become a whole number from 0 up: 12.7 gives 12, and -3 gives 0.
  return {
    ...value,
    plants,
    cycles,
    pausedRound,
    unseen: unseen.filter((id) => ids.has(id)),
    focusSeconds: Math.max(0, Math.floor(asFinite(focusSeconds) ?? 0)),
    meadow: parseMeadowMemory(meadow),
  };
}

/**
 * Judges a single flower, so one bad plant can be left out without losing the rest. It can't
 * notice a duplicate id.
 */
export function isGrowthPlant(value: unknown): value is GrowthPlant {
  return hasIdentity(value) && hasMemory(value) && hasLook(value);
}

/**
 * The keys are cycle seeds and must be digits only: "1" passes, "first" doesn't.
 */
function isCycleMap(value: unknown): value is GrowthState["cycles"] {
  const cycles = asFields(value);
  return (
    cycles !== null && Object.keys(cycles).every((seed) => /^\d+$/.test(seed) && isCycleMemory(cycles[seed]))
  );
}
