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
  const { data, addIntention, addState } = createPlanCollector(version);
  givenIntentions.forEach((given, index) => {
    if (!addIntention(given)) report?.(`intentions[${index}]`);
  });
  givenStates.forEach((given, index) => {
    const fault = addState(given);
    if (fault !== null) report?.(`occurrenceStates[${index}]${fault}`);
  });
  return {
    data,
    discardedIntentions: givenIntentions.length - data.intentions.length,
    discardedOccurrenceStates: givenStates.length - data.occurrenceStates.length,
  };
}

/** Takes stored records one by one, the intentions before their states, and leaves the invalid ones out. */
export function createPlanCollector(version: number = PLANNING_DATA_VERSION) {
  const isDay = createDayCheck();
  const ids = new Set<string>();
  const keys = new Set<string>();
  const intentions: PlannedIntention[] = [];
  const occurrenceStates: PlanningOccurrenceState[] = [];
  const data: PlanningData = { version: PLANNING_DATA_VERSION, intentions, occurrenceStates };
  return {
    data,
    addIntention(given: unknown): boolean {
      const intention = parseIntention(given, version, isDay);
      if (!intention || ids.has(intention.id)) return false;
      ids.add(intention.id);
      intentions.push(intention);
      return true;
    },
    /** Answers with what is wrong; null when it was taken. */
    addState(given: unknown): "" | ".duplicate-id" | null {
      const state = parseOccurrenceState(given, ids, isDay);
      if (!state) return "";
      const key = keyOfState(state);
      if (keys.has(key)) return ".duplicate-id";
      keys.add(key);
      occurrenceStates.push(state);
      return null;
    },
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
