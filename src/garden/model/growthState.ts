import { asInteger } from "@/core/parse";
import type { LocalDayKey } from "@/core/time/days";
import { type GrowthOutcome, isGrowthOutcome } from "@/timer/session/growthOutcome";
import {
  cutGrowthText,
  type GrowthPlant,
  isGrowthColor,
  isPlantId,
  MAX_GROWTH_TAG_NAME,
  MAX_GROWTH_TEXT,
} from "./growthPlant";
import { initialMeadowMemory, type MeadowMemory } from "./meadowMemory";
import { localDayNumber, plantsInRange, plantsOfDays } from "./plantDays";
import { isPlantStage, type PlantStage } from "./plantStage";

export const GROWTH_DISPLAYS = ["normal", "small", "hidden"] as const;

/** What the user said in the summary of a cycle. */
export interface GrowthCycleMemory {
  outcome?: GrowthOutcome;
  summaryDismissed?: boolean;
  title?: string;
}

/**
 * The garden. An operation gives back the very same record when it changes nothing: that is how
 * the store knows what to write. And it refuses what the next reading would refuse, since one bad
 * value locks the whole garden.
 */
export interface GrowthState {
  version: 3;
  /** In the order in which they grew. */
  plants: readonly GrowthPlant[];
  /** By cycle seed. */
  cycles: Readonly<Record<string, GrowthCycleMemory>>;
  /** The plant in the pot, with the highest stage that it has reached. */
  active: { id: string; stage: PlantStage } | null;
  /** The plant whose round was paused; it will bloom without dew. */
  pausedRound: string | null;
  /** Flowers of the latest cycle whose bloom has not been shown yet. */
  unseen: readonly string[];
  introSeen: boolean;
  firstBloomSeen: boolean;
  /** Of the companion by the pot. */
  display: (typeof GROWTH_DISPLAYS)[number];
  /** All focus so far, completed or not. */
  focusSeconds: number;
  meadow: MeadowMemory;
}

export function initialGrowthState(): GrowthState {
  return {
    version: 3,
    plants: [],
    cycles: {},
    active: null,
    pausedRound: null,
    unseen: [],
    introSeen: false,
    firstBloomSeen: false,
    display: "normal",
    focusSeconds: 0,
    meadow: initialMeadowMemory(),
  };
}

export function observeGrowth(state: GrowthState, id: string, stage: PlantStage): GrowthState {
  if (!isPlantId(id) || !isPlantStage(stage)) return state;
  if (state.active?.id === id && state.active.stage >= stage) return state;
  return { ...state, active: { id, stage } };
}

export function markGrowthPaused(state: GrowthState, id: string): GrowthState {
  return !isPlantId(id) || state.pausedRound === id ? state : { ...state, pausedRound: id };
}

export function noteGrowthFocusTotal(state: GrowthState, seconds: number): GrowthState {
  const focusSeconds = Math.floor(seconds);
  return Number.isFinite(seconds) && focusSeconds > state.focusSeconds ? { ...state, focusSeconds } : state;
}

export function markFlowersSeen(state: GrowthState, ids: readonly string[]): GrowthState {
  const unseen = state.unseen.filter((id) => !ids.includes(id));
  return unseen.length === state.unseen.length ? state : { ...state, unseen };
}

/** Those that nobody has seen open. */
export function waitingFlowers({ plants, unseen }: Pick<GrowthState, "plants" | "unseen">): GrowthPlant[] {
  return plants.filter((plant) => unseen.includes(plant.id));
}

export function rememberGrowthCycle(
  state: GrowthState,
  cycleSeed: number,
  patch: GrowthCycleMemory,
): GrowthState {
  if (asInteger(cycleSeed, 1) === null) return state;
  if (patch.outcome !== undefined && !isGrowthOutcome(patch.outcome)) return state;
  const memory = { ...state.cycles[cycleSeed], ...patch };
  if (memory.title !== undefined) memory.title = cutGrowthText(memory.title, MAX_GROWTH_TEXT);
  return { ...state, cycles: { ...state.cycles, [cycleSeed]: memory } };
}

/** The fields that a flower takes from the tag of its intention. */
export function readGrowthTag(
  color: unknown,
  name: string | undefined,
): Pick<GrowthPlant, "tagColor" | "tagName"> {
  const tagName = cutGrowthText(name ?? "", MAX_GROWTH_TAG_NAME);
  return { ...(isGrowthColor(color) && { tagColor: color }), ...(tagName !== "" && { tagName }) };
}

/** The tag is looked up after the flower has grown. */
export function tagGrowthPlant(
  state: GrowthState,
  id: string,
  tag: { color: string; name: string },
): GrowthState {
  const index = state.plants.findLastIndex((plant) => plant.id === id);
  const plant = state.plants[index];
  if (!plant) return state;
  const tagged = { ...plant, ...readGrowthTag(tag.color, tag.name) };
  if (tagged.tagColor === plant.tagColor && tagged.tagName === plant.tagName) return state;
  return { ...state, plants: state.plants.with(index, tagged) };
}

export function todayPlants({ plants }: Pick<GrowthState, "plants">, now: number): number {
  const today = localDayNumber(now);
  return plantsOfDays(plants, today, today).length;
}

/** How many flowers grew from one day to another, both included. */
export function plantsBetween(
  { plants }: Pick<GrowthState, "plants">,
  range: { from: LocalDayKey; to: LocalDayKey },
): number {
  return plantsInRange(plants, range).length;
}
