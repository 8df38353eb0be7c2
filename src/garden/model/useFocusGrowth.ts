import { useEffect, useMemo } from "react";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";
import { chooseFlower } from "./chooseFlower";
import type { FlowerLook } from "./flowerSpecies";
import { findPlant, type GrowthPlant, growthContinuationId, growthRoundId } from "./growthPlant";
import { observeGrowth } from "./growthState";
import { type GrowthSnapshot, updateGrowth } from "./growthStore";
import type { FlowerCompletion } from "./metConditions";
import { continuationStage, type PlantStage, plantStage } from "./plantStage";
import { useGrowthStore } from "./useGrowthStore";

/** So often the forecast for an open timer looks again at its length. */
const FORECAST_STEP_SECONDS = 60;

/** The timer as the pot needs it. */
export interface FocusGrowthInput {
  ready: boolean;
  status: TimerStatus;
  phase: TimerPhase;
  cycleSeed: number | null;
  round: number;
  rounds: number;
  /** Seconds; of a round that was taken up again, with its first part. */
  elapsed: number;
  /** Null for an open timer. */
  duration: number | null;
  reopened: boolean;
  intentionText?: string;
}

export interface FocusGrowth extends GrowthSnapshot {
  /** Null while nothing grows in the pot. */
  stage: PlantStage | null;
  plantId: string | null;
  plantElapsed: number;
  /** It is the second plant of a round that was taken up again. */
  continuing: boolean;
  /** How the bud would bloom now, so that its pictures can be loaded. The real flower may differ. */
  prepareLook?: FlowerLook;
}

/**
 * The plant of the running round. The stage that it has reached is kept, so that it never shrinks.
 * This runs with every second: what searches the garden is remembered by hand.
 */
export function useFocusGrowth(input: FocusGrowthInput): FocusGrowth {
  const { cycleSeed, round, elapsed, duration, intentionText } = input;
  const snapshot = useGrowthStore();
  const { plants, active, pausedRound, focusSeconds } = snapshot.state;
  const isFocus = input.phase === "focus";
  const { plantId, hasBloomed, continuesFrom } = useRoundPlant(
    plants,
    cycleSeed,
    round,
    isFocus && input.reopened,
  );
  const continuing = continuesFrom !== null;
  const plantElapsed = continuing ? Math.max(0, elapsed - continuesFrom) : elapsed;
  const byTime = continuing ? continuationStage(plantElapsed) : plantStage(elapsed, duration);
  const reached = active?.id === plantId ? active.stage : null;
  const stage = hasBloomed ? 4 : (Math.max(byTime, reached ?? 1) as PlantStage);
  const isTracking = input.ready && input.status !== "idle" && plantId !== null;
  const isGrowing = isTracking && isFocus;

  useEffect(() => {
    if (isGrowing && reached !== stage) updateGrowth((state) => observeGrowth(state, plantId, stage));
  }, [isGrowing, plantId, reached, stage]);

  const isBud = snapshot.ready && isGrowing && !hasBloomed && stage >= 3;
  // A session stands still before it is ended, and its flower is then known to the second.
  const step = input.status === "running" ? FORECAST_STEP_SECONDS : 1;
  const durationSeconds =
    duration === null ? Math.floor(plantElapsed / step) * step : duration - (continuesFrom ?? 0);
  const kind = continuing || duration === null ? "open" : "structured";
  const final = !continuing && round === input.rounds;
  const calm = pausedRound !== plantId;
  const prepareLook = useMemo(() => {
    if (!isBud || plantId === null || cycleSeed === null) return undefined;
    return forecast(plants, {
      id: plantId,
      cycleSeed,
      round,
      durationSeconds,
      kind,
      final,
      intentionText,
      calm,
      focusSeconds,
    });
  }, [
    calm,
    cycleSeed,
    durationSeconds,
    final,
    focusSeconds,
    intentionText,
    isBud,
    kind,
    plantId,
    plants,
    round,
  ]);

  return {
    ...snapshot,
    stage: isTracking ? (isFocus || hasBloomed ? stage : reached) : null,
    plantId,
    plantElapsed,
    continuing,
    prepareLook,
  };
}

/** `continuesFrom`: the length of the round's first flower, while its second one grows. */
function useRoundPlant(
  plants: readonly GrowthPlant[],
  cycleSeed: number | null,
  round: number,
  isReopened: boolean,
) {
  return useMemo(() => {
    if (cycleSeed === null) return { plantId: null, hasBloomed: false, continuesFrom: null };
    const roundId = growthRoundId(cycleSeed, round);
    const extraId = growthContinuationId(roundId);
    if (findPlant(plants, extraId)) return { plantId: extraId, hasBloomed: true, continuesFrom: null };
    const first = findPlant(plants, roundId);
    return isReopened && first?.durationSeconds !== undefined
      ? { plantId: extraId, hasBloomed: false, continuesFrom: first.durationSeconds }
      : { plantId: roundId, hasBloomed: first !== undefined, continuesFrom: null };
  }, [cycleSeed, isReopened, plants, round]);
}

function forecast(plants: readonly GrowthPlant[], round: Omit<FlowerCompletion, "completedAt">): FlowerLook {
  return chooseFlower(plants, { ...round, completedAt: Date.now() }).look;
}
