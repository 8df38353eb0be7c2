import { asInteger } from "@/core/parse";
import type { LocalDayKey } from "@/core/time/days";
import {
  HABIT_KINDS,
  type HabitEntry,
  type HabitJourney,
  type HabitKind,
  type HabitSetback,
  isMinuteOfDay,
  MAX_HABIT_BACKFILL_DAYS,
  MAX_HABIT_GOAL_LENGTH,
  MAX_HABIT_TITLE_LENGTH,
  plainSetback,
  validHabitSetback,
  validHabitTarget,
  validHabitWeekdays,
} from "@/habits/records/habit";
import { habitDay, habitWeekday, shiftHabitDay } from "@/habits/records/habitDays";

/** A habit as the editor and the companion's commands write it. */
export interface HabitDraft {
  title: string;
  goal: string;
  kind: HabitKind;
  target: number;
  weekdays: readonly number[];
  setback: HabitSetback;
  reminderEnabled: boolean;
  /** Days before today that count as done; for a new habit only. */
  backfillDays?: number;
  /** A new shared time, for all habits. */
  reminderMinutes?: number;
  /** The habit's own time: null removes it, absent keeps it. */
  privateReminderMinutes?: number | null;
}

/** Its keys stand in the order in which the editor attends to them. */
export interface HabitDraftErrors {
  title?: "required" | "tooLong";
  goal?: "tooLong";
  kind?: "invalid";
  target?: "invalid";
  weekdays?: "required" | "daily";
  setback?: "invalid";
  backfillDays?: "invalid";
  reminderMinutes?: "invalid";
}

export type HabitDraftField = keyof HabitDraftErrors;

const isBackfillWindow = (days: unknown) => asInteger(days, 0, MAX_HABIT_BACKFILL_DAYS) !== null;

export function habitDraftErrors(draft: HabitDraft): HabitDraftErrors {
  const { backfillDays = 0, reminderMinutes = 0, privateReminderMinutes } = draft;
  const errors: HabitDraftErrors = {};
  if (draft.title.trim() === "") errors.title = "required";
  else if (draft.title.length > MAX_HABIT_TITLE_LENGTH) errors.title = "tooLong";
  if (draft.goal.length > MAX_HABIT_GOAL_LENGTH) errors.goal = "tooLong";
  if (!HABIT_KINDS.includes(draft.kind)) errors.kind = "invalid";
  if (!validHabitTarget(draft.target)) errors.target = "invalid";
  if (!validHabitWeekdays(draft.weekdays)) errors.weekdays = "required";
  else if (draft.kind === "abstain" && draft.weekdays.length < 7) errors.weekdays = "daily";
  if (!validHabitSetback(draft.setback, draft.target)) errors.setback = "invalid";
  if (!isBackfillWindow(backfillDays)) errors.backfillDays = "invalid";
  if (!isMinuteOfDay(reminderMinutes) || !isMinuteOfDay(privateReminderMinutes ?? 0))
    errors.reminderMinutes = "invalid";
  return errors;
}

export function validHabitDraft(draft: HabitDraft): boolean {
  return Object.keys(habitDraftErrors(draft)).length === 0 && typeof draft.reminderEnabled === "boolean";
}

/** Oldest first; today is never among them. */
export function habitBackfillDays(
  { weekdays, backfillDays = 0 }: Pick<HabitDraft, "weekdays" | "backfillDays">,
  today = habitDay(),
): LocalDayKey[] {
  if (!isBackfillWindow(backfillDays)) throw new Error("Invalid backfill window");
  return Array.from({ length: backfillDays }, (_, index) =>
    shiftHabitDay(today, index - backfillDays),
  ).filter((day) => weekdays.includes(habitWeekday(day)));
}

export function sortedWeekdays({ weekdays }: HabitDraft): number[] {
  return [...weekdays].sort((a, b) => a - b);
}

/** The journey that a new habit begins with. */
export function firstHabitJourney(draft: HabitDraft, today: LocalDayKey, updatedAt: number): HabitJourney {
  const createdDay = shiftHabitDay(today, -(draft.backfillDays ?? 0));
  return {
    createdDay,
    target: draft.target,
    setback: plainSetback(draft.setback),
    kind: draft.kind,
    schedules: [{ from: createdDay, weekdays: sortedWeekdays(draft) }],
    entries: habitBackfillDays(draft, today).map((day): HabitEntry => ({
      day,
      status: "success",
      note: "",
      updatedAt,
      backfilled: true,
    })),
  };
}

/** The day on which a new habit reaches its target if no due day is missed. */
export function estimatedHabitFinish(
  draft: Pick<HabitDraft, "weekdays" | "backfillDays" | "target">,
  today = habitDay(),
): LocalDayKey | undefined {
  if (draft.weekdays.length === 0) return undefined;
  let remaining = draft.target - habitBackfillDays(draft, today).length;
  const weekday = habitWeekday(today);
  for (let ahead = 0; ahead < draft.target * 7; ahead += 1) {
    if (!draft.weekdays.includes((weekday + ahead) % 7)) continue;
    remaining -= 1;
    if (remaining <= 0) return shiftHabitDay(today, ahead);
  }
  return undefined;
}
