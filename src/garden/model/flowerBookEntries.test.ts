/*
 * Checks the hint about the next rare flower on a fixed day, 20 March, and the locks of species
 * that wait for hours.
 */
import { flowerBookEntries, nearestRare } from "./flowerBookEntries";
import type { GrowthPlant } from "./growthPlant";
import { testPlant } from "./testGarden";

/**
 * Flowers bloom at 23:59 and the hint is asked for at 00:01, so calendar days must count, not
 * spans of 24 hours.
 */
const on = (day: number, more: Partial<GrowthPlant> = {}) =>
  testPlant(`${day}:1`, `2026-03-${day}T23:59`, "rose", more);
const violet = testPlant("1:1", "2026-01-01T09:00", "violet");

// In the fourth row today's intention and the blank one are passed over, so the 18th wins over the
// 17th.
test.each<[GrowthPlant[], object | null]>([
  [[on(18), on(19)], { species: "calla", kind: "dayStreak", when: "today" }],
  [[on(19), on(20)], { species: "calla", kind: "dayStreak", when: "tomorrow" }],
  [[on(18), on(19), on(20)], null],
  [
    [
      on(17, { intentionText: "جبر" }),
      on(18, { intentionText: " نحو " }),
      on(19, { intentionText: " " }),
      on(20, { intentionText: "شعر" }),
    ],
    { species: "violet", kind: "intention", intention: "نحو" },
  ],
  [[violet, on(19, { intentionText: "نحو" })], null],
])("the nearest rare flower, case %#", (plants, hint) => {
  expect(nearestRare(plants, new Date("2026-03-20T00:01").getTime())).toEqual(hint);
});

test("a species waits for its hours unless it has a flower", () => {
  // 35,999 seconds round down to 9 hours. The poppy has a flower, so it shows no lock.
  const locks = (seconds: number) =>
    flowerBookEntries([testPlant("1:1", 1, "poppy")], seconds).flatMap(({ lock }) =>
      lock ? `${lock.reached}/${lock.hours}` : [],
    );
  expect(locks(35_999)).toEqual(["9/10", "9/35", "9/50", "9/75", "9/100"]);
  expect(locks(75 * 3600)).toEqual(["75/100"]);
});
