/*
 * Runs each preset through range resolution and then through the comparison, against one fixed
 * moment. Expected values are local days and local times of day, so the results do not hang on the
 * time zone of the machine.
 */
import {
  resolveStatisticsRange,
  type StatisticsPeriod,
  statisticsComparisonRanges,
} from "./statisticsPeriod";

/**
 * Flattens both results into one row: from, to, then the previous from, to and through. Undefined
 * means that there is no comparison, null that whole days are compared. The trailing 0 makes weeks
 * begin on Sunday.
 */
const resolve = (period: StatisticsPeriod, now: Date, firstDay: string | null = null) => {
  const range = resolveStatisticsRange(period, now.getTime(), firstDay, 0);
  const previous = statisticsComparisonRanges(period, range, now.getTime())?.previous;
  return [range.from, range.to, previous?.from, previous?.to, previous?.through];
};

/**
 * The 31st is chosen because February has no such day, which forces the month comparison to fall
 * back to the 28th.
 */
const march31 = new Date(2026, 2, 31, 15, 20);

test.each<[string, StatisticsPeriod, (string | number | null | undefined)[]]>([
  ["today", { preset: "today" }, ["2026-03-31", "2026-03-31", "2026-03-30", "2026-03-30", at(2, 30)]],
  [
    "seven days",
    { preset: "last-seven" },
    ["2026-03-25", "2026-03-31", "2026-03-18", "2026-03-24", at(2, 24)],
  ],
  ["a begun week", { preset: "week" }, ["2026-03-29", "2026-03-31", "2026-03-22", "2026-03-24", at(2, 24)]],
  [
    "a month after a shorter one",
    { preset: "month" },
    ["2026-03-01", "2026-03-31", "2026-02-01", "2026-02-28", at(1, 28)],
  ],
  [
    "chosen days that are over",
    { preset: "custom", from: "2026-03-02", to: "2026-03-04" },
    ["2026-03-02", "2026-03-04", "2026-02-27", "2026-03-01", null],
  ],
  [
    "chosen days up to now",
    { preset: "custom", from: "2026-03-30", to: "2026-03-31" },
    ["2026-03-30", "2026-03-31", "2026-03-28", "2026-03-29", at(2, 29)],
  ],
  [
    "everything, without data",
    { preset: "all" },
    ["2026-03-31", "2026-03-31", undefined, undefined, undefined],
  ],
])("%s and what it is compared with", (_, period, expected) => {
  expect(resolve(period, march31)).toEqual(expected);
});

/**
 * Months count from zero as in Date, so at(2, 30) is 30 March at the same 15:20 as the fixed
 * moment.
 */
function at(month: number, day: number) {
  return new Date(2026, month, day, 15, 20).getTime();
}

test("impossible periods are refused", () => {
  const period = { preset: "custom", from: "2026-03-02", to: "2026-04-01" } as const;
  // The period itself is well formed; it is refused only because its end lies one day after the
  // fixed today.
  expect(() => resolve(period, march31)).toThrow("Future statistics period");
  expect(() => resolve({ ...period, to: "2026-02-30" }, march31)).toThrow("Invalid statistics period");
});
