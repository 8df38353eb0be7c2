/*
 * Pins down how a finished round gets its flower. One table covers the conditions that a round
 * meets, another the exact draws for fixed ids, and the last tests cover the rules for a new
 * garden, repeats and hours. Since chance depends on the id, the expected species are exact and do
 * not vary between runs.
 */
import { chooseFlower } from "./chooseFlower";
import { type FlowerSpecies, GARDEN_SPECIES, type RareCondition } from "./flowerSpecies";
import type { GrowthPlant } from "./growthPlant";
import { type FlowerCompletion, metConditions } from "./metConditions";
import { testPlant } from "./testGarden";

// The clock goes forward on 24 April, at midnight.
const on = (day: number) => new Date(2026, 3, day, 10).getTime();
const TODAY = 25;
/**
 * By default a round of 25 minutes that is neither calm nor the last of its cycle, so a row has to
 * name just what matters to it.
 */
const completion = (more: Partial<FlowerCompletion> = {}): FlowerCompletion => ({
  id: "90:1",
  cycleSeed: 90,
  round: 1,
  completedAt: on(TODAY),
  durationSeconds: 1500,
  kind: "structured",
  final: false,
  calm: false,
  ...more,
});
const gardenOf = (species: FlowerSpecies[], day = TODAY) =>
  species.map((each, index) => testPlant(`1:${index + 1}`, on(day), each));
/**
 * One flower a day, ending yesterday: daysBefore(2) gives days 23 and 24, which makes today the
 * third day.
 */
const daysBefore = (count: number) =>
  Array.from({ length: count }, (_, index) => testPlant(`${index + 1}:1`, on(TODAY - count + index)));
/**
 * These rounds last a minute, so they add calm or complete a cycle without bringing the garden
 * near the focus conditions.
 */
const calm = (id: string, more: Partial<GrowthPlant> = {}) =>
  testPlant(id, on(TODAY), "rose", { calm: true, durationSeconds: 60, ...more });
const calmCycle = [calm("5:1"), calm("5:2"), calm("5:3"), calm("5:4", { fullCycle: true })];

// Several rows sit on either side of a limit: three days away bring nothing and four do, and two
// rounds of 3600 seconds make the 7200 of a focus day. In the row over two cycles, 4 + 1 + 1 calm
// rounds make six, and the extra flower between them does not break the run.
test.each<[string, GrowthPlant[], Partial<FlowerCompletion>, RareCondition[]]>([
  ["a cycle of one round", [], { final: true }, []],
  ["a whole cycle", [calm("90:1")], { round: 2, final: true }, ["fullCycle"]],
  ["a cycle with a skipped round", [calm("90:1")], { round: 3, final: true, calm: true }, []],
  [
    "a second whole cycle",
    [...calmCycle, calm("90:1")],
    { round: 2, final: true },
    ["fullCycle", "doubleCycle"],
  ],
  [
    "a whole cycle after one of a single round",
    [calm("5:1", { fullCycle: true }), calm("90:1")],
    { round: 2, final: true },
    ["fullCycle"],
  ],
  ["three calm rounds", [calm("90:1"), calm("90:2")], { round: 3, calm: true }, ["calmStreak"]],
  [
    "six calm rounds over two cycles",
    [...calmCycle, calm("5:4:extra", { calm: false }), calm("90:1")],
    { round: 2, calm: true },
    ["calmSix"],
  ],
  ["five calm rounds", calmCycle, { calm: true }, []],
  [
    "six, but the first cycle was not whole",
    [...calmCycle.slice(0, 3), calm("5:4"), calm("90:1")],
    { round: 2, calm: true },
    [],
  ],
  ["45 minutes", [], { durationSeconds: 2700 }, ["longRound"]],
  [
    "two hours in a day",
    [calm("5:1", { durationSeconds: 3600 })],
    { durationSeconds: 3600 },
    ["longRound", "focusDay", "hourRound"],
  ],
  ["three days since the last flower", gardenOf(["rose"], TODAY - 3), {}, []],
  ["four days", gardenOf(["rose"], TODAY - 4), {}, ["returned"]],
  [
    "yesterday's intention",
    [testPlant("1:1", on(TODAY - 1), "rose", { intentionText: "Unit  3" })],
    { intentionText: " unit 3 " },
    ["intention"],
  ],
  ["today's intention", [calm("5:1", { intentionText: "جبر" })], { intentionText: "جبر" }, []],
  ["a third day", daysBefore(2), {}, ["dayStreak"]],
  ["its second flower", [...daysBefore(2), calm("5:1")], {}, []],
  ["a thirteenth day", daysBefore(12), {}, ["dayStreak", "weekStreak"]],
  ["a fourteenth day", daysBefore(13), {}, ["dayStreak", "weekStreak", "fortnight"]],
])("the conditions of %s", (_name, plants, more, conditions) => {
  // The order is compared too, because chooseFlower takes the first condition whose species is
  // still missing.
  expect(metConditions(plants, completion(more))).toEqual(conditions);
});

