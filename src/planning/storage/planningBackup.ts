import { asArray, asFields } from "@/core/parse";
import { keyOfState } from "@/planning/model/occurrenceStates";
import {
  PLANNING_DATA_VERSION,
  type PlannedIntention,
  type PlanningData,
} from "@/planning/model/planningData";
import { recoverStoredPlanningData } from "./recoverStoredPlanningData";

const MOST_RECORDS = 50_000;

/** From a category's id to that of the category which stands for it on this device. */
export type CategoryIdMap = ReadonlyMap<string, string>;

export interface PlanningRestoreResult {
  importedIntentions: number;
}

/** Strict: one invalid record refuses the whole part, after every problem has been reported. */
export function parsePlanningBackupData(
  value: unknown,
  report?: (reason: string) => void,
): PlanningData | null {
  const fields = asFields(value);
  const lists = [asArray(fields?.intentions), asArray(fields?.occurrenceStates)];
  if (lists.some((list) => !list || list.length > MOST_RECORDS)) {
    report?.("shape-or-count");
    return null;
  }
  const recovery = recoverStoredPlanningData(value, report);
  const isWhole = recovery?.discardedIntentions === 0 && recovery.discardedOccurrenceStates === 0;
  return isWhole ? recovery.data : null;
}

/** Adds what the device lacks; what it has stays as it is. */
export function mergePlanningData(
  current: PlanningData,
  incoming: PlanningData,
  categoryIdMap?: CategoryIdMap,
): { data: PlanningData; result: PlanningRestoreResult } {
  const ids = new Set(current.intentions.map(({ id }) => id));
  const keys = new Set(current.occurrenceStates.map(keyOfState));
  const imported = incoming.intentions.filter(({ id }) => !ids.has(id));
  const importedStates = incoming.occurrenceStates.filter((state) => !keys.has(keyOfState(state)));

  function withLocalCategory(intention: PlannedIntention): PlannedIntention {
    if (!categoryIdMap || intention.categoryId === null) return intention;
    const categoryId = categoryIdMap.get(intention.categoryId) ?? null;
    return categoryId === intention.categoryId ? intention : { ...intention, categoryId };
  }

  return {
    data: {
      version: PLANNING_DATA_VERSION,
      intentions: current.intentions.concat(imported).map(withLocalCategory),
      occurrenceStates: current.occurrenceStates.concat(importedStates),
    },
    // The deleted ones travel along, but nobody would find them.
    result: { importedIntentions: imported.filter(({ archivedAt }) => archivedAt === null).length },
  };
}
