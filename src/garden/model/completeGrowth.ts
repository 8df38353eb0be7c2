/*
 * Adds the flower of a finished round to the garden state. A report is checked first, then turned
 * into either the round's own flower or, for a reopened round, one extra flower for the added
 * time. Both ways end in addFlower, which has the look chosen and returns a new state; a report
 * that grows nothing returns the state it was given.
 */
import { asInteger } from "@/core/parse";
import { chooseFlower } from "./chooseFlower";
import {
  cutGrowthText,
  findPlant,
  type GrowthPlant,
  growthContinuationId,
  growthRoundId,
  isGrowthDuration,
  isGrowthTime,
  isOfCycle,
  MAX_GROWTH_TEXT,
} from "./growthPlant";
import { type GrowthState, readGrowthTag } from "./growthState";
import { completesCycle, type FlowerCompletion } from "./metConditions";
import { OPEN_GROWTH_SECONDS } from "./plantStage";

/** A finished round as the timer tells it, with its intention. */
export interface GrowthCompletion {
  cycleSeed: number | null;
  round: number;
  final: boolean;
  completedAt: number;
  /** Of a round that was taken up again: with its first part. */
  durationSeconds: number;
  kind: "structured" | "open";
  reopened?: boolean;
  intentionText?: string;
  tagColor?: string;
  tagName?: string;
}

type ValidCompletion = GrowthCompletion & { cycleSeed: number };

/** A round that is reported again grows nothing, so a report may safely be repeated after a restart. */
export function completeGrowth(state: GrowthState, completion: GrowthCompletion): GrowthState {
  if (!canGrow(completion)) return state;
  const id = growthRoundId(completion.cycleSeed, completion.round);
  const first = findPlant(state.plants, id);
  if (!completion.reopened) return first ? state : addFlower(state, id, completion);

  // Without the first flower and its length there is no telling how much time was added.
  if (first?.durationSeconds === undefined) return state;
  const extraSeconds = completion.durationSeconds - first.durationSeconds;
  const extraId = growthContinuationId(id);
  if (extraSeconds < OPEN_GROWTH_SECONDS || findPlant(state.plants, extraId)) return state;
  // The extra flower counts as an open round of the added time alone. It is never final, so the
  // cycle is not completed twice, and it keeps the first flower's tag whatever the report says.
  return addFlower(state, extraId, {
    ...completion,
    durationSeconds: extraSeconds,
    kind: "open",
    final: false,
    intentionText: completion.intentionText ?? first.intentionText,
    tagColor: first.tagColor,
    tagName: first.tagName,
  });
}

function canGrow(completion: GrowthCompletion): completion is ValidCompletion {
  const { cycleSeed, round, completedAt, durationSeconds, kind } = completion;
  return (
    asInteger(cycleSeed, 1) !== null &&
    asInteger(round, 1) !== null &&
    isGrowthTime(completedAt) &&
    isGrowthDuration(durationSeconds) &&
    (kind !== "open" || durationSeconds >= OPEN_GROWTH_SECONDS)
  );
}

function addFlower(state: GrowthState, id: string, completion: ValidCompletion): GrowthState {
  const { completedAt, durationSeconds, intentionText } = completion;
  // A pause counts against the one round whose id was marked.
  const calm = state.pausedRound !== id;
  const round: FlowerCompletion = { ...completion, id, calm, focusSeconds: state.focusSeconds };
  // The look and the full cycle are judged by the plants before this one, so it must not be added
  // earlier.
  const { look, reason } = chooseFlower(state.plants, round);
  const plant: GrowthPlant = {
    id,
    completedAt,
    durationSeconds,
    ...(intentionText !== undefined && { intentionText: cutGrowthText(intentionText, MAX_GROWTH_TEXT) }),
    ...readGrowthTag(completion.tagColor, completion.tagName),
    look,
    ...(reason && { reason }),
    calm,
    ...(completesCycle(state.plants, round) && { fullCycle: true }),
  };
  // Flowers of other cycles stop waiting to be seen, and the pause mark is cleared even if it
  // named another round.
  return {
    ...state,
    plants: state.plants.concat(plant),
    active: { id, stage: 4 },
    pausedRound: null,
    unseen: [...state.unseen.filter((other) => isOfCycle(other, completion.cycleSeed)), id],
  };
}
