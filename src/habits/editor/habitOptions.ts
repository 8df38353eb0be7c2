/*
 * Tells how each option of a habit draft is titled, summed up, locked and matched to its error.
 * One map ties the options to draft fields, and both the option type and the option list are
 * derived from it, so a new option starts there and then needs an entry in the title and value
 * lookups.
 */
import { appStrings } from "@/core/texts/appStrings";
import { DEFAULT_HABIT_REMINDER_MINUTES } from "@/habits/records/habit";
import type { HabitDraft, HabitDraftErrors, HabitDraftField } from "@/habits/rules/habitDraft";
import { formatHabitTime } from "@/habits/rules/habitWording";

/** The field that each option page edits, in the order in which their errors are listed. */
export const OPTION_FIELDS = {
  target: "target",
  days: "weekdays",
  kind: "kind",
  setback: "setback",
  backfill: "backfillDays",
  reminder: "reminderMinutes",
} as const satisfies Record<string, HabitDraftField>;

export type HabitOption = keyof typeof OPTION_FIELDS;

/**
 * `Object.keys` gives these names in the order written above, so moving an entry in the map moves
 * it here too.
 */
export const HABIT_OPTIONS = Object.keys(OPTION_FIELDS) as HabitOption[];

const texts = appStrings.habits;

/** A saved habit has begun: its length and its earlier days are settled. */
export function isSettledOption(option: HabitOption, editing: boolean): boolean {
  return editing && (option === "target" || option === "backfill");
}

/**
 * The private time goes before the ordinary one, and the default comes last. `??` passes over only
 * null and undefined, so a reminder at 0 minutes is kept.
 */
export function draftReminderMinutes(draft: HabitDraft): number {
  return draft.privateReminderMinutes ?? draft.reminderMinutes ?? DEFAULT_HABIT_REMINDER_MINUTES;
}

export function habitOptionTitle(option: HabitOption, { kind }: HabitDraft): string {
  return {
    target: texts.journeyTarget,
    days: texts.settingsDays,
    reminder: texts.settingsReminder,
    kind: texts.kind,
    setback: texts.settingsSetback,
    backfill: kind === "abstain" ? texts.backfillAbstainQuestion : texts.backfillQuestion,
  }[option];
}

/**
 * All six entries are worked out before one is picked, so the draft must hold what each of them
 * reads, whichever option is asked for. A backfill of zero days reads as none.
 */
export function habitOptionValue(option: HabitOption, draft: HabitDraft): string {
  return {
    target: texts.targetOption(draft.target),
    days: texts.daysSummary(draft.weekdays.length),
    reminder: draft.reminderEnabled ? formatHabitTime(draftReminderMinutes(draft)) : texts.reminderShortOff,
    kind: texts.kinds[draft.kind],
    setback: texts.setbackCompact[draft.setback.kind],
    backfill: draft.backfillDays ? texts.backfillSince(draft.backfillDays) : texts.noBackfill,
  }[option];
}

/**
 * A field without a code gives undefined. The title has a text for each kind of fault and the goal
 * has a single one; for the other fields the code "daily" goes before the field's own text.
 */
export function habitFieldError(errors: HabitDraftErrors, field: HabitDraftField): string | undefined {
  const { fieldErrors } = texts;
  const code = errors[field];
  if (!code) return undefined;
  if (field === "title") return code === "required" ? fieldErrors.titleRequired : fieldErrors.titleTooLong;
  if (field === "goal") return fieldErrors.goalTooLong;
  return code === "daily" ? fieldErrors.daily : fieldErrors[field];
}
