/*
 * Samples the ring, the inhale count and the line index at chosen moments, then checks the cue
 * thresholds and that texts and times match in number.
 */
import { appStrings } from "@/core/texts/appStrings";
import {
  QUICK_MOOD_PLANS,
  QUICK_MOODS,
  quickGuidanceThresholds,
  quickInhaleCount,
  quickLineIndex,
  quickRingLevel,
  quickRingOpacity,
} from "./quickMoodPlans";

// Several rows sit at an edge: the first inhale counts from 20,650 ms, so 20,649 still gives 0. At
// 22,650 the delayed time is 22,500, halfway through the move from 20,500 to 24,500, hence 0.5.
test.each([
  ["anxious", 1499, 0, 0, 0, -1],
  ["anxious", 16_900, 0, 0.5, 0, 3],
  ["anxious", 20_649, 0, 1, 0, 3],
  ["anxious", 22_650, 0.5, 1, 1, 3],
  ["anxious", 34_250, 0.8, 1, 2, 5],
  ["anxious", 43_600, 0, 0.5, 3, 7],
  ["anxious", 51_200, 0, 0, 3, 8],
  ["scattered", 45_000, -0.485, 1, 1, 7],
  ["lowEnergy", 36_650, 1.15, 1, 3, 9],
] as const)("%s at %i ms", (mood, ms, level, opacity, breaths, line) => {
  expect(quickRingLevel(mood, ms)).toBeCloseTo(level);
  expect(quickRingOpacity(mood, ms)).toBeCloseTo(opacity);
  expect([quickInhaleCount(mood, ms), quickLineIndex(mood, ms)]).toEqual([breaths, line]);
});

test("the bowl waits for the longer ending", () => {
  expect(quickGuidanceThresholds("anxious", false)[2]).toBeCloseTo(0.9233);
  expect(quickGuidanceThresholds("anxious", true)[2]).toBeCloseTo(0.95);
});

test.each(QUICK_MOODS)("every line of %s has its time", (mood) => {
  expect(appStrings.mentalExercises.quick.lines[mood]).toHaveLength(QUICK_MOOD_PLANS[mood].linesAtMs.length);
});
