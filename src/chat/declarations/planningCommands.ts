/*
 * Declares the commands that add, edit, move, complete and delete intentions in the plan. The
 * argument tables above the commands are building blocks: create and update spread the same
 * intention fields, while the commands on an existing intention take its id and the day of the
 * occurrence. Completing and deleting carry the policy confirm, the others direct.
 */
import { inGroup, type CommandNote } from "./commandDeclaration";
import { DATE, ITEM_ID, RECIPE } from "./sharedArguments";

/**
 * No field is marked required here, because planning.update must be able to leave any of them out.
 * planning.create spreads the table and then replaces text with a required copy; that replacement
 * has to follow the spread, or the optional version would win. The top of the time range, 1439, is
 * 23 * 60 + 59, the last minute of a day.
 */
const INTENTION = {
  text: {
    meaning:
      'Title <=200 chars: concrete action, object and amount in the user’s language (e.g. "Read 10 pages of chapter three"). No "I plan to"/"I will focus on" preface or explanation.',
  },
  notes: { meaning: "Notes (up to 1000 characters)." },
  categoryId: { meaning: "A known category id from a planning lookup; an empty string clears it." },
  date: { meaning: "YYYY-MM-DD; null=unscheduled." },
  time: { meaning: "Reminder local minute; null=none.", min: 0, max: 1439 },
  recurrence: {
    meaning: "Repetition; ask instead of adding it silently.",
    options: {
      none: "Once.",
      daily: "Every day.",
      weekly: "On the given days.",
      monthly: "Same day each month.",
    },
  },
  days: { meaning: "Weekdays for weekly recurrence, Sunday=0." },
  endsOn: { meaning: "Last day of the recurrence (not with endsAfter)." },
  endsAfter: { meaning: "Occurrence count; not with endsOn.", min: 1, max: 999 },
  ...RECIPE,
};

/**
 * Not marked required, since an unscheduled intention has no day to name.
 */
const occurrenceDate = { meaning: "Recurring occurrence day from context/lookup; null when unscheduled." };
/**
 * Whether a scope is needed depends on the intention being a recurring one, which a fixed required
 * flag cannot express, so the condition stands in the wording.
 */
const scope = {
  meaning: "Required for recurring edits: ask unless user specified scope.",
  options: {
    occurrence: "Only this occurrence.",
    future: "This and later occurrences.",
    series: "The whole series.",
  },
};

/**
 * In planning.update null means "leave as it is", so removing a field needs the separate clear
 * argument. planning.move takes no scope, as it concerns a single occurrence.
 */
export const PLANNING_COMMANDS = inGroup("planning", {
  "planning.create": {
    policy: "direct",
    summary:
      "Add a scheduled/unscheduled intention, optional recurrence/focus recipe. If not asked to add it, may offer this action alone with intent suggestion: one concrete new item per reply, never existing or declined again; user adds with one tap.",
    args: { ...INTENTION, text: { ...INTENTION.text, required: true } },
  },
  "planning.update": {
    policy: "direct",
    summary:
      "Edit an intention. Null preserves a field; use clear to remove one explicitly. Preserve unspecified fields.",
    args: {
      ...INTENTION,
      id: ITEM_ID,
      occurrenceDate,
      scope,
      clear: {
        meaning: "Fields to remove on an explicit request; removing date also requires recurrence=none.",
        options: {
          date: "Make it unscheduled.",
          time: "Remove the reminder.",
          notes: "Remove notes.",
          categoryId: "Remove the category.",
          recurrenceEnd: "Remove the recurrence end.",
          focusPlan: "Remove the focus recipe.",
        },
      },
    },
  },
  "planning.move": {
    policy: "direct",
    summary: "Move one occurrence to another day.",
    args: { id: ITEM_ID, occurrenceDate, date: { ...DATE, required: true } },
  },
  "planning.complete": {
    policy: "confirm",
    summary: "Record an intention as done, only from the user's explicit report.",
    args: { id: ITEM_ID, occurrenceDate, scope },
  },
  "planning.delete": {
    policy: "confirm",
    summary: "Delete an intention or occurrences of it.",
    args: { id: ITEM_ID, occurrenceDate, scope },
  },
});

/**
 * Steps run one after another and are not undone together, so a plan cannot create an intention
 * and then move it by id in a later step.
 */
export const PLANNING_NOTES: CommandNote = {
  group: "planning",
  text: "Non-atomic sequential steps; never reference IDs created by earlier steps. State actual dates; receipt confirms scheduling.",
};
