/*
 * Pins the planned pauses for fixed seeds and the edges of what still fits into a round.
 */
import { nextRecallPause, planRecallPauses } from "./recallPauses";

// Seeds 0.9 and NaN both count as 0. At 473 s the latest start is 473 − 120 − 10 = 343, which just
// fits.
test.each([
  [1500, "memorize", 0, [343, 666, 1057]],
  [1500, "memorize", 0.9, [343, 666, 1057]],
  [1500, "memorize", Number.NaN, [343, 666, 1057]],
  [1500, "reading", 0, [566, 1081]],
  [473, "memorize", 0, [343]],
  [472, "memorize", 0, []],
] as const)("a round of %i s, %s, seed %d", (seconds, pacing, seed, pauses) => {
  expect(planRecallPauses(seconds, pacing, seed)).toEqual(pauses);
});

test("an open round is planned for four hours, and a pause is not its own next", () => {
  const pauses = planRecallPauses(null, "memorize", 0);
  expect([pauses.length, pauses.at(-1)]).toEqual([38, 14_121]);
  expect([343, 14_121].map((seconds) => nextRecallPause(pauses, seconds))).toEqual([666, null]);
});
