import { DEFAULT_LOOK, type FlowerLook, PEARL_COLOR, type RareCondition } from "./flowerSpecies";

/** The flower of one completed round. */
export interface GrowthPlant {
  /** "{cycle seed}:{round}", with ":extra" for the second flower of a round that was taken up again. */
  id: string;
  completedAt: number;
  durationSeconds?: number;
  intentionText?: string;
  tagColor?: string;
  tagName?: string;
  look: FlowerLook;
  /** The condition that brought a rare flower. */
  reason?: RareCondition;
  /** The round was never paused. */
  calm?: boolean;
  /** The round completed a whole cycle. */
  fullCycle?: true;
}

export const MAX_GROWTH_TEXT = 240;
export const MAX_GROWTH_TAG_NAME = 80;

/** 1 January 9999: a later day might not have a key of four digits. */
const END_OF_TIME = 253_370_764_800_000;
const PLANT_ID = /^\d+:\d+(:extra)?$/;
const COLOR = /^#[0-9a-f]{6}$/i;

export function growthRoundId(cycleSeed: number | string, round: number): string {
  return `${cycleSeed}:${round}`;
}

export function growthContinuationId(roundId: string): string {
  return `${roundId}:extra`;
}

export function readPlantId(id: string): { seed: string; round: number; isExtra: boolean } {
  const [seed = "", round, extra] = id.split(":");
  return { seed, round: Number(round), isExtra: extra !== undefined };
}

/** With the colon, so that cycle 123 is not taken for cycle 12. */
export function isOfCycle(id: string, cycleSeed: number): boolean {
  return id.startsWith(`${cycleSeed}:`);
}

/** From the end, since it is the newest flowers that are asked for. */
export function findPlant(plants: readonly GrowthPlant[], id: string): GrowthPlant | undefined {
  return plants.findLast((plant) => plant.id === id);
}

export function isPlantId(value: unknown): value is string {
  return typeof value === "string" && PLANT_ID.test(value);
}

export function isGrowthTime(value: unknown): value is number {
  return typeof value === "number" && value > 0 && value < END_OF_TIME;
}

export function isGrowthDuration(value: unknown): value is number {
  return typeof value === "number" && value > 0 && value < Infinity;
}

export function isGrowthColor(value: unknown): value is string {
  return typeof value === "string" && COLOR.test(value);
}

/** Never through the middle of an emoji. */
export function cutGrowthText(text: string, most: number): string {
  const trimmed = text.trim();
  return trimmed.length <= most ? trimmed : trimmed.slice(0, most).replace(/[\ud800-\udbff]$/, "");
}

export function lookOf(plant?: GrowthPlant | null): FlowerLook {
  return plant?.look ?? DEFAULT_LOOK;
}

export function glintsOnBloom(plant: GrowthPlant): boolean {
  return plant.reason !== undefined || plant.look.color === PEARL_COLOR;
}

/** A copy, the earliest first; flowers of one moment keep their order. */
export function inBloomOrder(plants: readonly GrowthPlant[]): GrowthPlant[] {
  return [...plants].sort((a, b) => a.completedAt - b.completedAt);
}
