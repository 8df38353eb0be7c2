import type { LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { type PlanningData, type PlanningOccurrenceState, UNSCHEDULED_OCCURRENCE_KEY } from "./planningData";

/** Which occurrence: an intention and one of its days, or no day. */
export type OccurrenceAddress = Pick<PlanningOccurrence, "intentionId" | "occurrenceDate">;

export function getPlanningOccurrenceStateKey(intentionId: string, occurrenceDate: string): string {
  return `${intentionId}:${occurrenceDate}`;
}

export function keyOfState(state: PlanningOccurrenceState): string {
  return getPlanningOccurrenceStateKey(state.intentionId, state.occurrenceDate);
}

export function stateDateOf(day: LocalDayKey | null): PlanningOccurrenceState["occurrenceDate"] {
  return day ?? UNSCHEDULED_OCCURRENCE_KEY;
}

export function findState(data: PlanningData, address: OccurrenceAddress) {
  return data.occurrenceStates.findLast(isStateOf(address));
}

/** In place of the occurrence's earlier state. */
export function putState(data: PlanningData, state: PlanningOccurrenceState): PlanningData {
  const isReplaced = isStateOf(state);
  const occurrenceStates = data.occurrenceStates.filter((old) => !isReplaced(old));
  occurrenceStates.push(state);
  return { ...data, occurrenceStates };
}

/** The occurrence's state with another status; its link to a focus path stays. */
export function stateWithStatus(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  status: PlanningOccurrenceState["status"],
  now: number,
): PlanningOccurrenceState {
  const { linkedPathId, sourceSessionId } = findState(data, occurrence) ?? occurrence;
  return {
    intentionId: occurrence.intentionId,
    occurrenceDate: stateDateOf(occurrence.occurrenceDate),
    status,
    completedAt: status === "completed" ? now : null,
    linkedPathId,
    sourceSessionId,
    updatedAt: now,
  };
}

/**
 * Takes a one-time intention's tick and link along to another day. What is stored there goes
 * first: it is left from a time when the intention was a series, and would double or hide it.
 */
export function carryState(
  data: PlanningData,
  from: OccurrenceAddress,
  day: LocalDayKey | null,
  now: number,
): PlanningData {
  const isCarried = isStateOf(from);
  const isInTheWay = isStateOf({ intentionId: from.intentionId, occurrenceDate: day });
  const occurrenceStates = data.occurrenceStates
    .filter((state) => !isInTheWay(state))
    .map((state) =>
      isCarried(state) ? { ...state, occurrenceDate: stateDateOf(day), updatedAt: now } : state,
    );
  return { ...data, occurrenceStates };
}

function isStateOf({ intentionId, occurrenceDate }: OccurrenceAddress) {
  const date = stateDateOf(occurrenceDate);
  return (state: PlanningOccurrenceState) =>
    state.occurrenceDate === date && state.intentionId === intentionId;
}
