/*
 * Pins down the arithmetic behind both grids: where days fall in the week columns, which weeks and
 * month names show, and which rows of a long journey are drawn.
 */
import { day, testHabit } from "@/habits/records/testHabits";
import { habitDayRows, habitGridReservation, habitGridRows, habitGroupGap } from "./habitGridRows";
import { habitMonthLabels, habitWeekGrid, habitWeekWindow } from "./habitWeeks";

test("the grid's columns are the user's weeks, with nothing before and after the journey", () => {
  // With weeks that start on weekday 6, the first day falls in row 2. Day 8 is then 10 places on,
  // in week 1, and day 29 is the last of the journey.
  const grid = habitWeekGrid(testHabit("s".repeat(8)), day(8), undefined, 6);
  expect(grid).toMatchObject({ count: 5, current: 1, rows: [6, 0, 1, 2, 3, 4, 5] });
  expect([grid.day(0, 2), grid.day(1, 0)]).toEqual([day(0), day(5)]);
  expect([-1, 0, 29, 30].map((index) => grid.cell(day(index))?.state)).toEqual([
    undefined,
    "success",
    "upcoming",
    undefined,
  ]);
});

// The cases cover two weeks of lookahead from a room of six, a room rounded down, both ends of the
// journey, and a room of none, which still shows one week.
test.each([
  [30, 20, 8, 15, 22],
  [10, 5, 8, 0, 7],
  [10, 6, 5.9, 2, 6],
  [10, 6, 6, 3, 8],
  [10, 9, 6, 4, 9],
  [3, 0, 14, 0, 2],
  [10, 6, 0, 6, 6],
])("of %i weeks, %i current and room for %d, those from %i to %i show", (count, current, fit, first, last) =>
  expect(habitWeekWindow(count, current, fit)).toEqual({ first, last }),
);

test.each([
  ["a month that begins three columns on keeps both names", "2026-03-07", { 0: "03", 3: "04", 7: "05" }],
  ["one that begins nearer replaces the first", "2026-03-14", { 2: "04", 6: "05" }],
  ["a first column in which a month begins keeps it", "2026-03-28", { 0: "04", 4: "05" }],
])("%s", (_, createdDay, expected) => {
  // A name needs three columns: a month starting in week 3 leaves the first name alone, one in
  // week 2 removes it.
  const labels = habitMonthLabels(habitWeekGrid(testHabit("", { createdDay, target: 90 }), createdDay), {
    first: 0,
    last: 7,
  });
  expect(Object.fromEntries([...labels].map(([week, key]) => [week, key.slice(5, 7)]))).toEqual(expected);
});

test("the longest journey draws the rows near the window, and reserves exactly its height", () => {
  const rows = habitGridRows(39_990, 304, 20_500, 600, 500);
  expect(rows).toMatchObject({ columns: 15, cell: 16, first: 997, last: 1033 });
  // There are 2666 rows of 20, less the last gap: 53,316.
  const { aspectRatio, correction } = habitGridReservation(39_990, 15, habitGroupGap(15));
  expect(304 / aspectRatio + correction).toBeCloseTo(rows.height);
  expect(habitDayRows(30, 7, 300, -5000, 600, 0)).toEqual({
    cell: 44,
    stride: 48,
    first: 0,
    last: 1,
    height: 236,
  });
});
