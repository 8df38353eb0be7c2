/*
 * Checks how raw input becomes a stored intention and how the plan lays out its days. The table
 * feeds partial input through the shared builder and the creation step, then compares the fields
 * named in its row. The second test covers weeks, month grids, day parsing and day order with
 * fixed dates.
 */
import { createPlannedIntention, type PlanningIntentionInput } from "./plannedIntention";
import {
  comparePlanningDayKeys,
  fromPlanningDayKey,
  getPlanningMonthGrid,
  getPlanningWeek,
} from "./planningDays";
import { createPlanningRecurrence as repeat } from "./planningRecurrence";
import { input } from "./testPlan";

const plan = (focusMinutes: number, rounds: number, shortBreakMinutes: number, longBreakMinutes: number) => ({
  focusMinutes,
  rounds,
  shortBreakMinutes,
  longBreakMinutes,
});

// The base day 2025-03-04 is a Tuesday, the 4th, hence weekday 2 and month day 4 as fallbacks. In
// the timer row 24.5 rounds to 25, 9.6 rounds to 10 and is held at 8, 0 rises to 1 and -5 to 0.
test.each<[string, Partial<PlanningIntentionInput>, object]>([
  [
    "texts are tidied",
    { title: " a \n\u00a0b ", notes: " x\ny ", categoryId: " " },
    { title: "a b", notes: "x\ny", categoryId: null },
  ],
  ["a long title is cut", { title: "a".repeat(250) }, { title: "a".repeat(200) }],
  [
    "without a day there is no repeat and no reminder",
    { scheduledDate: null, recurrence: repeat("weekly", [1], "2025-04-01"), reminderMinutes: 60 },
    { recurrence: repeat(), reminderMinutes: null },
  ],
  [
    "a week without real days takes its first",
    { recurrence: { ...repeat("weekly"), weekdays: [7] } },
    { recurrence: { weekdays: [2] } },
  ],
  [
    "a month takes its first day's number",
    { recurrence: repeat("monthly") },
    { recurrence: { monthDay: 4 } },
  ],
  [
    "an early end moves up",
    { recurrence: repeat("daily", [], "2025-01-01") },
    { recurrence: { endsOn: "2025-03-04" } },
  ],
  ["a reminder is a minute of the day", { reminderMinutes: 1440 }, { reminderMinutes: null }],
  ["a timer keeps its limits", { focusPlan: plan(24.5, 9.6, 0, -5) }, { focusPlan: plan(25, 8, 1, 0) }],
])("%s", (_name, given, expected) => {
  // A partial match: fields that a row leaves out may hold anything, but a listed array must match
  // entirely.
  expect(createPlannedIntention(input("a", "2025-03-04", given), "id", 1)).toMatchObject(expected);
});

test("weeks begin on Sunday, also across the night in which Cairo's clock moves", () => {
  expect(getPlanningWeek("2025-04-26").map((day) => day.slice(8))).toEqual([
    "20",
    "21",
    "22",
    "23",
    "24",
    "25",
    "26",
  ]);
  const grid = getPlanningMonthGrid("2025-10-31");
  // The set's size shows that no day is repeated among the 42 cells.
  expect([grid[0], grid.at(-1), new Set(grid).size]).toEqual(["2025-09-28", "2025-11-08", 42]);
  // February 2025 has 28 days, so its 30th rolls over to 2 March; month index 2 is March.
  expect(fromPlanningDayKey("2025-02-30")).toEqual(new Date(2025, 2, 2, 12));
  expect(["2026-01-02", "2025-12-31", "2026-01-02"].sort(comparePlanningDayKeys)[0]).toBe("2025-12-31");
});
