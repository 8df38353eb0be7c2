/*
 * Follows a garden through finished rounds, pauses, tags and cycle notes. Rounds are fed to
 * completeGrowth one after another from an empty state, and the tests look at the plants, the
 * flowers waiting to be seen and whether the state survives being written and parsed. A last table
 * covers the stages of a growing plant.
 */
import { completeGrowth, type GrowthCompletion } from "./completeGrowth";
import {
  initialGrowthState,
  markGrowthPaused,
  observeGrowth,
  rememberGrowthCycle,
  tagGrowthPlant,
  waitingFlowers,
} from "./growthState";
import { parseGrowthState } from "./parseGrowthState";
import { plantStage } from "./plantStage";

const round = (more: Partial<GrowthCompletion> = {}): GrowthCompletion => ({
  cycleSeed: 12,
  round: 1,
  final: false,
  completedAt: new Date("2026-03-02T09:25").getTime(),
  durationSeconds: 1500,
  kind: "structured",
  ...more,
});
const grow = (...rounds: Partial<GrowthCompletion>[]) =>
  rounds.map(round).reduce(completeGrowth, initialGrowthState());

// Each row changes the default round 12:1, which is already in the garden. The reopened one lasts
// 2399 seconds in total, which leaves 899 after the first 1500, one short of a flower.
test.each<[string, Partial<GrowthCompletion>]>([
  ["a round that is reported again", {}],
  ["a round without a cycle", { cycleSeed: null }],
  ["a seed that is no whole number", { cycleSeed: 1.5 }],
  ["a round whose number makes no id", { round: 1e21 }],
  ["a time that could not be read again", { round: 2, completedAt: 253_370_764_800_000 }],
  ["a length that is no number", { round: 2, durationSeconds: Number.NaN }],
  ["an open round of 899 seconds", { round: 2, kind: "open", durationSeconds: 899 }],
  ["899 seconds more of a finished round", { reopened: true, durationSeconds: 2399 }],
  ["more of a round that never bloomed", { round: 2, reopened: true, durationSeconds: 4000 }],
])("nothing grows from %s", (_name, more) => {
  const garden = grow({});
  // The very same object must come back, not an equal copy.
  expect(completeGrowth(garden, round(more))).toBe(garden);
});

// The total of 2400 less the first 1500 gives exactly the 900 seconds needed. The report is made
// twice, and the second grows nothing.
test("a quarter of an hour more grows one extra flower, with the first one's intention and tag", () => {
  const more = { reopened: true, durationSeconds: 2400, final: true, tagName: "أخرى" };
  const { plants } = grow({ intentionText: " جبر ", tagColor: "#AABBCC", tagName: "دراسة" }, more, more);
  expect(plants.map(({ id }) => id)).toEqual(["12:1", "12:1:extra"]);
  expect(plants[1]).toMatchObject({
    durationSeconds: 900,
    intentionText: "جبر",
    tagColor: "#AABBCC",
    tagName: "دراسة",
  });
  // The report says final, but an extra flower never closes a cycle.
  expect(plants[1]!.fullCycle).toBeUndefined();
});

test("a pause costs only its own round the dew", () => {
  const paused = completeGrowth(markGrowthPaused(grow({}), "12:2"), round({ round: 2 }));
  const skipped = completeGrowth(markGrowthPaused(paused, "12:3"), round({ round: 4 }));
  // The first flower is calm but has no dew, as it takes the default look. The pause marked for
  // 12:3 does not touch 12:4, and growing 12:4 clears it.
  expect(skipped.plants.map(({ calm, look }) => [calm, look.dew])).toEqual([
    [true, false],
    [false, false],
    [true, true],
  ]);
  expect(skipped).toMatchObject({ pausedRound: null, active: { id: "12:4", stage: 4 } });
});

test("only flowers of the latest cycle wait to be seen", () => {
  // The seed 123 begins with the digits of 12, so comparing bare prefixes would wrongly keep its
  // flower waiting.
  const waiting = waitingFlowers(grow({ cycleSeed: 123 }, {}, { round: 2 }));
  expect(waiting.map(({ id }) => id)).toEqual(["12:1", "12:2"]);
});

test("whatever the operations are given, the garden can be read again", () => {
  // The emoji takes two code units, the 240th and 241st. A cut at 240 would split it, so the
  // expected text stops after 239 letters.
  const long = `${"ن".repeat(239)}🌸 and more`;
  let garden = grow({ intentionText: long, tagColor: "#abc", tagName: "   " }, { round: 2 });
  garden = tagGrowthPlant(garden, "12:1", { color: "red", name: ` ${"و".repeat(90)}` });
  garden = tagGrowthPlant(garden, "12:2", { color: "#112233", name: " دراسة " });
  garden = rememberGrowthCycle(garden, 12, { title: long, outcome: "unable" });
  // An unknown outcome leaves the earlier one in place, and the negative seed below adds no cycle.
  garden = rememberGrowthCycle(garden, 12, { outcome: "lost" as never });
  garden = rememberGrowthCycle(garden, -3, { summaryDismissed: true });
  garden = markGrowthPaused(observeGrowth(observeGrowth(garden, "null:1", 2), "12:3", 5 as never), "1.5:1");

  expect(parseGrowthState(JSON.stringify(garden))).toEqual(garden);
  expect(garden.cycles).toEqual({ 12: { title: "ن".repeat(239), outcome: "unable" } });
  expect(garden.plants.map(({ tagColor, tagName }) => [tagColor, tagName])).toEqual([
    [undefined, "و".repeat(80)],
    ["#112233", "دراسة"],
  ]);
});

// With a length of 1500 even 9000 seconds stay at stage 3, since the flower opens on completion.
// Without a length, 900 seconds reach stage 4.
test.each([
  [299, 1500, 1],
  [300, 1500, 2],
  [975, 1500, 3],
  [9000, 1500, 3],
  [900, 0, 1],
  [Number.NaN, null, 1],
  [300, null, 2],
  [600, null, 3],
  [900, null, 4],
])("after %d of %s seconds the plant is at stage %d", (elapsed, duration, stage) => {
  expect(plantStage(elapsed, duration)).toBe(stage);
});
