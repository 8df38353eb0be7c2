/*
 * Checks day arithmetic on a day of 23 hours, and which keys may name an exam day. The 23 hours
 * need a local time zone that skips an hour on that date, as Cairo's does.
 */
import { daysUntil, endOfLocalDay, isCardDayKey, startOfLocalDay } from "./cardDays";

// In Cairo 26 April 2024 began at 01:00.
const shortDay = new Date(2024, 3, 26, 12).getTime();
const hour = 3_600_000;

test("a day that loses its first hour", () => {
  expect(endOfLocalDay(shortDay) - startOfLocalDay(shortDay)).toBe(23 * hour);
  // Object.is tells 0 from -0, which a plain comparison would let pass.
  expect(Object.is(daysUntil("2024-04-26", startOfLocalDay(shortDay)), 0)).toBe(true);
  expect(daysUntil("2024-04-26", startOfLocalDay(shortDay) - 1)).toBe(1);
  expect(daysUntil("2024-04-25", shortDay)).toBe(-1);
  expect(endOfLocalDay(shortDay, 1)).toBe(new Date(2024, 3, 28).getTime());
});

test.each([
  ["2024-02-29", true],
  ["2025-02-29", false],
  ["1999-12-31", false],
  ["2100-01-01", false],
  [null, false],
])("an exam on %s", (key, valid) => {
  expect(isCardDayKey(key)).toBe(valid);
});
