/*
 * Checks the calendar arithmetic where it could slip: a clock change at midnight, week starts and
 * impossible dates.
 */
import { addDays, daysBetween, isLocalDayKey, startOfDay, startOfWeek, toLocalDayKey } from "./days";

test("days hold across the night in which Cairo's clock goes forward at midnight", () => {
  expect(addDays("2026-04-23", 1)).toBe("2026-04-24");
  expect(daysBetween("2026-04-23", "2026-04-25")).toBe(2);
  // `Object.is` tells 0 from -0, which `===` does not.
  expect(Object.is(daysBetween("2026-04-24", "2026-04-24"), 0)).toBe(true);
  expect(toLocalDayKey(startOfDay("2026-04-24"))).toBe("2026-04-24");
  // A millisecond earlier must still be the 23rd.
  expect(toLocalDayKey(startOfDay("2026-04-24") - 1)).toBe("2026-04-23");
});

test("weeks begin on the chosen day", () => {
  // The 26th is a Saturday, so the steps back are 0, 6 and 5 days.
  expect([6, 0, 1].map((first) => startOfWeek("2026-12-26", first))).toEqual([
    "2026-12-26",
    "2026-12-20",
    "2026-12-21",
  ]);
});

test("only real days are day keys", () => {
  expect(["2026-02-29", "2026-13-01", "2026-1-1", "", 5].map(isLocalDayKey)).toEqual(Array(5).fill(false));
});
