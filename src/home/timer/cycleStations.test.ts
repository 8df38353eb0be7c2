/*
 * Checks how rounds map to stations, which caption follows a phase and how much of a cycle counts
 * as done. Cases start from an idle-free default, round 1 in running focus with nothing finished,
 * and override what they are about. The captions are compared in their Arabic wording, so a change
 * of text there breaks these tests too.
 */
import { type CycleSnapshot, getCycleProgress, getRhythm, getShortRhythm, getStation } from "./cycleStations";

const plan = { totalRounds: 4, shortBreakMinutes: 5, longBreakMinutes: 15 };

function snapshot(overrides: Partial<CycleSnapshot>): CycleSnapshot {
  return {
    completedRounds: 0,
    currentRound: 1,
    focusRoundProgresses: [],
    phase: "focus",
    phaseProgress: 0,
    status: "running",
    ...overrides,
  };
}

// Each case lists the four stations from round 1 on. 0.9995 lies above the threshold of 0.999 and
// counts as done, while 0.4 stays partial and a skip at 0 leaves no trace.
test.each([
  [
    "the second round",
    { currentRound: 2, completedRounds: 1, focusRoundProgresses: [1] },
    "done current future future",
  ],
  ["a round was skipped", { currentRound: 2, focusRoundProgresses: [0.4] }, "partial current future future"],
  ["skipped at once", { currentRound: 2, focusRoundProgresses: [0] }, "future current future future"],
  [
    "a short break",
    { phase: "shortBreak", currentRound: 2, completedRounds: 2, focusRoundProgresses: [1, 0.9995] },
    "done done future future",
  ],
  [
    "the long break",
    { phase: "longBreak", currentRound: 4, focusRoundProgresses: [0.2] },
    "done done done done",
  ],
] as const)("stations: %s", (_name, state, stations) => {
  const drawn = snapshot(state);
  expect([1, 2, 3, 4].map((round) => getStation(round, drawn)).join(" ")).toBe(stations);
});

test("the caption names what comes next", () => {
  // Resting after round 2 of 4 announces round 3.
  const rest = snapshot({ phase: "shortBreak", currentRound: 2 });
  expect(getShortRhythm(rest, plan)).toBe("ثم الجولة 3");
  // After the last round no next one exists, so the short form equals the long one.
  const long = snapshot({ phase: "longBreak", currentRound: 4 });
  expect(getShortRhythm(long, plan)).toBe(getRhythm(long, plan));
  expect(getRhythm(snapshot({ status: "idle" }), { ...plan, totalRounds: 1 })).toBe("جولة واحدة");
});

test("a running round counts toward the cycle, a break does not", () => {
  // One full round and half of the second give 1.5 of 4, or 0.375; in a break the half is dropped
  // and 0.25 remains.
  const state = { currentRound: 2, focusRoundProgresses: [1], phaseProgress: 0.5 };
  expect(getCycleProgress(snapshot(state), 4)).toBeCloseTo(1.5 / 4);
  expect(getCycleProgress(snapshot({ ...state, phase: "shortBreak" }), 4)).toBeCloseTo(0.25);
});
