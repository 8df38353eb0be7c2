/*
 * Checks how a phase that ended in the past is led forward to the present, and until when a timer
 * stays busy without the user. The clock is a fixed NOW handed in as an argument, so the results
 * do not depend on when the tests run. Expected times are minutes counted from the end of the
 * starting phase.
 */
import { type VererazuSettings, createVererazuSettings } from "@/core/preferences/timerSettings";
import { resolveElapsedStructuredPhases, timerBusyUntil } from "./phaseResolution";
import { type TimerPhase, type TimerState, createInitialState } from "./timerState";

const MINUTE = 60_000;
const NOW = Date.parse("2026-03-05T10:00:00Z");

function cycle(changes: Partial<VererazuSettings> = {}): VererazuSettings {
  return { ...createVererazuSettings("balanced"), ...changes };
}

function running(phase: TimerPhase, currentRound: number, settings: VererazuSettings): TimerState {
  // During a break its round is already finished, during focus it is not: round 2 has one finished
  // round in focus and two in the break.
  const finished = phase === "focus" ? currentRound - 1 : currentRound;
  return {
    ...createInitialState(settings),
    currentRound,
    phase,
    focusRoundProgresses: Array<number>(finished).fill(1),
    status: "running",
  };
}

// Round 2 runs from 40 to 15 minutes before NOW, its break until 10 before. Round 3 has then used
// 10 of its 25 minutes, which leaves 900 seconds.
test("a break that ended long ago leads through the rounds that began by themselves", () => {
  const settings = cycle({ autoStartFocusRounds: true });
  const result = resolveElapsedStructuredPhases(
    running("shortBreak", 1, settings),
    settings,
    NOW - 40 * MINUTE,
    NOW,
  );
  expect(result.completedAutoFocusRounds).toEqual([
    { completedAt: NOW - 15 * MINUTE, nextPhase: "shortBreak", plannedDurationSeconds: 1500 },
  ]);
  expect(result.activeAutoFocusDurationSeconds).toBe(1500);
  expect(result.state).toMatchObject({ phase: "focus", currentRound: 3, status: "running" });
  expect(result.state.remainingSeconds).toBe(900);
  expect(result.endsAt).toBe(NOW + 15 * MINUTE);
});

test.each([
  {
    name: "stops at the next cycle, however late it is",
    settings: cycle({ autoStartFocusRounds: true }),
    phase: "focus" as const,
    round: 1,
    autoRounds: 3,
    // Three more rounds and three breaks after the first round.
    cycleCompletedAt: 3 * 25 + 3 * 5,
  },
  {
    name: "waits after the break without auto start",
    settings: cycle(),
    phase: "focus" as const,
    round: 2,
    autoRounds: 0,
    cycleCompletedAt: null,
  },
  {
    name: "ends the cycle with the long break",
    settings: cycle({ longBreakMinutes: 20 }),
    phase: "focus" as const,
    round: 4,
    autoRounds: 0,
    cycleCompletedAt: 20,
  },
])("a night away: $name", ({ settings, phase, round, autoRounds, cycleCompletedAt }) => {
  // Ten hours are longer than a whole cycle, so a result that still counted down would show that
  // the timer had run on past its stopping point.
  const endedAt = NOW - 600 * MINUTE;
  const result = resolveElapsedStructuredPhases(running(phase, round, settings), settings, endedAt, NOW);
  expect(result.endsAt).toBeNull();
  expect(result.state).toMatchObject({ phase: "focus", status: "idle", remainingSeconds: 1500 });
  expect(result.completedAutoFocusRounds).toHaveLength(autoRounds);
  expect(result.cycleCompletedAt).toBe(
    cycleCompletedAt === null ? null : endedAt + cycleCompletedAt * MINUTE,
  );
  // A new cycle starts over at round 1 without progress; otherwise the next round follows and the
  // finished ones are kept.
  const isNewCycle = cycleCompletedAt !== null;
  expect(result.state.currentRound).toBe(isNewCycle ? 1 : round + 1);
  expect(result.state.focusRoundProgresses).toHaveLength(isNewCycle ? 0 : round);
});

test.each([
  ["without auto start, the end of the break", cycle(), 5],
  ["with auto start, the end of the cycle", cycle({ autoStartFocusRounds: true }), 5 + 25 + 5 + 25],
  [
    "with auto start and a long break, its end",
    cycle({ autoStartFocusRounds: true, longBreakMinutes: 15 }),
    5 + 25 + 5 + 25 + 15,
  ],
])("a running second round is busy until: %s", (_, settings, minutes) => {
  // NOW is the end of round 2. With auto start, break, round 3, break and round 4 follow, 60
  // minutes in total, and a long break of 15 makes it 75.
  const state = running("focus", 2, settings);
  expect(timerBusyUntil(state, settings, NOW)).toBe(NOW + minutes * MINUTE);
  // A paused timer has no end, so there is no time until which it is busy.
  expect(timerBusyUntil({ ...state, status: "paused" }, settings, null)).toBeNull();
});
