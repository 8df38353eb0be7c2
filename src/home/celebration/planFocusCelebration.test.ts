/*
 * Checks the plan for a finished cycle, then the line that `todayLine` makes of such a plan. The
 * times are in seconds, and the first table gives the ring as shares of the day's goal from 0 to
 * 1.
 */
import { planFocusCelebration } from "./planFocusCelebration";
import { todayLine } from "./todayLine";

// For the crossed goal, 4000 - 1000 leaves 3000 before the cycle, which is short of 3600. For the
// quarter, a day of 60 is less than the cycle's own 1800, so 1800 counts: 1800 / 7200 = 0.25.
test.each([
  [
    "no goal, flowers",
    { flowers: 2, focusSeconds: 600, todayFocusSeconds: 900 },
    "bloom",
    { from: 0, to: 1 },
  ],
  ["no goal, no flowers", { flowers: 0, focusSeconds: 600 }, "start", null],
  [
    "the goal crossed",
    { flowers: 0, focusSeconds: 1000, todayFocusSeconds: 4000, todayGoalSeconds: 3600 },
    "goal",
    { from: 3000 / 3600, to: 1 },
  ],
  [
    "the goal reached before",
    { flowers: 1, focusSeconds: 600, todayFocusSeconds: 7200, todayGoalSeconds: 3600 },
    "bloom",
    { from: 1, to: 1 },
  ],
  [
    "a quarter of the goal",
    { flowers: 0, focusSeconds: 1800, todayFocusSeconds: 60, todayGoalSeconds: 7200 },
    "start",
    { from: 0, to: 0.25 },
  ],
  [
    "a cycle over midnight, a quarter of today's goal",
    { flowers: 0, focusSeconds: 6000, todayFocusSeconds: 900, todayGoalSeconds: 3600, isOvernight: true },
    "start",
    { from: 0, to: 0.25 },
  ],
] as const)("%s", (_case, cycle, tier, ring) => {
  // The burst follows from the tier, so the table doesn't list it. `toMatchObject` leaves the
  // plan's other fields unchecked.
  expect(planFocusCelebration(cycle)).toMatchObject({ tier, ring, burst: tier !== "start" });
});

test.each([
  [{ focusSeconds: 1800, todayFocusSeconds: 5400, todayGoalSeconds: 7200 }, "اليوم: 1 س 30 د من 2 س"],
  [{ focusSeconds: 600, todayFocusSeconds: 7200, todayGoalSeconds: 3600 }, "2 س · تحقق هدف اليوم"],
  [{ focusSeconds: 600, todayFocusSeconds: 3600, todayGoalSeconds: 3600 }, "اليوم: 1 س تركيز"],
  [{ focusSeconds: 3600, todayFocusSeconds: 3600, todayGoalSeconds: 3600 }, "وقتك في التركيز محفوظ."],
  [{ focusSeconds: 600, todayFocusSeconds: null }, "وقتك في التركيز محفوظ."],
  // It ended yesterday, and is read today.
  [
    { focusSeconds: 6000, todayFocusSeconds: 0, todayGoalSeconds: 3600, isOvernight: true },
    "وقتك في التركيز محفوظ.",
  ],
])("the day of %j reads %s", (times, line) => {
  const cycle = { flowers: 1, ...times };
  // Both calls need the same cycle, because the plan carries neither the goal nor the cycle's
  // length.
  expect(todayLine(planFocusCelebration(cycle), cycle)).toBe(line);
});
