/*
 * Checks the form rules as plain functions, without the store. Most cases go through edit, which
 * opens the form on an occurrence of a series, applies a change and reads the draft, its fault and
 * its scopes. The others start from a new form, and the reminder cases pass their own time in, so
 * no fake timers are needed.
 */
import type { PlanningRecurrence } from "@/intentions/records/planningOccurrence";
import { createPlanningRecurrence as repeat } from "@/planning/model/planningRecurrence";
import { input, on, planOf } from "@/planning/model/testPlan";
import { scopesForSave } from "./editScopes";
import {
  changeDate,
  changeKind,
  findFault,
  type IntentionForm,
  isReminderPast,
  openForm,
  switchReminder,
  toDraft,
} from "./intentionForm";

const MONDAY = "2025-03-31";
const weekly = repeat("weekly", [1, 4], "2025-04-10");
type Change = (form: IntentionForm) => IntentionForm;

function edit(recurrence: PlanningRecurrence, change: Change, day = MONDAY) {
  const occurrence = on(planOf(input("a", MONDAY, { recurrence })), day);
  const draft = toDraft(change(openForm(occurrence, day)), occurrence);
  return { draft, fault: findFault(draft, occurrence), scopes: scopesForSave(occurrence, draft).join(" ") };
}

// The untouched series with both ends keeps its three scopes because toDraft hands on the count of
// 5 that the form hides; without it the draft would differ from the stored repeat.
test.each<[string, PlanningRecurrence, Change, string]>([
  ["a new title", weekly, (form) => ({ ...form, title: "b" }), "single future all"],
  [
    "a new title, with both ends",
    repeat("daily", [], "2025-05-01", null, 5),
    (form) => form,
    "single future all",
  ],
  ["another weekday as the date", weekly, (form) => changeDate(form, "2025-04-02"), "single future"],
  ["another day of the month", repeat("monthly"), (form) => changeDate(form, "2025-04-02"), "single future"],
  ["a day beyond the end", weekly, (form) => changeDate(form, "2025-04-21"), "single"],
  ["another repeat", weekly, (form) => changeKind(form, "daily"), "future all"],
  ["another end", weekly, (form) => ({ ...form, endMode: "count" }), "future all"],
])("%s is offered its scopes", (_name, recurrence, change, scopes) => {
  expect(edit(recurrence, change)).toMatchObject({ scopes, fault: null });
});

// A blank title is tested first and hides the missing weekdays. In the last case the day beyond
// the end rules out the series scopes and the new repeat rules out the single one, so none is
// left.
test.each<[Change, string]>([
  [(form) => ({ ...form, title: " \n", weekdays: [] }), "title"],
  [(form) => ({ ...form, weekdays: [] }), "weekdays"],
  [(form) => ({ ...form, endDate: "2025-03-01" }), "end-date"],
  [(form) => changeKind(changeDate(form, "2025-04-21"), "daily"), "end-date"],
])("fault %#", (change, fault) => {
  expect(edit(weekly, change).fault).toBe(fault);
});

// From Monday the 31st to Wednesday the 26th the weekday moves by two, so 1 and 4 become 3 and 6.
test("the weekdays move with the date, and the 31st stays the 31st on the 30th", () => {
  expect(edit(weekly, (form) => changeDate(form, "2025-03-26")).draft.recurrence.weekdays).toEqual([3, 6]);
  expect(edit(repeat("monthly"), (form) => form, "2025-04-30").draft.recurrence.monthDay).toBe(31);
});

test("without a day the draft has no repeat and no reminder", () => {
  const form = {
    ...changeKind(openForm(null, MONDAY), "weekly"),
    title: "a",
    weekdays: [],
    hasReminder: true,
  };
  // Without a day the kind becomes none, so the empty weekdays are no fault.
  const draft = toDraft(changeDate(form, null), null);
  expect([draft.recurrence.kind, draft.reminderMinutes, findFault(draft, null)]).toEqual([
    "none",
    null,
    null,
  ]);
});

// At 23:50 the next quarter would be minute 1440, beyond the day, so 9:00 stays and counts as
// past.
test.each([
  ["14:05", MONDAY, "14:15", false],
  ["8:00", MONDAY, "9:00", false],
  ["14:05", "2025-04-01", "9:00", false],
  ["23:50", MONDAY, "9:00", true],
])("at %s a reminder for %s is set to %s", (time, day, expected, isPast) => {
  const now = new Date(`${MONDAY}T${time.padStart(5, "0")}`);
  const form = switchReminder(openForm(null, day), now);
  const [hour = 0, minute = 0] = expected.split(":").map(Number);
  expect(form).toMatchObject({ hasReminder: true, reminderMinutes: hour * 60 + minute });
  expect(isReminderPast(form, now)).toBe(isPast);
});
