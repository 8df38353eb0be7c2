/*
 * Turns what was entered for an intention into the record the plan keeps. Texts are tidied first,
 * and an empty title stops the creation. The scheduled day then decides the rest: without it
 * recurrence and reminder are dropped, with it gaps in the recurrence are filled from that day.
 * Focus plan values are brought into their limits on the way.
 */
import { asInteger, asString } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningFocusPlan, PlanningRecurrence } from "@/intentions/records/planningOccurrence";
import type { PlannedIntention } from "./planningData";
import { fromPlanningDayKey } from "./planningDays";
import { createPlanningFocusPlan } from "./planningFocusPlan";
import { createPlanningRecurrence } from "./planningRecurrence";

export const PLANNING_TITLE_MAX_LENGTH = 200;
export const PLANNING_NOTES_MAX_LENGTH = 1000;
/**
 * Minutes count from 0 at midnight, so 23:59 is 23 * 60 + 59 = 1439.
 */
export const LAST_MINUTE_OF_DAY = 1439;

export interface PlanningIntentionInput {
  title: string;
  notes: string;
  scheduledDate: LocalDayKey | null;
  /** Like the reminder, it counts only with a day. */
  recurrence: PlanningRecurrence;
  reminderMinutes: number | null;
  categoryId?: string | null;
  focusPlan?: PlanningFocusPlan | null;
}

/**
 * Runs of whitespace, line breaks and no-break spaces included, become one space before the cut,
 * so they don't use up the length.
 */
export function normalizePlanningTitle(title: string): string {
  return cutText(title.trim().replace(/\s+/g, " "), PLANNING_TITLE_MAX_LENGTH);
}

/**
 * Unlike in a title, line breaks and spaces inside the text stay; only the ends are trimmed.
 */
export function normalizePlanningNotes(notes: string): string {
  return cutText(notes.trim(), PLANNING_NOTES_MAX_LENGTH);
}

/** An intention that is only a title, once, on a day or on none. */
export function plainIntentionInput(
  title: string,
  scheduledDate: LocalDayKey | null,
): PlanningIntentionInput {
  return { title, notes: "", scheduledDate, recurrence: createPlanningRecurrence(), reminderMinutes: null };
}

/**
 * Throws when the title is empty after tidying, so a title of mere spaces counts as missing. The
 * id is taken as given: the caller has to make it unique.
 */
export function createPlannedIntention(
  input: PlanningIntentionInput,
  id: string,
  now: number,
): PlannedIntention {
  const title = normalizePlanningTitle(input.title);
  if (!title) throw new Error("Planning intention title is required");
  const { scheduledDate, focusPlan: plan } = input;
  return {
    id,
    title,
    notes: normalizePlanningNotes(input.notes),
    categoryId: asString(input.categoryId)?.trim() || null,
    scheduledDate,
    recurrence: recurrenceFrom(scheduledDate, input.recurrence),
    reminderMinutes: scheduledDate ? asInteger(input.reminderMinutes, 0, LAST_MINUTE_OF_DAY) : null,
    focusPlan: plan
      ? createPlanningFocusPlan(plan.focusMinutes, plan.rounds, plan.shortBreakMinutes, plan.longBreakMinutes)
      : null,
    createdAt: now,
    updatedAt: now,
    archivedAt: null,
  };
}

/** What the recurrence leaves open, or names wrongly, is taken from its first day: it must load again. */
function recurrenceFrom(firstDay: LocalDayKey | null, given: PlanningRecurrence): PlanningRecurrence {
  if (!firstDay) return createPlanningRecurrence();
  const date = fromPlanningDayKey(firstDay);
  const { kind, endsOn, endsAfterOccurrences } = given;
  // A first pass only to clean the weekdays and the month day; the end is left null because it
  // isn't read from this result. Weekdays [7] come back empty, so a series from a Tuesday gets [2]
  // below.
  const { weekdays, monthDay } = createPlanningRecurrence(kind, given.weekdays, null, given.monthDay);
  // The fallbacks can be passed for every kind, since this second pass drops those that the kind
  // doesn't use. Day keys compare as text, and an end before the first day becomes that day.
  return createPlanningRecurrence(
    kind,
    weekdays.length > 0 ? weekdays : [date.getDay()],
    endsOn && endsOn < firstDay ? firstDay : endsOn,
    monthDay ?? date.getDate(),
    endsAfterOccurrences,
  );
}
