/*
 * Pins the edges between phases, the rounding of countdowns and the clock offset to worked
 * numbers.
 */
import { clockOffsetMs, formatCountdown, roomPhaseAt } from "./roomClock";

test.each([
  [-11, "upcoming", 1, 0],
  [-10, "lobby", 1, 0],
  [0, "focus", 1, 25],
  [25, "break", 1, 30],
  [30, "focus", 2, 55],
  [55, "ended", 2, 55],
])("minute %d of two rounds is %s", (minute, kind, round, end) => {
  // 25 + 5 + 25 makes 55 minutes: the second round ends the session without a break.
  const plan = { focusMinutes: 25, breakMinutes: 5, rounds: 2 };
  expect(roomPhaseAt(0, plan, minute * 60_000)).toMatchObject({ kind, round, endsAt: end * 60_000 });
});

test("a countdown rounds up", () => {
  expect([-5, 1, 59_999, 3_600_000].map(formatCountdown)).toEqual(["00:00", "00:01", "01:00", "1:00:00"]);
});

test("an answer is dated by half of its round trip, also when the clock was set back meanwhile", () => {
  // 10,000 + 200 - 1400 is 8800; a negative round trip counts as 0, so 10,000 - 1000 is 9000.
  expect([clockOffsetMs(10_000, 1000, 1400), clockOffsetMs(10_000, 1400, 1000)]).toEqual([8800, 9000]);
});