// Worked out apart from this code: the colour; the species later in a day, for its first flower, and with two rare repeats at stake.
test.each([
  ["100:1", "light", "daisy", "tulip", "tulip"],
  ["101:1", "pearl", "narcissus", "narcissus", "morning_glory"],
  ["102:1", "light", "tulip", "tulip", "daisy"],
  ["101:1", "pearl", "narcissus", "narcissus", "morning_glory"],
  ["111:1", "light", "jasmine", "daisy", "orchid"],
  ["136:1", "light", "jasmine", "jasmine", "lotus"],
])("the draws for %s follow in their order", (id, color, later, first, withRepeats) => {
  // Four flowers are enough for the garden not to count as young, and the rare species at stake
  // are already among them, so a condition can only bring a repeat.
  const species: FlowerSpecies[] = ["jasmine", "rose", "orchid", "lotus"];
  const choose = (day: number, conditions: RareCondition[]) =>
    chooseFlower(gardenOf(species, day), completion({ id }), conditions).look;
  expect(choose(TODAY, [])).toEqual({ species: later, color, dew: false });
  expect(choose(TODAY - 1, []).species).toBe(first);
  // The chance of a repeat costs a draw even when it fails, which moves the species draw on by
  // one: 102:1 goes from tulip to daisy.
  expect(choose(TODAY - 1, ["longRound", "returned"]).species).toBe(withRepeats);
  // What has bloomed today is not repeated, and costs no draw.
  expect(choose(TODAY, ["longRound", "returned"]).species).toBe(later);
});

test("the first flower is a plain jasmine, and after it the first condition of a new rare species wins", () => {
  // This round meets rare conditions and is calm, yet an empty garden returns the default look
  // before either is considered.
  const hour = completion({ durationSeconds: 3600, calm: true });
  expect(chooseFlower([], hour)).toEqual({
    look: { species: "jasmine", color: "light", dew: false },
    reason: null,
  });
  expect(chooseFlower(gardenOf(["jasmine"]), hour)).toMatchObject({
    look: { species: "orchid", dew: true },
    reason: "longRound",
  });
  // The orchid of longRound is already found, so the choice passes on to the next condition with a
  // missing species.
  expect(chooseFlower(gardenOf(["orchid"]), hour).reason).toBe("hourRound");
});

test("a new species is certain in a young garden and after four repeats, and hours open more of them", () => {
  // Three hundred ids give three hundred separate draws, enough to show which species can come up
  // at all.
  const outcomes = (species: FlowerSpecies[], focusSeconds = 0) =>
    new Set(
      Array.from(
        { length: 300 },
        (_, seed) =>
          chooseFlower(gardenOf(species), completion({ id: `${seed}:1`, focusSeconds }), []).look.species,
      ),
    );
  const roses = (count: number) => Array<FlowerSpecies>(count).fill("rose");
  // Three roses are still a young garden, so a fourth cannot come. Four roses hold three repeats,
  // and a rose is possible again. Five hold four repeats, and a new species is due.
  expect([3, 4, 5].map((count) => outcomes(roses(count)).has("rose"))).toEqual([false, true, false]);
  expect(outcomes([...GARDEN_SPECIES, ...roses(4)], 35_999).size).toBe(10);
  // One second more reaches ten hours and opens orange blossom. With the four repeats before it,
  // this one undiscovered species is certain.
  expect([...outcomes([...GARDEN_SPECIES, ...roses(4)], 36_000)]).toEqual(["orange_blossom"]);
});
