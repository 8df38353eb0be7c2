/*
 * Brings focus sessions into the plan: a session is linked to an open occurrence of the same text
 * on its day, or gets a new one-time intention. A single capture whose path is already linked only
 * considers a new title; the rest goes through one shared routine, which surveys the known paths
 * first and then handles the captures in order. Nothing is changed in place, and data without a
 * change comes back as the same object.
 */
import type { LocalDayKey } from "@/core/time/days";
import { isMinorIntentionRevision, toIntentionMatchKey } from "@/intentions/records/intentionMatch";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { isNamedFocus } from "./namedFocus";
import { isOpen, listPlanningOccurrences, listUnscheduledPlanningOccurrences } from "./occurrences";
import { keyOfState } from "./occurrenceStates";
import { findLiveLink } from "./pathLinks";
import { createPlannedIntention, normalizePlanningTitle, plainIntentionInput } from "./plannedIntention";
import {
  findIntention,
  firstFreeId,
  type PlannedIntention,
  type PlanningData,
  type PlanningOccurrenceState,
  replaceIntention,
} from "./planningData";

/** A focus session, offered to the plan. */
export interface FocusIntentionCapture {
  title: string;
  pathId: string;
  sourceSessionId: string;
  /** The day on which the session started. */
  scheduledDate: LocalDayKey;
  /** The session's text before it was reworded. */
  previousTitle?: string;
  /**
   * Compared with deletion times and with the intention's creation. Without it a session neither
   * brings back a deleted card nor counts as the one that made it.
   */
  focusedAt?: number;
  status?: "open" | "completed";
  /**
   * Used only with the status "completed", where the current time stands in if it is missing.
   */
  completedAt?: number;
  /**
   * Goes into a newly made intention only; a matched one keeps its own category.
   */
  categoryId?: string | null;
}

/** The open occurrence that a focus text stands for; one without a link comes first. */
export function findPlanningOccurrenceForFocus(
  data: PlanningData,
  text: string,
  day: LocalDayKey,
  { includeLinked = false, includeUnscheduled = false } = {},
): PlanningOccurrence | null {
  // A text that leaves no key matches nothing, rather than every title that leaves none either.
  const key = toIntentionMatchKey(text);
  if (!key) return null;
  function pick(occurrences: PlanningOccurrence[]) {
    const matching = occurrences.filter((occurrence) => matches(occurrence, key));
    // A linked occurrence is a fallback within one search. A linked one on the day still comes
    // before a free one without a day, as the day's search is finished first.
    return matching.find(isUnlinked) ?? (includeLinked ? matching[0] : undefined);
  }
  return (
    pick(listPlanningOccurrences(data, day, day)) ??
    (includeUnscheduled ? pick(listUnscheduledPlanningOccurrences(data)) : undefined) ??
    null
  );
}

/** Links the session to the day's occurrence of its text, or makes it a one-time intention of that day. */
export function captureFocusIntention(
  data: PlanningData,
  capture: FocusIntentionCapture,
  newId: string,
  now: number,
): PlanningData {
  // A live link decides the way: without one the session may be placed, with one only its wording
  // can matter.
  const link = findLiveLink(data, capture.pathId);
  if (!link) return captureAll(data, [capture], () => newId, now);
  return followRewording(data, findIntention(data, link.intentionId)!, capture, now);
}

/** Many sessions as one change; nothing is renamed. */
export function captureFocusIntentions(
  data: PlanningData,
  captures: readonly FocusIntentionCapture[],
  idPrefix: string,
  now: number,
): PlanningData {
  // Ids handed out are added to the set, so two new intentions of one batch cannot get the same
  // id.
  const ids = new Set(data.intentions.map(({ id }) => id));
  function idAt(position: number) {
    const id = firstFreeId(`${idPrefix}-${position}`, (candidate) => ids.has(candidate));
    ids.add(id);
    return id;
  }
  return captureAll(data, captures, idAt, now);
}

/**
 * Handles the captures in order, and each path and each occurrence is used at most once. Matched
 * occurrences get a new state; unmatched captures get an intention and a state.
 */
