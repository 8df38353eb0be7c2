/*
 * Checks how a range is cut into chart columns: which unit is picked for its length, and which
 * days and seconds each column gets. The tables sit on the limits where the unit changes and on
 * ranges that begin or end inside a week, month or year.
 */
import { shiftStatisticsDay } from "@/intentions/records/statisticsPeriod";
import {
  effectiveChartMode,
  statisticsBucketIsPartial,
  statisticsBuckets,
  statisticsChartUnit,
} from "./statisticsBuckets";

/**
 * Both ends count, hence 1 - count: seven days shift by -6 and run from 2026-02-24 to 2026-03-02.
 */
const daysLong = (count: number) => ({ from: shiftStatisticsDay("2026-03-02", 1 - count), to: "2026-03-02" });

// Past its limit a chosen mode falls back to "auto", so 367 days by day become months and 1821
// days by week become years.
test.each([
  [7, "auto", "day"],
  [8, "auto", "week"],
  [70, "auto", "week"],
  [71, "auto", "month"],
  [1096, "auto", "month"],
  [1097, "auto", "year"],
  [366, "day", "day"],
  [367, "day", "month"],
  [1820, "week", "week"],
  [1821, "week", "year"],
] as const)("%i days with the choice %s are drawn by %s", (count, mode, unit) => {
  const range = daysLong(count);
  expect(statisticsChartUnit(range, effectiveChartMode(range, mode))).toBe(unit);
});

test.each([
  [
    "week",
    6,
    "2024-02-22",
    "2024-03-03",
    ["02-22 02-23 0 partial", "02-24 03-01 30", "03-02 03-03 0 partial"],
  ],
  ["week", 1, "2024-02-26", "2024-03-03", ["02-26 03-03 30"]],
  ["month", 6, "2024-02-01", "2024-03-30", ["02-01 02-29 10", "03-01 03-30 20 partial"]],
  [
    "auto",
    6,
    "2021-02-01",
    "2024-12-31",
    ["02-01 12-31 0 partial", "01-01 12-31 0", "01-01 12-31 0", "01-01 12-31 30"],
  ],
  ["day", 6, "2024-02-30", "2024-03-03", []],
] as const)("by %s, from weekday %i, %s to %s", (mode, weekStartDay, from, to, expected) => {
  // The two days straddle a leap day and a month's end: one week holds 30 seconds, but the months
  // hold 10 and 20.
  const days = [
    { day: "2024-02-29", seconds: 10 },
    { day: "2024-03-01", seconds: 20 },
  ];
  const unit = statisticsChartUnit({ from, to }, mode);
  // The year is cut off, so the whole years of the "auto" case read alike.
  const told = statisticsBuckets(days, { from, to }, mode, weekStartDay).map(
    (bucket) =>
      `${bucket.from.slice(5)} ${bucket.to.slice(5)} ${bucket.seconds}${statisticsBucketIsPartial(bucket, unit, weekStartDay) ? " partial" : ""}`,
  );
  expect(told).toEqual(expected);
});

test("no day lies before 1970", () => {
  expect(() => shiftStatisticsDay("1969-12-31", 1)).toThrow("Invalid statistics date");
});
