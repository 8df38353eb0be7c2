/*
 * Declares how habits are created, edited, checked in and deleted. Creating and editing share one
 * set of arguments, while deletion alone waits for the user's confirmation.
 */
import { inGroup } from "./commandDeclaration";
import { ITEM_ID } from "./sharedArguments";

/**
 * Nothing is required here, so that habit.update can send just the fields that change. The
 * defaults named in the texts are for creation; an update keeps whatever is omitted. Times count
 * minutes from midnight, so 450 is 07:30 and 1439 is 23:59, the last minute of a day.
 */
const HABIT = {
  text: { meaning: "The habit name." },
  kind: { meaning: "What the habit does: build (default), reduce, or abstain." },
  target: { meaning: 'Days: 30/60/90 (default30); counts like "10 pages" belong in criteria.' },
  criteria: {
    meaning: 'Measurable goal, e.g. "10 pages"; never infer: ask or offer an optional suggestion.',
  },
  days: { meaning: 'Weekdays, Sunday=0; "three times weekly" needs three explicit suggested days.' },
  time: { meaning: "Reminder time as minute of the day.", min: 0, max: 1439 },
  enabled: { meaning: "true to turn the reminder on, false to turn it off." },
  setback: {
    meaning: "What a missed day does (default keep).",
    options: { keep: "Keep progress.", reset: "Start the count again.", deduct: "Subtract setbackDays." },
  },
  setbackDays: { meaning: "Days subtracted, only with setback=deduct.", min: 1, max: 90 },
};

/**
 * In habit.create the text entry must come after the spread of HABIT, or the optional version
 * would replace the required one.
 */
export const HABIT_COMMANDS = inGroup("habits", {
  "habit.create": {
    policy: "direct",
    summary:
      "Create a habit. State defaults: 30 days, no reminder, keep progress. May offer alone as planning.create says.",
    args: { ...HABIT, text: { ...HABIT.text, required: true } },
  },
  "habit.update": {
    policy: "direct",
    summary: "Edit a habit; unspecified fields keep their value.",
    args: { id: ITEM_ID, ...HABIT },
  },
  "habit.checkin": {
    policy: "direct",
    summary: "Record a habit day only from the user's explicit report; never infer it from timer completion.",
    args: {
      id: ITEM_ID,
      date: { meaning: "The due day being recorded, today or earlier.", required: true },
      value: { meaning: "The result.", required: true, options: { done: "Done.", missed: "Missed." } },
    },
  },
  "habit.delete": {
    policy: "confirm",
    summary: "Delete a habit.",
    args: { id: ITEM_ID },
  },
});
