/**
 * Fixes the vocabulary in which a plan asks the app to act: lists of action kinds and argument
 * names, the types derived from them, and two small checks. The lists exist at run time as well,
 * while the types are computed from them, so a name added to a list widens its type by itself. All
 * kinds share one argument record, so the types do not tell which arguments belong to which kind.
 */
export const ACTION_KINDS = [
  "timer.configure",
  "timer.start",
  "timer.pause",
  "timer.resume",
  "timer.extend",
  "timer.end",
  "timer.intention",
  "planning.create",
  "planning.update",
  "planning.move",
  "planning.complete",
  "planning.delete",
  "habit.create",
  "habit.update",
  "habit.checkin",
  "habit.delete",
  "idea.save",
  "idea.move",
  "idea.plan",
  "idea.remove",
  "audio.select",
  "audio.volume",
  "audio.mute",
  "radio.play",
  "radio.stop",
  "atmosphere.select",
  "goal.set",
  "recall.set",
  "settings.set",
  "memory.set",
  "memory.delete",
  "navigate",
  "content.play",
  "exercise.start",
  "reminder.set",
  "prayer.configure",
  "cards.enable",
  "cards.reminder",
  "cards.prepare",
  "cards.review",
  "cards.study",
  "cards.subject",
  "cards.draft",
  "cards.refine",
  "cards.explain",
  "cards.grade",
  "cards.revert",
  "answer.write",
  "quiz.ask",
] as const;

export type ActionKind = (typeof ACTION_KINDS)[number];

export function isActionKind(value: unknown): value is ActionKind {
  // The cast only satisfies the parameter type of includes. The comparison is strict, so a number,
  // null or an unknown string gives false.
  return ACTION_KINDS.includes(value as ActionKind);
}

export const TEXT_ARGUMENTS = [
  "notes",
  "categoryId",
  "endsOn",
  "id",
  "text",
  "date",
  "occurrenceDate",
  "criteria",
  "kind",
  "recurrence",
  "scope",
  "key",
  "value",
  "setback",
] as const;

export const NUMBER_ARGUMENTS = [
  "endsAfter",
  "time",
  "minutes",
  "breakMinutes",
  "longBreakMinutes",
  "rounds",
  "budgetMinutes",
  "setbackDays",
  "target",
  "volume",
] as const;

/**
 * Null in an argument counts as left out, so it cannot ask for a field to be emptied; the field is
 * named in clear instead.
 */
export const CLEARABLE_FIELDS = [
  "date",
  "time",
  "notes",
  "categoryId",
  "recurrenceEnd",
  "focusPlan",
] as const;

export type ClearableField = (typeof CLEARABLE_FIELDS)[number];

type Optional<Name extends string, Value> = { [name in Name]?: Value | null };

/** The service writes null for an argument that it leaves out: null and missing mean the same. */
export type ActionArgs = Optional<(typeof TEXT_ARGUMENTS)[number], string> &
  Optional<(typeof NUMBER_ARGUMENTS)[number], number> & {
    enabled?: boolean | null;
    clear?: readonly ClearableField[] | null;
    /** Sunday is 0. */
    days?: readonly number[] | null;
  };

export type ArgumentName = keyof ActionArgs;

/** One thing that the companion asks the app to do. */
export interface WylaAction {
  kind: ActionKind;
  args: ActionArgs;
}

/** Present, and more than white space if it is a text. */
export function isGiven(value: unknown): boolean {
  // Zero, false and an empty list count as given; null, undefined and blank text such as "  " do
  // not.
  return typeof value === "string" ? value.trim() !== "" : value != null;
}
