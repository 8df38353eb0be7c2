/*
 * Checks which day starts the week for each offered first weekday, and that weekday numbers wrap
 * after 6.
 */
import { orderedWeekdays, WEEK_START_DAYS, weekStartDayKey } from "./weeks";

test("a week begins on the latest first day on or before the day", () => {
  // 2026-01-03 is a Saturday.
  expect(WEEK_START_DAYS.map((first) => weekStartDayKey("2026-01-03", first))).toEqual([
    "2026-01-03",
    "2025-12-28",
    "2025-12-29",
  ]);
  expect(orderedWeekdays(6)).toEqual([6, 0, 1, 2, 3, 4, 5]);
});
