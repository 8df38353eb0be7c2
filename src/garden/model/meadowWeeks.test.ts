/*
 * Checks how the meadow moves from week to week, with plants given in the order of their bloom.
 * The first tests run against a memory of the week from Saturday, 1 June 2024, the next lists past
 * weeks, and the last replays arrivals in a meadow of limited size.
 */
import type { WeekStartDay } from "@/core/time/weeks";
import { initialMeadowMemory, presentMeadowWeek } from "./meadowMemory";
import { meadowTurnover } from "./meadowTurnover";
import { currentMeadow, pastMeadowWeeks } from "./meadowWeeks";
import { testPlant } from "./testGarden";

const bloomed = (...times: string[]) =>
  times.map((time, index) => testPlant(`1:${index + 1}`, `2024-${time}`));
const fromSaturday = presentMeadowWeek(initialMeadowMemory(), "2024-06-01", 6);

test.each<[string, WeekStartDay, string, string, boolean]>([
  ["06-07T23:59", 6, "2024-06-01", "2024-06-08", false],
  ["06-08T00:01", 6, "2024-06-08", "2024-06-15", true],
  ["06-07T12:00", 1, "2024-06-01", "2024-06-08", false],
  ["06-08T12:00", 1, "2024-06-08", "2024-06-10", true],
  ["06-11T12:00", 0, "2024-06-09", "2024-06-16", true],
])(
  "a flower at %s, with weeks from day %d, has the meadow from %s until %s",
  (time, weekStartDay, week, until, newWeek) => {
    // The first flower opens the remembered week, so it stays in view until the second one blooms
    // on or after 8 June. With weeks from Monday, a flower of 8 June has its own week from 3 June,
    // which would overlap the remembered one; the new meadow therefore starts on 8 June and is cut
    // short on 10 June.
    const plants = bloomed("06-01T00:00", time);
    expect(currentMeadow({ plants, memory: fromSaturday, weekStartDay })).toMatchObject({
      week,
      until,
      newWeek,
      plants: newWeek ? [plants[1]] : plants,
    });
  },
);

test("the pot's flower decides the week, but does not stand in it", () => {
  const request = { plants: bloomed("06-01T09:00", "06-09T09:00"), memory: fromSaturday, excludeId: "1:2" };
  expect(currentMeadow({ ...request, weekStartDay: 6 })).toMatchObject({ week: "2024-06-08", plants: [] });
});

test("past weeks come newest first, and end where the meadow begins", () => {
  const plants = bloomed("05-26T00:00", "06-01T23:59", "06-02T00:00", "06-08T09:00");
  const weeks = (before: string | null) =>
    pastMeadowWeeks(plants, 0, before).map((past) => [past.week, past.plants.length]);
  // Weeks run from Sunday here, so one minute past 23:59 on 1 June a new group begins.
  expect(weeks(null)).toEqual([
    ["2024-06-02", 2],
    ["2024-05-26", 2],
  ]);
  // 8 June is a Saturday inside the week of 2 June, so that week is cut after 7 June and loses one
  // flower.
  expect(weeks("2024-06-08")).toEqual([
    ["2024-06-02", 1],
    ["2024-05-26", 2],
  ]);
  expect(weeks("2024-05-26")).toEqual([]);
});

test.each([
  [3, { kindOf: (flower: string) => flower[0] }, "tulip rose2 iris", "rose1"],
  [3, undefined, "tulip rose2 iris", "rose1"],
  [2, undefined, "rose2 iris", "tulip"],
  [2.5, undefined, "", undefined],
])("in a meadow for %d, a flower gives way to the last one", (capacity, rule, left, gone) => {
  const { flowers, turns } = meadowTurnover(["rose1", "tulip", "rose2", "iris"], capacity, rule);
  expect(flowers.join(" ")).toBe(left);
  expect(turns.at(-1)).toEqual({ plant: "iris", replaces: gone ?? null });
});
