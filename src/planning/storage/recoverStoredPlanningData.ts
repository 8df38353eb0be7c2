import { asArray, asFields, asInteger } from "@/core/parse";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import { keyOfState } from "@/planning/model/occurrenceStates";
import {
  PLANNING_DATA_VERSION,
  type PlannedIntention,
  type PlanningData,
  type PlanningOccurrenceState,
} from "@/planning/model/planningData";
import { parseIntention, parseOccurrenceState } from "./parsePlanningRecords";

export interface PlanningRecovery {
  data: PlanningData;
  discardedIntentions: number;
  discardedOccurrenceStates: number;
}

/** Keeps every valid record and reports each other one; null when the whole is no plan. */
export function recoverStoredPlanningData(
  value: unknown,
  report?: (reason: string) => void,
): PlanningRecovery | null {
  const fields = asFields(value);
  const version = asInteger(fields?.version, 1, PLANNING_DATA_VERSION);
  const givenIntentions = asArray(fields?.intentions);
  const givenStates = asArray(fields?.occurrenceStates);
  if (!version || !givenIntentions || !givenStates) {
    report?.("shape-or-version");
    return null;
  }
  const isDay = createDayCheck();

  const ids = new Set<string>();
  const intentions: PlannedIntention[] = [];
  givenIntentions.forEach((given, index) => {
    const intention = parseIntention(given, version, isDay);
    if (!intention || ids.has(intention.id)) return report?.(`intentions[${index}]`);
    ids.add(intention.id);
    intentions.push(intention);
  });

  const keys = new Set<string>();
  const occurrenceStates: PlanningOccurrenceState[] = [];
  givenStates.forEach((given, index) => {
    const state = parseOccurrenceState(given, ids, isDay);
    if (!state) return report?.(`occurrenceStates[${index}]`);
    const key = keyOfState(state);
    if (keys.has(key)) return report?.(`occurrenceStates[${index}].duplicate-id`);
    keys.add(key);
    occurrenceStates.push(state);
  });

  return {
    data: { version: PLANNING_DATA_VERSION, intentions, occurrenceStates },
    discardedIntentions: givenIntentions.length - intentions.length,
    discardedOccurrenceStates: givenStates.length - occurrenceStates.length,
  };
}

/** The app waits for this at its start, and most records share their day with several others. */
function createDayCheck() {
  const valid = new Set<unknown>();
  return (value: unknown): value is LocalDayKey => {
    if (valid.has(value)) return true;
    if (!isLocalDayKey(value)) return false;
    valid.add(value);
    return true;
  };
}
