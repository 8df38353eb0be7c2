/*
 * Works out which rows to delete and which to write to get from one plan to the next. Intentions
 * are compared place by place, since their order is stored; states are matched by key, since
 * theirs is not. Records must be replaced rather than changed in place, or a change would go
 * unnoticed.
 */
import { keyOfState } from "@/planning/model/occurrenceStates";
import type { PlannedIntention, PlanningData, PlanningOccurrenceState } from "@/planning/model/planningData";
import { toIntentionRow, toStateRow } from "./planningRows";

export interface PlanningPersistenceChanges {
  intentionIdsToDelete: string[];
  /** Also those that only changed their place. */
  intentionsToUpsert: PlannedIntention[];
  occurrenceStatesToDelete: PlanningOccurrenceState[];
  occurrenceStatesToUpsert: PlanningOccurrenceState[];
}

/** An unchanged record is the same object, so only the few others are compared field by field. */
export function getPlanningPersistenceChanges(
  previous: PlanningData,
  next: PlanningData,
): PlanningPersistenceChanges {
  return {
    ...diffIntentions(previous.intentions, next.intentions),
    ...diffStates(previous.occurrenceStates, next.occurrenceStates),
  };
}

function diffIntentions(previous: readonly PlannedIntention[], next: readonly PlannedIntention[]) {
  if (previous === next) return { intentionIdsToDelete: [], intentionsToUpsert: [] };
  const intentionsToUpsert = next.filter((intention, index) => {
    const old = previous[index];
    return old !== intention && !(old && isSameRow(toIntentionRow(old), toIntentionRow(intention)));
  });
  const written = new Set(intentionsToUpsert.map(({ id }) => id));
  // An id that moved is in `written`, as its new place held another one before. From [a, b, c] to
  // [a, c], c is written at place 1 and only b is deleted.
  const gone = previous.filter(({ id }, index) => next[index]?.id !== id && !written.has(id));
  return { intentionIdsToDelete: gone.map(({ id }) => id), intentionsToUpsert };
}

function diffStates(previous: readonly PlanningOccurrenceState[], next: readonly PlanningOccurrenceState[]) {
  // A change takes a few states out and appends a few: one walk finds all that stayed in their order.
  const before = new Map<string, PlanningOccurrenceState>();
  let stayed = 0;
  for (const state of previous) {
    if (state === next[stayed]) stayed += 1;
    else before.set(keyOfState(state), state);
  }
  // What follows the walk is new, changed or moved. Each key found is taken out of `before`, so
  // whatever remains there has no successor and is deleted. From [a, b, c] to [a, c, b2], with b2
  // under b's key, only b2 is compared and nothing is deleted.
  const occurrenceStatesToUpsert = next.slice(stayed).filter((state) => {
    const key = keyOfState(state);
    const old = before.get(key);
    before.delete(key);
    return old !== state && !(old && isSameRow(toStateRow(old), toStateRow(state)));
  });
  return { occurrenceStatesToDelete: [...before.values()], occurrenceStatesToUpsert };
}

/**
 * Both rows come from the same mapper, so the columns of the first suffice. Lists and focus plans
 * are JSON text by then, which lets === compare their content.
 */
function isSameRow<Row extends object>(first: Row, second: Row): boolean {
  return (Object.keys(first) as (keyof Row)[]).every((column) => first[column] === second[column]);
}
