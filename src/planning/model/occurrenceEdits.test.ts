/*
 * Pins down how edits, deletions, moves and ticks change the visible calendar. Most cases start
 * from one daily series of four days with a tick on the third, and compare the days, titles and
 * ticks that remain. Others check that the result still parses as a backup, or that an edit
 * without effect returns the same object. Occurrences are often taken from the data before a
 * deletion, as an editor left open would still hold them.
 */
import { parsePlanningBackupData } from "@/planning/storage/planningBackup";
import { reorderPlanningIntentions } from "./intentionEdits";
import {
  deletePlanningOccurrence,
  movePlanningOccurrence,
  type PlanningEditScope,
  togglePlanningOccurrence,
  updatePlanningOccurrence,
} from "./occurrenceEdits";
import { hasLinkedPlanningOccurrence, linkPlanningOccurrenceToPath } from "./pathLinks";
import type { PlanningIntentionInput } from "./plannedIntention";
import { EMPTY_PLANNING_DATA, type PlanningData } from "./planningData";
import { createPlanningRecurrence as repeat } from "./planningRecurrence";
import { calendarOf, input, NOW, on, planOf } from "./testPlan";

/**
 * The occurrence is looked up in the same data that is changed, so its status is current and the
 * tick flips it.
 */
const tick = (data: PlanningData, day: string) => togglePlanningOccurrence(data, on(data, day), NOW);
/**
 * Whatever an edit has to create gets the id "new".
 */
const edit = (data: PlanningData, day: string, draft: PlanningIntentionInput, scope: PlanningEditScope) =>
  updatePlanningOccurrence(data, on(data, day), draft, scope, "new", NOW);

/**
 * An end date, not a count, bounds the series, so a successor made with the same recurrence also
 * stops on the 4th.
 */
const untilFourth = repeat("daily", [], "2025-03-04");
/** The 1st to the 4th of March, the 3rd ticked. */
const series = tick(planOf(input("a", "2025-03-01", { recurrence: untilFourth })), "2025-03-03");

// In the fourth row the 2nd moves to the 3rd and the rest follows by place. The ticked 3rd was the
// second day from the edited one on, so its tick lands on the second day of the successor, the
// 4th. In the second row the 2nd is left empty, and the one-time copy stands on the 9th, beyond
// the end of the series.
test.each<[PlanningEditScope, string, string[]]>([
  ["single", "2025-03-02", ["03-01 a", "03-02 b", "03-03 a ✓", "03-04 a"]],
  ["single", "2025-03-09", ["03-01 a", "03-03 a ✓", "03-04 a", "03-09 b"]],
  ["future", "2025-03-02", ["03-01 a", "03-02 b", "03-03 b ✓", "03-04 b"]],
  ["future", "2025-03-03", ["03-01 a", "03-03 b", "03-04 b ✓"]],
  ["all", "2025-03-02", ["03-01 b", "03-02 b", "03-03 b ✓", "03-04 b"]],
])("editing the 2nd as %s, to %s", (scope, day, expected) => {
  expect(calendarOf(edit(series, "2025-03-02", input("b", day, { recurrence: untilFourth }), scope))).toEqual(
    expected,
  );
});

// A series is not shifted as a whole, and an occurrence of it cannot lose its date. In the last
// row the new start, the 9th, lies after the end on the 4th, so the successor would have no day at
// all.
test.each<[PlanningEditScope, string | null, string]>([
  ["all", "2025-03-03", "Reschedule a dated occurrence"],
  ["single", null, "Reschedule a dated occurrence"],
  ["future", "2025-03-09", "Future schedule ends before its new start date"],
])("editing the 2nd as %s, to %s, is refused", (scope, day, message) => {
  expect(() => edit(series, "2025-03-02", input("b", day, { recurrence: untilFourth }), scope)).toThrow(
    message,
  );
});

// Deleting the future from the first day leaves no day before it, so the result is as empty as
// deleting all.
test.each<[PlanningEditScope, string, string[]]>([
  ["single", "2025-03-02", ["03-01 a", "03-03 a ✓", "03-04 a"]],
  ["future", "2025-03-02", ["03-01 a"]],
  ["future", "2025-03-01", []],
  ["all", "2025-03-02", []],
])("deleting %s from %s", (scope, day, expected) => {
  expect(calendarOf(deletePlanningOccurrence(series, on(series, day), scope, NOW))).toEqual(expected);
});

// Each entry removes the occurrence in another way: a dismissed state, an earlier end, an archived
// intention, or no intention at all.
describe.each<[string, (data: PlanningData, day: string) => PlanningData]>([
  ["one day", (data, day) => deletePlanningOccurrence(data, on(data, day), "single", NOW)],
  ["the rest", (data, day) => deletePlanningOccurrence(data, on(data, day), "future", NOW)],
  ["all of it", (data, day) => deletePlanningOccurrence(data, on(data, day), "all", NOW)],
  ["its creation", () => EMPTY_PLANNING_DATA],
])("an edit that is saved after %s was deleted or undone", (_name, remove) => {
  test.each<PlanningEditScope>(["single", "future", "all"])("is there, for %s", (scope) => {
    const draft = input("b", "2025-03-03", { recurrence: untilFourth });
    // The data has already lost the occurrence, while the occurrence passed in still comes from
    // the untouched series.
    const edited = updatePlanningOccurrence(
      remove(series, "2025-03-03"),
      on(series, "2025-03-03"),
      draft,
      scope,
      "new",
      NOW,
    );
    expect(on(edited, "2025-03-03")?.title).toBe("b");
    // A state that points to no intention or exists twice would show here, even if the calendar
    // looked right.
    expect(parsePlanningBackupData(edited)).not.toBeNull();
  });
});

