/*
 * Lets something outside the plan be focused on through an ordinary intention whose id is a fixed
 * prefix plus the caller's key. The same key therefore leads back to the same intention, which is
 * revived and retitled instead of added twice. The caller gets the new data together with the
 * occurrence to show, and has to keep both.
 */
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { createOccurrence } from "./occurrences";
import { findState } from "./occurrenceStates";
import { createPlannedIntention, normalizePlanningTitle, plainIntentionInput } from "./plannedIntention";
import { appendIntention, findIntention, type PlanningData, replaceIntention } from "./planningData";

const ID_PREFIX = "named-";

export function isNamedFocus(occurrence: PlanningOccurrence): boolean {
  return occurrence.intentionId.startsWith(ID_PREFIX);
}

/** The one intention that stands for something outside the plan, such as a habit: made or taken up again. */
export function ensureNamedFocus(
  data: PlanningData,
  key: string,
  title: string,
  now: number,
): { data: PlanningData; occurrence: PlanningOccurrence } {
  // The key becomes part of an id, so it is limited to 1 to 120 ASCII letters, digits or hyphens;
  // a blank title is refused too.
  if (!/^[A-Za-z0-9-]{1,120}$/.test(key) || !title.trim()) throw new Error("Invalid named focus");
  const id = ID_PREFIX + key;
  const known = findIntention(data, id);
  // A known intention keeps its schedule and other settings; only the title, the archive mark and
  // the time change.
  const intention = known
    ? { ...known, title: normalizePlanningTitle(title), archivedAt: null, updatedAt: now }
    : createPlannedIntention(plainIntentionInput(title, null), id, now);
  const day = intention.scheduledDate;
  const state = findState(data, { intentionId: id, occurrenceDate: day });
  // A dismissed state would make createOccurrence return null, so a copy of it is passed as open.
  const shown = state?.status === "dismissed" ? { ...state, status: "open" as const } : state;
  return {
    data: known ? replaceIntention(data, intention) : appendIntention(data, intention),
    occurrence: createOccurrence(intention, day, shown)!,
  };
}
