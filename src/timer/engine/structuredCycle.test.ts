/*
 * Checks the two moves that reach across phases: going back from a break into its completed round,
 * and starting over after the last round.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { getNextStructuredState, reopenCompletedFocusRound } from "./structuredCycle";
import { createInitialState } from "./timerState";

const settings = createVererazuSettings("balanced");
const firstRound = { ...createInitialState(settings), status: "running" as const };

test("a completed round can be taken up again from its break, a skipped one cannot", () => {
  const completed = { ...getNextStructuredState(firstRound, settings), status: "running" as const };
  // The 1500 seconds of the round plus 300 extra make 1800, of which only the extra is left.
  expect(reopenCompletedFocusRound(completed, 300)).toMatchObject({
    phase: "focus",
    currentRound: 1,
    phaseDurationSeconds: 1800,
    remainingSeconds: 300,
    focusRoundProgresses: [],
    reopenedFocusRound: true,
  });
  const skipped = { ...getNextStructuredState(firstRound, settings, 0.5), status: "running" as const };
  expect(skipped.focusRoundProgresses).toEqual([0.5]);
  expect(reopenCompletedFocusRound(skipped, 300)).toBeNull();
});

test("a new cycle keeps the length chosen on the dial and nothing else", () => {
  // Round 4 is the last one and this preset has no long break, so the cycle is complete; the
  // stored progresses must vanish while the 40 minutes stay.
  const last = {
    ...firstRound,
    currentRound: 4,
    selectedFocusMinutes: 40,
    focusRoundProgresses: [1, 0.5, 1],
  };
  expect(getNextStructuredState(last, settings)).toEqual(createInitialState(settings, 40));
});