function captureAll(
  data: PlanningData,
  captures: readonly FocusIntentionCapture[],
  idAt: (position: number) => string,
  now: number,
): PlanningData {
  const { planned, releasedAt } = surveyPaths(data);
  // Filled once for each day that is asked for, then reduced as matches are taken. This keeps a
  // second session with the same text from taking the same occurrence, since data itself does not
  // change during the loop.
  const unlinkedByDay = new Map<LocalDayKey, PlanningOccurrence[]>();
  const takenStates: PlanningOccurrenceState[] = [];
  const made: PlannedIntention[] = [];
  const madeStates: PlanningOccurrenceState[] = [];

  function takeMatch(title: string, day: LocalDayKey): PlanningOccurrence | undefined {
    const unlinked = unlinkedByDay.get(day) ?? listPlanningOccurrences(data, day, day).filter(isUnlinked);
    unlinkedByDay.set(day, unlinked);
    const key = toIntentionMatchKey(title);
    // An empty key would match nothing useful, so it goes straight to a new intention.
    const index = key ? unlinked.findIndex((occurrence) => matches(occurrence, key)) : -1;
    return index < 0 ? undefined : unlinked.splice(index, 1)[0];
  }

  for (const [index, capture] of captures.entries()) {
    // With -Infinity a session without a time is never later than a deletion.
    const { pathId, scheduledDate, categoryId, focusedAt = -Infinity } = capture;
    const title = normalizePlanningTitle(capture.title);
    const released = releasedAt.get(pathId);
    // Skips empty titles, paths that have a card, and sessions not later than the deletion:
    // released at 9, a session at 9 is left out and one at 10 is accepted.
    if (!title || planned.has(pathId) || (released !== undefined && focusedAt <= released)) continue;
    // Marked at once, so a repeated path later in the same batch is skipped.
    planned.add(pathId);
    const match = takeMatch(title, scheduledDate);
    if (match) {
      takenStates.push(stateOfCapture(capture, match.intentionId, now));
    } else {
      // Positions count from 1, over all captures including skipped ones.
      const id = idAt(index + 1);
      made.push(
        createPlannedIntention({ ...plainIntentionInput(title, scheduledDate), categoryId }, id, now),
      );
      madeStates.push(stateOfCapture(capture, id, now));
    }
  }

  // Returning the same object lets callers recognise by identity that nothing happened.
  if (takenStates.length + made.length === 0) return data;
  const taken = new Set(takenStates.map(keyOfState));
  // A taken occurrence may already have a state; it is left out here because its replacement is
  // appended below, and there must not be two for one key.
  const kept = data.occurrenceStates.filter((state) => taken.size === 0 || !taken.has(keyOfState(state)));
  return {
    ...data,
    intentions: made.length > 0 ? data.intentions.concat(made) : data.intentions,
    occurrenceStates: kept.concat(takenStates, madeStates),
  };
}

/** Which paths have a card, and when the user last deleted one: an older session must not bring it back. */
function surveyPaths(data: PlanningData) {
  const archivedAt = new Map(data.intentions.map((intention) => [intention.id, intention.archivedAt]));
  const planned = new Set<string>();
  const releasedAt = new Map<string, number>();
  for (const { linkedPathId: pathId, status, updatedAt, intentionId } of data.occurrenceStates) {
    if (!pathId) continue;
    // A dismissed occurrence was released when its state was last updated; otherwise the archive
    // time of its intention decides. Null there means a live card, and undefined means that no
    // such intention exists, in which case the state is ignored.
    const at = status === "dismissed" ? updatedAt : archivedAt.get(intentionId);
    if (at === null) planned.add(pathId);
    else if (at !== undefined) releasedAt.set(pathId, Math.max(at, releasedAt.get(pathId) ?? at));
  }
  return { planned, releasedAt };
}

/** A title that the user planned gives way only to a correction; one made from this session, to any text. */
function followRewording(
  data: PlanningData,
  intention: PlannedIntention,
  capture: FocusIntentionCapture,
  now: number,
): PlanningData {
  const title = normalizePlanningTitle(capture.title);
  const previous = normalizePlanningTitle(capture.previousTitle ?? "");
  // If the intention no longer bears the session's former text, it was renamed in the meantime,
  // and that title stays.
  if (!title || title === previous || intention.title !== previous) return data;
  // An intention created at or after the start of focus counts as made by the session; an earlier
  // one was planned before it.
  const isFromSession = capture.focusedAt !== undefined && intention.createdAt >= capture.focusedAt;
  // A series keeps its title in any case, since renaming it would change its other days too.
  const follows =
    intention.recurrence.kind === "none" && (isFromSession || isMinorIntentionRevision(previous, title));
  return follows ? replaceIntention(data, { ...intention, title, updatedAt: now }) : data;
}

/**
 * The completion time is null unless the status is "completed", even if the capture carries one.
 */
function stateOfCapture(
  { scheduledDate, pathId, sourceSessionId, status = "open", completedAt }: FocusIntentionCapture,
  intentionId: string,
  now: number,
): PlanningOccurrenceState {
  return {
    intentionId,
    occurrenceDate: scheduledDate,
    status,
    completedAt: status === "completed" ? (completedAt ?? now) : null,
    linkedPathId: pathId,
    sourceSessionId,
    updatedAt: now,
  };
}

/**
 * Named focuses are left out, so a session that merely has the same text cannot take over their
 * occurrence.
 */
function matches(occurrence: PlanningOccurrence, key: string): boolean {
  return isOpen(occurrence) && !isNamedFocus(occurrence) && toIntentionMatchKey(occurrence.title) === key;
}

function isUnlinked(occurrence: PlanningOccurrence): boolean {
  return occurrence.linkedPathId === null;
}