test("an edit of a day that was deleted with earlier ones does not bring those back", () => {
  // The series now ends on the 1st, so the 4th lies three days behind its end when the edit is
  // saved.
  const data = deletePlanningOccurrence(series, on(series, "2025-03-02"), "future", NOW);
  const draft = input("b", "2025-03-04", { recurrence: untilFourth });
  const edited = updatePlanningOccurrence(data, on(series, "2025-03-04"), draft, "future", "new", NOW);
  // Ending the old series before the 4th must not push its end from the 1st to the 3rd, or the 2nd
  // and 3rd would return.
  expect(calendarOf(edited)).toEqual(["03-01 a", "03-04 b"]);
});

test("ticks follow a series to other weekdays by their place", () => {
  // The days are the 3rd, 5th, 7th and 10th of March, and so on. The 7th and 10th get ticks, the
  // second and third places counted from the edited 5th.
  let data = planOf(input("a", "2025-03-03", { recurrence: repeat("weekly", [1, 3, 5]) }));
  data = tick(tick(data, "2025-03-07"), "2025-03-10");
  data = edit(
    data,
    "2025-03-05",
    input("b", "2025-03-06", { recurrence: repeat("weekly", [2, 4], "2025-03-18") }),
    "future",
  );
  // The successor falls on the 6th, 11th, 13th and 18th, so the ticks move to its second and third
  // days, the 11th and 13th.
  expect(calendarOf(data)).toEqual(["03-03 a", "03-06 b", "03-11 b ✓", "03-13 b ✓", "03-18 b"]);
});

test("a moved occurrence takes its tick and its link along, out of a series and on from there", () => {
  // The link is set on the ticked day, so that one state carries both.
  let data = linkPlanningOccurrenceToPath(series, on(series, "2025-03-03"), "path", "session", NOW);
  // Moving to the day it already has returns the same object and splits nothing off.
  expect(movePlanningOccurrence(data, on(data, "2025-03-03"), "2025-03-03", "new", NOW)).toBe(data);
  data = movePlanningOccurrence(data, on(data, "2025-03-03"), "2025-03-08", "copy", NOW);
  // The occurrence is one-time by now, so scope "all" may change its day, which it may not for a
  // series.
  data = edit(data, "2025-03-08", input("a", "2025-03-09"), "all");
  expect(calendarOf(data)).toEqual(["03-01 a", "03-02 a", "03-04 a", "03-09 a ✓"]);
  expect(on(data, "2025-03-09")).toMatchObject({
    intentionId: "copy",
    isRecurring: false,
    linkedPathId: "path",
  });
  expect(hasLinkedPlanningOccurrence(data, "path")).toBe(true);
  // Deleting only archives the copy, yet its link must no longer count.
  data = deletePlanningOccurrence(data, on(data, "2025-03-09"), "all", NOW);
  expect(hasLinkedPlanningOccurrence(data, "path")).toBe(false);
});

// Both ways to a new day are covered, since each of them has to carry the state along.
describe.each([
  [
    "moved",
    (data: PlanningData, day: string) =>
      movePlanningOccurrence(data, on(data, "2025-03-01"), day, "new", NOW),
  ],
  ["edited", (data: PlanningData, day: string) => edit(data, "2025-03-01", input("a", day), "all")],
])("what was a series and is %s onto one of its old days", (_name, move) => {
  // The 2nd keeps its dismissed state and the 3rd its tick after the series has become one-time on
  // the 1st; these leftovers are what the moves run into.
  const dismissed = deletePlanningOccurrence(series, on(series, "2025-03-02"), "single", NOW);
  const once = edit(dismissed, "2025-03-01", input("a", "2025-03-01"), "all");

  test("does not vanish on a dismissed one", () => {
    // If the dismissed state of the 2nd survived the move, it would hide the intention there.
    expect(calendarOf(move(once, "2025-03-02"))).toEqual(["03-02 a"]);
  });
  test("leaves one state there, so that the backup can be read", () => {
    // The 1st and the 3rd both have a state of this intention, so the move would leave two for the
    // 3rd unless the old one is dropped first.
    expect(parsePlanningBackupData(move(tick(once, "2025-03-01"), "2025-03-03"))).not.toBeNull();
  });
});

// The stored start is the dismissed 1st. Keeping it for the one-time intention would hide it, so
// the edited 3rd becomes its date, and the tick already stored there applies.
test("a series that becomes one-time stays on the edited day, whatever became of its first", () => {
  const data = deletePlanningOccurrence(series, on(series, "2025-03-01"), "single", NOW);
  expect(calendarOf(edit(data, "2025-03-03", input("a", "2025-03-03"), "all"))).toEqual(["03-03 a ✓"]);
});

test("an occurrence whose intention was taken back leaves no state behind", () => {
  // The occurrence is known to the caller, but the data no longer holds its intention.
  const gone = on(series, "2025-03-01");
  expect(togglePlanningOccurrence(EMPTY_PLANNING_DATA, gone, NOW)).toBe(EMPTY_PLANNING_DATA);
  expect(linkPlanningOccurrenceToPath(EMPTY_PLANNING_DATA, gone, "p", "s", NOW)).toBe(EMPTY_PLANNING_DATA);
});

test("a new order exchanges only the named places", () => {
  const data = planOf(...["A", "B", "C", "D"].map((title) => input(title, null)));
  // The places of B and D are the second and fourth. The wanted order is D, B, as "x" is unknown
  // and the second "D" repeats, so A and C stay put.
  expect(
    reorderPlanningIntentions(data, ["D", "x", "B", "D"])
      .intentions.map(({ id }) => id)
      .join(""),
  ).toBe("ADCB");
  expect(reorderPlanningIntentions(data, ["B", "D"])).toBe(data);
});
