/*
 * Checks the break lengths of the open timer: what is suggested, what is offered and what is
 * accepted.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { getOpenBreakChoices, getSuggestedOpenBreakMinutes, startOpenTimerBreak } from "./openTimer";
import { createInitialState } from "./timerState";

const calm = createVererazuSettings("calm");

// 89 minutes give 17.8, rounded to 20. For 95 a fifth would also round to 20; the 25 is the
// longest break, suggested once the focus goal is reached.
test.each([
  [10, 5],
  [50, 10],
  [89, 20],
  [95, 25],
])("%i focused minutes suggest a break of %i", (focused, suggested) => {
  expect(getSuggestedOpenBreakMinutes(focused * 60, calm)).toBe(suggested);
});

test("a break keeps to 1 to 30 minutes, and the suggestion is among the choices", () => {
  const lengths = [0, 7.6, 45].map(
    (minutes) => startOpenTimerBreak(createInitialState(calm), minutes).phaseDurationSeconds,
  );
  expect(lengths).toEqual([60, 480, 1800]);
  expect(getOpenBreakChoices(25)).toEqual([5, 10, 15, 20, 25]);
  expect(getOpenBreakChoices(10)).toEqual([5, 10, 15, 20]);
});
