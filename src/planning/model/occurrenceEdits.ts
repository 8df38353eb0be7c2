/*
 * Applies what a user does to one occurrence, returning new planning data. The occurrence is
 * passed as it was last seen and may be older than the data, so the intention is looked up first.
 * A one-time intention is rewritten in place and takes its state along; a day of a series either
 * leaves it as a one-time copy, or ends it there and lets a successor continue. Intentions and
 * occurrence states have to change together, since a state belongs to an intention id and a day.
 */
import { addDays, type LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { carryState, findState, putState, stateDateOf, stateWithStatus } from "./occurrenceStates";
import { createPlannedIntention, type PlanningIntentionInput } from "./plannedIntention";
import {
  appendIntention,
  findIntention,
  type PlannedIntention,
  type PlanningData,
  type PlanningOccurrenceState,
  replaceIntention,
  UNSCHEDULED_OCCURRENCE_KEY,
} from "./planningData";
import { createPlanningRecurrence } from "./planningRecurrence";
import { getDayOfOrdinal, getPlanningOccurrenceOrdinal } from "./seriesDays";

/** This occurrence, this and the later ones, or the series. For a one-time intention they are the same. */
export type PlanningEditScope = "single" | "future" | "all";

/** What was deleted while its editor was open comes back: whoever saves an edit finds it on its day. */
export function updatePlanningOccurrence(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  input: PlanningIntentionInput,
  scope: PlanningEditScope,
  newId: string,
  now: number,
): PlanningData {
  const { occurrenceDate: day, isRecurring } = occurrence;
  const isSplitOff = isRecurring && scope === "single";
  const intention = findIntention(data, occurrence.intentionId);
  // With its intention gone there is no series to split or end, so the draft is stored as a new
  // intention; for a single day it must not bring the recurrence along.
  if (!intention) {
    const recurrence = isSplitOff ? createPlanningRecurrence() : input.recurrence;
    return appendIntention(data, createPlannedIntention({ ...input, recurrence }, newId, now));
  }
  const isMoved = input.scheduledDate !== day;
  // "single" and "future" accept another day but not the lack of one. "all" accepts neither, as it
  // does not say where the other days should go.
  if (isRecurring && isMoved && (scope === "all" || !input.scheduledDate)) {
    throw new Error("Reschedule a dated occurrence or its future schedule explicitly");
  }
  if (scope === "future" && endsBeforeItStarts(input)) {
    throw new Error("Future schedule ends before its new start date");
  }

  if (!isRecurring || scope === "all") {
    // What now happens once stays on the day that the user sees.
    const isSeries = isRecurring && input.recurrence.kind !== "none";
    // A series keeps its own start: taking the day of the edited occurrence, say the 2nd, would
    // drop the 1st.
    const scheduledDate = isSeries ? intention.scheduledDate : input.scheduledDate;
    // Built anew from the draft under the old id, so the states still belong to it and an earlier
    // archive mark is not taken over.
    const rebuilt = createPlannedIntention({ ...input, scheduledDate }, intention.id, intention.createdAt);
    const next = replaceIntention(withOccurrence(data, occurrence, now), { ...rebuilt, updatedAt: now });
    // Only a one-time intention gets here with another day, as a moved series was refused above;
    // its state would otherwise stay behind on the old day.
    return isMoved ? carryState(next, occurrence, input.scheduledDate, now) : next;
  }
  if (!day) return data;
  if (isSplitOff) return splitOff(data, occurrence, input, newId, now);
  // The dismissed mark has to go before the states are handed over, or the successor would inherit
  // it and hide the edited day.
  return continueAs(
    withOccurrence(data, occurrence, now),
    intention,
    day,
    createPlannedIntention(input, newId, now),
    now,
  );
}

/**
 * Replaces a dismissed state by the status that the user still saw; any other state is left as it
 * is.
 */
function withOccurrence(data: PlanningData, occurrence: PlanningOccurrence, now: number): PlanningData {
  if (findState(data, occurrence)?.status !== "dismissed") return data;
  return putState(data, stateWithStatus(data, occurrence, occurrence.status, now));
}

/**
 * Day keys compare as strings in calendar order. An end on the start day itself is allowed and
 * gives one day.
 */
export function endsBeforeItStarts({ scheduledDate, recurrence: { kind, endsOn } }: PlanningIntentionInput) {
  return scheduledDate !== null && kind !== "none" && endsOn !== null && endsOn < scheduledDate;
}

export function deletePlanningOccurrence(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  scope: PlanningEditScope,
  now: number,
): PlanningData {
  const intention = findIntention(data, occurrence.intentionId);
  if (!intention || intention.archivedAt !== null) return data;
  if (!occurrence.isRecurring || scope === "all") {
    // The intention is archived, not removed, so its states stay and a later edit still finds it.
    return replaceIntention(data, { ...intention, archivedAt: now, updatedAt: now });
  }
  // The recurrence is untouched, so the day keeps its place in the count and the series gets no
  // extra day at its end.
  if (scope === "single") return putState(data, stateWithStatus(data, occurrence, "dismissed", now));
  const day = occurrence.occurrenceDate;
  return day ? replaceIntention(data, endBefore(intention, day, now)) : data;
}

export function movePlanningOccurrence(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  day: LocalDayKey,
  newId: string,
  now: number,
): PlanningData {
  const intention = findIntention(data, occurrence.intentionId);
  if (!intention || day === occurrence.occurrenceDate) return data;
  if (occurrence.isRecurring) {
    // The occurrence has the fields of a draft itself, so only the day is replaced; splitOff drops
    // the recurrence.
    return splitOff(data, occurrence, { ...occurrence, scheduledDate: day }, newId, now);
  }
  const next = replaceIntention(data, { ...intention, scheduledDate: day, updatedAt: now });
  return carryState(next, occurrence, day, now);
}

/** The direction follows the occurrence as the user saw it. */
export function togglePlanningOccurrence(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  now: number,
): PlanningData {
  // A state without its intention would make the next backup unreadable.
  if (!findIntention(data, occurrence.intentionId)) return data;
  const status = occurrence.status === "completed" ? "open" : "completed";
  return putState(data, stateWithStatus(data, occurrence, status, now));
}

/** One occurrence leaves its series as a one-time intention, with its tick and its link. */
function splitOff(
  data: PlanningData,
  occurrence: PlanningOccurrence,
  input: PlanningIntentionInput,
  newId: string,
  now: number,
): PlanningData {
  // Called without arguments, createPlanningRecurrence gives the recurrence of a one-time
  // intention.
  const copy = createPlannedIntention({ ...input, recurrence: createPlanningRecurrence() }, newId, now);
  // Read for the old day first, as this picks up the stored link that the copy's state then takes
  // over below.
  const dismissed = stateWithStatus(data, occurrence, "dismissed", now);
  return putState(putState(appendIntention(data, copy), dismissed), {
    ...dismissed,
    intentionId: newId,
    occurrenceDate: stateDateOf(copy.scheduledDate),
    status: occurrence.status,
    completedAt: occurrence.status === "completed" ? (occurrence.completedAt ?? now) : null,
  });
}

/** Ends the series before the day, and hands the states from that day on to its successor. */
function continueAs(
  data: PlanningData,
  series: PlannedIntention,
  day: LocalDayKey,
  successor: PlannedIntention,
  now: number,
): PlanningData {
  // The place of the edited day in the old series, from which the later days are counted.
  const firstOrdinal = getPlanningOccurrenceOrdinal(series, day);

  function handOver(state: PlanningOccurrenceState): PlanningOccurrenceState {
    const { intentionId, occurrenceDate: date } = state;
    // States of other intentions and of earlier days stay. The key for no date is sorted out
    // first, as it cannot be compared as a day.
    if (intentionId !== series.id || date === UNSCHEDULED_OCCURRENCE_KEY || date < day) return state;
    // With an unchanged start day the states keep their dates, even if the successor recurs in
    // another way.
    if (successor.scheduledDate === day) return { ...state, intentionId: successor.id };
    // On other days the states follow by their place in the series.
    const ordinal = getPlanningOccurrenceOrdinal(series, date);
    // With the 2nd moved to the 3rd, the state of the 3rd has place 3 and the edited day place 2:
    // 3 - 2 + 1 = 2, the successor's second day. A state without a place in either series stays
    // with the old one.
    const occurrenceDate = ordinal && firstOrdinal && getDayOfOrdinal(successor, ordinal - firstOrdinal + 1);
    return occurrenceDate ? { ...state, intentionId: successor.id, occurrenceDate, updatedAt: now } : state;
  }

  const next = appendIntention(replaceIntention(data, endBefore(series, day, now)), successor);
  return { ...next, occurrenceStates: data.occurrenceStates.map(handOver) };
}

/**
 * Ending a series on or before its first day would leave no day, so it is archived instead.
 * Otherwise ending before the 3rd sets the end to the 2nd.
 */
function endBefore(series: PlannedIntention, day: LocalDayKey, now: number): PlannedIntention {
  if (!series.scheduledDate || day <= series.scheduledDate) {
    return { ...series, archivedAt: now, updatedAt: now };
  }
  const { endsOn } = series.recurrence;
  // One that was ended earlier gets no day back.
  const lastDay = endsOn && endsOn < day ? endsOn : addDays(day, -1);
  return { ...series, recurrence: { ...series.recurrence, endsOn: lastDay }, updatedAt: now };
}
