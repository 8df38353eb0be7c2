/*
 * Checks the day figures against a goal that changes twice within one week, and the choice of the
 * strongest part of the day.
 */
import { getStrongestFocusPeriod } from "@/intentions/records/achievementInsights";
import type { FocusGoalPreferences } from "@/statistics/goal/focusGoal";
import { statisticsFocusRhythm, statisticsGoalConsistency, statisticsGoalDay } from "./dayFigures";

/**
 * Works for single digits only, as the zero is part of the template.
 */
const march = (date: number) => `2026-03-0${date}`;
/** An hour from Monday the 2nd, but not on Tuesdays; three from the 5th; paused from the 8th. */
const goals: FocusGoalPreferences = {
  version: 1,
  revisions: [
    { effectiveFromDayKey: march(2), activeWeekdays: [1, 3, 4], enabled: true, goalHours: 1 },
    { effectiveFromDayKey: march(5), activeWeekdays: [4, 5, 6], enabled: true, goalHours: 3 },
    { effectiveFromDayKey: march(8), activeWeekdays: [4, 5, 6], enabled: false, goalHours: 3 },
  ],
};
/**
 * The 4th has no entry, so it must count as a day without focus.
 */
const days = [1, 2, 3, 5, 6].map((date) => ({ day: march(date), seconds: date === 6 ? 20_000 : 3600 }));

// In the second row the 3rd, 5th and 6th give 27,200 seconds over three days, rounded to 9067. The
// 3rd is a rest day; of the remaining three, only the 6th reaches its goal.
test.each([
  [1, 6, { eligible: 3, achieved: 1 }, { activeDays: 4, averageActiveSeconds: 3600, completedDays: 5 }],
  [3, 9, { eligible: 3, achieved: 1 }, { activeDays: 3, averageActiveSeconds: 9067, completedDays: 4 }],
  [6, 6, { eligible: 0, achieved: 0 }, { activeDays: 0, averageActiveSeconds: 0, completedDays: 0 }],
])(
  "from the %ith to the 6th, seen on the %ith, each finished day counts by its own goal",
  (first, today, consistency, rhythm) => {
    const range = { from: march(first), to: march(6) };
    expect(statisticsGoalConsistency(goals, days, range, march(today))).toEqual(consistency);
    expect(statisticsFocusRhythm(days, range, march(today))).toEqual(rhythm);
  },
);

// Against one hour, 5400 seconds leave 1800 extra and progress stops at 1; against three hours
// they are half. A paused goal is not a rest day.
test.each([
  [2, { rest: false, remaining: 0, extra: 1800, progress: 1 }],
  [3, { goal: null, rest: true }],
  [5, { remaining: 5400, extra: 0, progress: 0.5 }],
  [8, { goal: null, rest: false }],
])("an hour and a half on the %ith", (date, figures) => {
  expect(statisticsGoalDay(goals, march(date), 5400)).toMatchObject(figures);
});

// The negative count is ignored, so morning has 2 of 3 starts, or 67 percent. In the second row
// morning and evening tie.
test.each([
  [
    { 6: 1, 11: 1, 18: 1, 2: -4 },
    { period: "morning", sessionCount: 2, percentage: 67 },
  ],
  [{ 11: 2, 18: 2, 12: 1 }, null],
  [{}, null],
])(
  "the strongest part of the day for the starts %j",
  (starts: Record<number, number | undefined>, strongest) => {
    expect(getStrongestFocusPeriod(Array.from({ length: 24 }, (_, hour) => starts[hour] ?? 0))).toEqual(
      strongest,
    );
  },
);
