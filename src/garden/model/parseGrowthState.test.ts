/*
 * Pins down which gardens the parser rejects, with which message, and what it quietly settles
 * instead.
 */
import { parseGrowthValue } from "./parseGrowthState";
import { testGarden, testPlant } from "./testGarden";

const plant = testPlant("1:1", "2026-03-02T09:00");
const withPlant = (fields: object) => ({ plants: [{ ...plant, ...fields }] });

test.each<[object, string]>([
  [{ version: 4 }, "Invalid focus growth"],
  [{ plants: [plant, plant] }, "Invalid focus growth"],
  [{ plants: [null] }, "Invalid focus growth"],
  [withPlant({ id: "1:1:more" }), "Invalid focus growth"],
  [withPlant({ completedAt: "5" }), "Invalid focus growth"],
  [{ active: { id: "1:1", stage: 5 } }, "Invalid focus growth"],
  [{ display: "large", cycles: [] }, "Invalid focus growth"],
  [{ cycles: { first: {} } }, "Invalid growth memory"],
  [{ cycles: { 1: { outcome: "lost" } } }, "Invalid growth memory"],
  [withPlant({ intentionText: null, look: null }), "Invalid growth memory"],
  [withPlant({ durationSeconds: 0 }), "Invalid growth memory"],
  [withPlant({ look: { species: "ROSE", color: "alt", dew: true } }), "Invalid flower look"],
  [withPlant({ fullCycle: false }), "Invalid flower look"],
  [{ unseen: null }, "Invalid flower look"],
])("%j fails with %s", (change, message) => {
  // The message also shows the order of the checks: the plant whose `intentionText` and `look` are
  // both null is reported as a memory failure, because memory is checked before looks.
  expect(() => parseGrowthValue({ ...testGarden([plant]), ...change })).toThrow(new Error(message));
});

test("keeps what it doesn't know, and settles what does no harm", () => {
  const stored = {
    ...testGarden([]),
    ...withPlant({ scent: "sweet" }),
    weather: "fine",
    unseen: ["1:1", "9:9"],
    focusSeconds: 12.7,
    meadow: { week: "2024-02-30", weekStartDay: 0, arrivalLineSaid: "true", keptLineSaid: true },
  };
  // `9:9` goes because no plant has that id. 30 February is no date, so the valid `weekStartDay`
  // of 0 is dropped along with it, and the text "true" doesn't count as true. The unknown `scent`
  // and `weather` survive.
  expect(parseGrowthValue(stored)).toEqual({
    ...stored,
    unseen: ["1:1"],
    focusSeconds: 12,
    meadow: { week: null, weekStartDay: null, arrivalLineSaid: false, keptLineSaid: true },
  });
});
