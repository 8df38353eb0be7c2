/*
 * Turns stored intentions and their states into the occurrences that a user sees. A listing first
 * narrows the intentions and states to its range, then goes day by day, asks the recurrence rules
 * which series fall there, and joins each hit with its state. Dismissed occurrences drop out at
 * that join, so the summaries and the sorting meet only open and completed ones from these
 * listings. Nothing here changes the data.
 */
import { groupBy } from "@/core/groupBy";
import { addDays, type LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import {
  findState,
  getPlanningOccurrenceStateKey,
  keyOfState,
  type OccurrenceAddress,
} from "./occurrenceStates";
import {
  findIntention,
  type PlannedIntention,
  type PlanningData,
  type PlanningOccurrenceState,
  UNSCHEDULED_OCCURRENCE_KEY,
} from "./planningData";
import { type DayCache, planningIntentionOccursOn } from "./seriesDays";

/**
 * Bounds the work of a listing, as the recurrence is checked for each candidate series on each
 * day.
 */
const MOST_LISTED_DAYS = 370;

export interface PlanningDaySummary {
  completed: number;
  remaining: number;
  /**
   * The sum of the other two counts.
   */
  total: number;
}

/** Null for a dismissed one. */
export function createOccurrence(
  intention: PlannedIntention,
  day: LocalDayKey | null,
  state: PlanningOccurrenceState | undefined,
): PlanningOccurrence | null {
  if (state?.status === "dismissed") return null;
  // Most fields come from the intention as it is now. Without a stored state the occurrence counts
  // as open, so a state is needed only once something has happened to it.
  return {
    intentionId: intention.id,
    occurrenceDate: day,
    title: intention.title,
    notes: intention.notes,
    categoryId: intention.categoryId,
    recurrence: intention.recurrence,
    isRecurring: intention.recurrence.kind !== "none",
    reminderMinutes: intention.reminderMinutes,
    focusPlan: intention.focusPlan,
    status: state?.status ?? "open",
    completedAt: state?.completedAt ?? null,
    linkedPathId: state?.linkedPathId ?? null,
    sourceSessionId: state?.sourceSessionId ?? null,
  };
}

/** Day after day, both ends included; within a day in the user's order, the completed ones last. */
export function listPlanningOccurrences(
  data: PlanningData,
  firstDay: LocalDayKey,
  lastDay: LocalDayKey,
): PlanningOccurrence[] {
  const days = listDays(firstDay, lastDay);
  // The last day really listed, which the cap can put before lastDay; undefined when the range is
  // reversed.
  const end = days.at(-1);
  if (!end) return [];
  // A coarse filter by start and end, so that the daily check runs on few intentions. A series
  // without an end date falls back to the end of the range and passes, though a count may have
  // ended it long before.
  const candidates = data.intentions.filter(
    ({ archivedAt, scheduledDate: start, recurrence }) =>
      archivedAt === null &&
      start !== null &&
      start <= end &&
      (recurrence.kind === "none" ? start : (recurrence.endsOn ?? end)) >= firstDay,
  );
  const states = indexStates(data, firstDay, end);
  // Shared by all days of this call, and dropped with it.
  const cache: DayCache = new Map();
  return days.flatMap((day) => {
    const falling = candidates.filter((intention) =>
      intention.recurrence.kind === "none"
        ? intention.scheduledDate === day
        : planningIntentionOccursOn(intention, day, cache),
    );
    return toOccurrences(falling, day, states);
  });
}

export function listUnscheduledPlanningOccurrences(data: PlanningData): PlanningOccurrence[] {
  const undated = data.intentions.filter(
    ({ archivedAt, scheduledDate }) => archivedAt === null && !scheduledDate,
  );
  // With the same key as both bounds, only the states without a date are indexed.
  return toOccurrences(
    undated,
    null,
    indexStates(data, UNSCHEDULED_OCCURRENCE_KEY, UNSCHEDULED_OCCURRENCE_KEY),
  );
}

/**
 * What the days before today left open. Each missed day of a series would come as one more card of the
 * same intention, so only its latest day is brought up, and none if it has today again.
 */
export function listPastOpenOccurrences(
  data: PlanningData,
  today: LocalDayKey,
  dayCount: number,
): PlanningOccurrence[] {
  // The recurrence rule alone decides here. A series whose occurrence today was dismissed or moved
  // is still left out, as states are not consulted.
  const intentions = data.intentions.filter(
    (intention) => intention.recurrence.kind === "none" || !planningIntentionOccursOn(intention, today),
  );
  // For the 10th and a count of 2 the window is the 8th to the 9th; today itself is not part of
  // it.
  const first = addDays(today, -dayCount);
  const cache: DayCache = new Map();
  // Walks back from yesterday to the occurrence and fails on a later day of the series, whatever
  // the state of that day. A daily series that ended on the 9th fails for the 8th, as the 9th
  // comes after it; for the 9th the loop has nothing to check.
  function isLatest({ intentionId, occurrenceDate }: PlanningOccurrence): boolean {
    const series = findIntention(data, intentionId);
    for (let day = addDays(today, -1); series && day > occurrenceDate!; day = addDays(day, -1)) {
      if (planningIntentionOccursOn(series, day, cache)) return false;
    }
    return true;
  }
  // The open check comes first, so the walk back is spared for completed ones.
  return listPlanningOccurrences({ ...data, intentions }, first, addDays(today, -1)).filter(
    (occurrence) => isOpen(occurrence) && (!occurrence.isRecurring || isLatest(occurrence)),
  );
}

/** The occurrence as it is now; null when it has been moved or deleted. */
export function findPlanningOccurrence(
  data: PlanningData,
  address: OccurrenceAddress,
): PlanningOccurrence | null {
  const intention = findIntention(data, address.intentionId);
  if (!intention || intention.archivedAt !== null) return null;
  const day = address.occurrenceDate;
  // An address without a day fits only an intention that has no date; one that has been given a
  // date since is no longer found under it.
  const isThere = day ? planningIntentionOccursOn(intention, day) : !intention.scheduledDate;
  // A dismissed occurrence gives null here as well, through createOccurrence.
  return isThere ? createOccurrence(intention, day, findState(data, address)) : null;
}

export function putCompletedPlanningOccurrencesLast(
  occurrences: readonly PlanningOccurrence[],
): PlanningOccurrence[] {
  // Two passes keep the given order within both groups.
  return [...occurrences.filter(isOpen), ...occurrences.filter((occurrence) => !isOpen(occurrence))];
}

export function getPlanningDaySummary(occurrences: readonly PlanningOccurrence[]): PlanningDaySummary {
  const remaining = occurrences.filter(isOpen).length;
  return { completed: occurrences.length - remaining, remaining, total: occurrences.length };
}

/** Days without an occurrence have no entry. */
export function summarizePlanningDays(occurrences: readonly PlanningOccurrence[]) {
  const summaries = new Map<LocalDayKey | null, PlanningDaySummary>();
  // Occurrences without a date, if passed in, are summed up under null.
  for (const [day, ofDay] of groupBy(occurrences, (occurrence) => occurrence.occurrenceDate)) {
    summaries.set(day, getPlanningDaySummary(ofDay));
  }
  return summaries;
}

export function isOpen(occurrence: PlanningOccurrence): boolean {
  return occurrence.status !== "completed";
}

function listDays(firstDay: LocalDayKey, lastDay: LocalDayKey): LocalDayKey[] {
  const days: LocalDayKey[] = [];
  // Reversed bounds give an empty list, equal ones a single day.
  for (let day = firstDay; day <= lastDay && days.length < MOST_LISTED_DAYS; day = addDays(day, 1)) {
    days.push(day);
    // The day after the calendar's last is no key, and would compare as an early one.
    if (day === lastDay) break;
  }
  return days;
}

function indexStates(data: PlanningData, from: string, to: string) {
  const states = new Map<string, PlanningOccurrenceState>();
  for (const state of data.occurrenceStates) {
    // The bounds and dates compare as strings. If an occurrence has several states the last one
    // wins, the same one that findState picks.
    if (state.occurrenceDate >= from && state.occurrenceDate <= to) states.set(keyOfState(state), state);
  }
  return states;
}

function toOccurrences(
  intentions: readonly PlannedIntention[],
  day: LocalDayKey | null,
  states: ReadonlyMap<string, PlanningOccurrenceState>,
): PlanningOccurrence[] {
  const occurrences = intentions.map((intention) => {
    // An occurrence without a day is stored under a key of its own, so null has to be translated
    // before the lookup.
    const key = getPlanningOccurrenceStateKey(intention.id, day ?? UNSCHEDULED_OCCURRENCE_KEY);
    return createOccurrence(intention, day, states.get(key));
  });
  // The nulls of dismissed occurrences go before sorting, which reads each status.
  return putCompletedPlanningOccurrencesLast(occurrences.filter((occurrence) => occurrence !== null));
}
