import { addDays, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import type {
  PlanningFocusPlan,
  PlanningOccurrence,
  PlanningRecurrenceKind,
} from "@/intentions/records/planningOccurrence";
import { endsBeforeItStarts } from "@/planning/model/occurrenceEdits";
import { LAST_MINUTE_OF_DAY, type PlanningIntentionInput } from "@/planning/model/plannedIntention";
import { fromPlanningDayKey } from "@/planning/model/planningDays";
import { createPlanningRecurrence, shiftWeekdays } from "@/planning/model/planningRecurrence";
import { scopesForSave } from "./editScopes";

const DEFAULT_SERIES_DAYS = 30;
const DEFAULT_COUNT = 10;
const DEFAULT_REMINDER_MINUTES = 9 * 60;

export const END_MODES = ["never", "date", "count"] as const;
export type EndMode = (typeof END_MODES)[number];
export type FormFault = "title" | "weekdays" | "end-date";

/** What the editor holds. Values that are switched off stay, so that switching back finds them. */
export interface IntentionForm {
  title: string;
  notes: string;
  date: LocalDayKey | null;
  /** The last day that was chosen, also while there is none. */
  lastDate: LocalDayKey | null;
  kind: PlanningRecurrenceKind;
  weekdays: readonly number[];
  endMode: EndMode;
  endDate: LocalDayKey;
  count: number;
  hasReminder: boolean;
  reminderMinutes: number;
  categoryId: string | null;
  focusPlan: PlanningFocusPlan | null;
}

/** `day` is where a new intention starts. */
export function openForm(occurrence: PlanningOccurrence | null, day: LocalDayKey): IntentionForm {
  const date = occurrence ? occurrence.occurrenceDate : day;
  const { kind, weekdays, endsOn, endsAfterOccurrences } =
    occurrence?.recurrence ?? createPlanningRecurrence();
  const reminderMinutes = occurrence?.reminderMinutes ?? null;
  return {
    title: occurrence?.title ?? "",
    notes: occurrence?.notes ?? "",
    date,
    lastDate: date,
    kind,
    weekdays: kind === "weekly" ? weekdays : [weekdayOf(date ?? day)],
    endMode: endsOn ? "date" : endsAfterOccurrences ? "count" : "never",
    endDate: endsOn ?? addDays(date ?? day, DEFAULT_SERIES_DAYS),
    count: endsAfterOccurrences ?? DEFAULT_COUNT,
    hasReminder: reminderMinutes !== null,
    reminderMinutes: reminderMinutes ?? DEFAULT_REMINDER_MINUTES,
    categoryId: occurrence?.categoryId ?? null,
    focusPlan: occurrence?.focusPlan ?? null,
  };
}

/** The days of a weekly series move along with its date. */
export function changeDate(form: IntentionForm, date: LocalDayKey | null): IntentionForm {
  if (date === form.date) return form;
  if (!date) return { ...form, date };
  const moved = { ...form, date, lastDate: date };
  if (!form.lastDate) {
    return { ...moved, weekdays: [weekdayOf(date)], endDate: addDays(date, DEFAULT_SERIES_DAYS) };
  }
  return form.kind === "weekly"
    ? { ...moved, weekdays: shiftWeekdays(form.weekdays, form.lastDate, date) }
    : moved;
}

/** A repeat that becomes weekly starts on the weekday of its date, unless several were chosen before. */
export function changeKind(form: IntentionForm, kind: PlanningRecurrenceKind): IntentionForm {
  const isFresh = kind === "weekly" && form.kind !== "weekly" && form.weekdays.length < 2;
  return { ...form, kind, weekdays: isFresh && form.date ? [weekdayOf(form.date)] : form.weekdays };
}

export function changeEndMode(form: IntentionForm, endMode: EndMode): IntentionForm {
  const { date, endDate } = form;
  const isStale = endMode !== form.endMode && date !== null && endDate < date;
  return { ...form, endMode, endDate: isStale ? addDays(date, DEFAULT_SERIES_DAYS) : endDate };
}

export function toDraft(form: IntentionForm, occurrence: PlanningOccurrence | null): PlanningIntentionInput {
  const { title, notes, categoryId, focusPlan, date, endMode } = form;
  const stored = occurrence?.recurrence;
  const endsOn = endMode === "date" ? form.endDate : null;
  // A series may have both ends, and the form shows one: the other stays while that one does.
  const hiddenCount = endsOn && endsOn === stored?.endsOn ? stored.endsAfterOccurrences : null;
  return {
    title,
    notes,
    categoryId,
    focusPlan,
    scheduledDate: date,
    recurrence: createPlanningRecurrence(
      date ? form.kind : "none",
      form.weekdays,
      endsOn,
      // The 31st stays the 31st when it is edited on the 30th.
      date === occurrence?.occurrenceDate ? stored?.monthDay : null,
      endMode === "count" ? form.count : hiddenCount,
    ),
    reminderMinutes: date && form.hasReminder ? form.reminderMinutes : null,
  };
}

export function findFault(
  draft: PlanningIntentionInput,
  occurrence: PlanningOccurrence | null,
): FormFault | null {
  const { kind, weekdays } = draft.recurrence;
  if (!draft.title.trim()) return "title";
  if (kind === "weekly" && weekdays.length === 0) return "weekdays";
  // One occurrence may be moved beyond the end of its series.
  const isMoved = occurrence?.isRecurring && draft.scheduledDate !== occurrence.occurrenceDate;
  const cannotEnd = isMoved ? scopesForSave(occurrence, draft).length === 0 : endsBeforeItStarts(draft);
  return cannotEnd ? "end-date" : null;
}

/** What happens once has no later day on which the reminder could still come. */
export function isReminderPast({ date, kind, reminderMinutes }: IntentionForm, now: Date): boolean {
  const today = toLocalDayKey(now.getTime());
  if (!date || kind !== "none" || date > today) return false;
  return date < today || reminderMinutes <= minutesOfDay(now);
}

/** Switched on too late for the time it holds, the reminder takes the next quarter of an hour. */
export function switchReminder(form: IntentionForm, now: Date): IntentionForm {
  const next = { ...form, hasReminder: !form.hasReminder };
  const quarter = (Math.floor(minutesOfDay(now) / 15) + 1) * 15;
  const canMove = quarter <= LAST_MINUTE_OF_DAY && form.date === toLocalDayKey(now.getTime());
  return next.hasReminder && canMove && isReminderPast(form, now)
    ? { ...next, reminderMinutes: quarter }
    : next;
}

const minutesOfDay = (now: Date): number => now.getHours() * 60 + now.getMinutes();

function weekdayOf(day: LocalDayKey): number {
  return fromPlanningDayKey(day).getDay();
}
