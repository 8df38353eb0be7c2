/*
 * Checks which consequence, round count and saved minutes are chosen when a session is stopped.
 * Each row changes a few fields of one ordinary cycle, and toMatchObject compares only the fields
 * that the row names.
 */
import { stopSessionSummary } from "./stopSessionSummary";

/**
 * The second of four rounds, with one completed and 25 minutes saved.
 */
const cycle = {
  completedRounds: 1,
  currentRound: 2,
  totalRounds: 4,
  isOpenTimer: false,
  isRoundWaiting: false,
  savedFocusMinutes: 25,
};

// The last break has 4 of 4 rounds completed and ends the cycle; the open timer's break has 0 of 2
// and does not.
test.each([
  ["a round", "focus", {}, { consequence: "focus", showRounds: true, savedMinutes: 25 }],
  ["a break", "break", {}, { consequence: "break", showRounds: true }],
  ["the wait for the next round", "focus", { isRoundWaiting: true }, { consequence: "break" }],
  ["the last break", "break", { completedRounds: 4, currentRound: 4 }, { consequence: "cycleDone" }],
  ["a single round", "focus", { totalRounds: 1 }, { showRounds: false }],
  ["nothing saved yet", "focus", { savedFocusMinutes: 0.5 }, { savedMinutes: null }],
  ["the open timer", "focus", { isOpenTimer: true }, { consequence: "open", showRounds: false }],
  [
    "a break of the open timer, which counts no completed rounds",
    "break",
    { isOpenTimer: true, completedRounds: 0, currentRound: 1, totalRounds: 2 },
    { consequence: "break", showRounds: false },
  ],
] as const)("stopping in %s", (_name, phase, changes, expected) => {
  expect(stopSessionSummary(phase, { ...cycle, ...changes })).toMatchObject(expected);
});
