/*
 * Pins the rounding and the lower and upper bounds of the pace helpers by example.
 */
import { finishDays, paceMinutes, PACE_WHEEL, splitPace, suggestedPace } from "./pace";

test("paces for a person: round steps, never nothing", () => {
  // 901 cards over 90 days are just above 10 a day, which rounds up to 15.
  expect([-5, 0, 900, 901, 10_000].map(suggestedPace)).toEqual([5, 5, 10, 15, 60]);
  // With four reviews a new card costs 125 seconds, so 15 of them take 31.25 minutes, rounded to
  // 30.
  expect([0, 15].map((pace) => paceMinutes(pace, { new: 45, review: 20 }))).toEqual([5, 30]);
  expect([finishDays(100, 0), finishDays(0, 15), finishDays(31, 15)]).toEqual([100, 1, 3]);
  // The shares are 18.75 and 6.25 before rounding; a deck with nothing left gets no entry.
  expect([
    ...splitPace(25, [
      ["a", 30],
      ["b", 10],
      ["c", 0],
    ]),
  ]).toEqual([
    ["a", 19],
    ["b", 6],
  ]);
  expect([PACE_WHEEL.length, PACE_WHEEL[0], PACE_WHEEL.at(-1)]).toEqual([27, 5, 300]);
});
