import {
  CALM_SIX_ROUNDS,
  CALM_STREAK_ROUNDS,
  DAY_STREAK_DAYS,
  DOUBLE_CYCLE_COUNT,
  FOCUS_DAY_SECONDS,
  FORTNIGHT_DAYS,
  HOUR_ROUND_SECONDS,
  LONG_ROUND_SECONDS,
  RARE_CONDITIONS,
  type RareCondition,
  RETURN_ABSENT_DAYS,
  WEEK_STREAK_DAYS,
} from "./flowerSpecies";
import { findPlant, type GrowthPlant, growthRoundId, readPlantId } from "./growthPlant";
import { daysInARow, localDayNumber, plantDays, plantsOfDays } from "./plantDays";

/** The round for which a flower is chosen. */
export interface FlowerCompletion {
  id: string;
  cycleSeed: number;
  round: number;
  completedAt: number;
  durationSeconds: number;
  /** The second flower of a round that was taken up again counts as open. */
  kind: "structured" | "open";
  /** The last round of its cycle. */
  final: boolean;
  intentionText?: string;
  calm: boolean;
  /** All focus so far, as far as the garden knows it. */
  focusSeconds?: number;
}

/** A cycle of one round is no feat. */
export const FULL_CYCLE_ROUNDS = 2;

type Plants = readonly GrowthPlant[];

/** `plants` is the garden before the new flower. */
export function metConditions(plants: Plants, completion: FlowerCompletion): RareCondition[] {
  const { durationSeconds, round } = completion;
  const today = localDayNumber(completion.completedAt);
  const days = plantDays(plants);
  const ofToday = plantsOfDays(plants, today, today);
  // Only the first flower of a day lengthens a streak.
  const streak = ofToday.length > 0 ? 0 : daysInARow(new Set(days), today - 1) + 1;
  const isFullCycle = round >= FULL_CYCLE_ROUNDS && completesCycle(plants, completion);
  const calmRounds = countCalmRounds(plants, completion);
  const secondsToday = ofToday.reduce((sum, plant) => sum + (plant.durationSeconds ?? 0), durationSeconds);

  const holds: Record<RareCondition, boolean> = {
    fullCycle: isFullCycle,
    calmStreak: round >= CALM_STREAK_ROUNDS && calmRounds >= CALM_STREAK_ROUNDS,
    longRound: durationSeconds >= LONG_ROUND_SECONDS,
    returned: today - (days.at(-1) ?? today) > RETURN_ABSENT_DAYS,
    intention: returnsToIntention(plants, completion.intentionText, today),
    dayStreak: streak >= DAY_STREAK_DAYS,
    weekStreak: streak >= WEEK_STREAK_DAYS,
    focusDay: secondsToday >= FOCUS_DAY_SECONDS,
    doubleCycle: isFullCycle && countOtherFullCycles(ofToday, completion.cycleSeed) >= DOUBLE_CYCLE_COUNT - 1,
    hourRound: durationSeconds >= HOUR_ROUND_SECONDS,
    calmSix: calmRounds >= CALM_SIX_ROUNDS,
    fortnight: streak >= FORTNIGHT_DAYS,
  };
  return RARE_CONDITIONS.filter((condition) => holds[condition]);
}

/** The last round of a cycle in which every round has grown its flower. */
export function completesCycle(plants: Plants, { kind, final, cycleSeed, round }: FlowerCompletion): boolean {
  if (kind !== "structured" || !final) return false;
  for (let earlier = 1; earlier < round; earlier += 1) {
    if (!findPlant(plants, growthRoundId(cycleSeed, earlier))) return false;
  }
  return true;
}

function endsFullCycle(plant: GrowthPlant): boolean {
  return plant.fullCycle === true || plant.reason === "fullCycle";
}

function countOtherFullCycles(plants: Plants, cycleSeed: number): number {
  const ends = plants.filter(endsFullCycle).map((plant) => readPlantId(plant.id));
  const others = ends.filter(
    ({ seed, round, isExtra }) => !isExtra && round >= FULL_CYCLE_ROUNDS && seed !== `${cycleSeed}`,
  );
  return new Set(others.map(({ seed }) => seed)).size;
}

/** Rounds without a pause in a row, back through the cycle and on into whole cycles before it; six at most. */
function countCalmRounds(plants: Plants, completion: FlowerCompletion): number {
  if (completion.kind !== "structured" || !completion.calm) return 0;
  let place = { seed: `${completion.cycleSeed}`, round: completion.round };
  let count = 1;
  for (; count < CALM_SIX_ROUNDS; count += 1) {
    const { seed, round } = place;
    const before =
      round > 1 ? findPlant(plants, growthRoundId(seed, round - 1)) : findFullCycleBefore(plants, seed);
    if (before?.calm !== true) break;
    place = readPlantId(before.id);
  }
  return count;
}

/** The last flower of the cycle before the given one, if that cycle was whole. */
function findFullCycleBefore(plants: Plants, cycleSeed: string): GrowthPlant | undefined {
  const firstId = growthRoundId(cycleSeed, 1);
  const start = plants.findLastIndex((plant) => plant.id === firstId);
  const last = plants.findLast((plant, index) => {
    if (start >= 0 && index >= start) return false;
    const { seed, isExtra } = readPlantId(plant.id);
    return !isExtra && seed !== cycleSeed;
  });
  return last && endsFullCycle(last) ? last : undefined;
}

function returnsToIntention(plants: Plants, text: string | undefined, today: number): boolean {
  const wanted = normalizeIntention(text);
  if (wanted === "") return false;
  const days = plantDays(plants);
  // The rounds of a cycle share their text, which is then read once.
  let read: string | undefined;
  return plants.some(({ intentionText }, index) => {
    if (days[index]! >= today || intentionText === read) return false;
    read = intentionText;
    return normalizeIntention(intentionText) === wanted;
  });
}

function normalizeIntention(text = ""): string {
  return text.trim().replace(/\s+/g, " ").toLowerCase();
}
