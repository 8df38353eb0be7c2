/*
 * Drives the reducer with hand-made times and samples the curves at their edges, so no timers or
 * real clock are needed. Comparisons with toBe also hold the reducer to returning the same record
 * when nothing changes.
 */
import {
  createVisualFocusState,
  visualFocusElapsedMs,
  type VisualFocusEvent,
  visualFocusReducer,
  visualFocusStage,
} from "./visualFocus";
import {
  apertureRadius,
  visualBreathAmount,
  visualBreathCueIndex,
  visualFocusPulse,
  visualFocusRingRadius,
} from "./visualFocusCurves";

/**
 * Folds the events in order, beginning from a ready state.
 */
const after = (...events: VisualFocusEvent[]) => events.reduce(visualFocusReducer, createVisualFocusState());
const start = { type: "start", atMs: 1000 } as const;
const down = (atMs: number) => ({ type: "touch", active: true, atMs }) as const;
const up = (atMs: number) => ({ type: "touch", active: false, atMs }) as const;
const tick = (atMs: number) => ({ type: "tick", atMs }) as const;

test("a touch banks the time, and the minute goes on two seconds after the lift", () => {
  const held = after(start, down(13_000));
  expect(visualFocusReducer(held, tick(99_000))).toBe(held);
  const lifted = visualFocusReducer(held, up(14_000));
  expect(visualFocusReducer(lifted, tick(15_999))).toBe(lifted);
  const resumed = visualFocusReducer(lifted, tick(16_000));
  // The touch banked 13 - 1 = 12 s, and the stretch begun at 16 s adds 5 s. The lift until then
  // adds nothing.
  expect(visualFocusElapsedMs(resumed, 21_000)).toBe(17_000);
  expect(visualFocusReducer(resumed, tick(63_999))).toBe(resumed);
  expect(visualFocusReducer(resumed, tick(64_000))).toMatchObject({ phase: "complete", elapsedMs: 60_000 });
});

test("the finger that starts the minute does not pause it", () => {
  // The start keeps the finger that is already down, and the lift clears it without a pause.
  expect(after(down(900), start, up(1100))).toMatchObject({ phase: "running", touching: false });
});

test("an interruption loses the time, and only a restart leaves it", () => {
  // The last start is ignored, because the phase is no longer ready. No lift follows, so the
  // finger still counts as down after the restart.
  const broken = after(start, down(26_000), { type: "interrupt" }, start);
  expect(broken).toMatchObject({ phase: "interrupted", elapsedMs: 0 });
  expect(visualFocusReducer(broken, { type: "restart" })).toMatchObject({ phase: "ready", touching: true });
});

// At 47 s the breathing is 17 s old: 7 s into breath 2, half-way through the 6 s out-breath. At 60
// s the amount is 0, though the index stays at 3.
test.each([
  [29_999, "arrive", 0, 0],
  [32_000, "breathe", 1, 0.5],
  [34_000, "breathe", 1, 1],
  [40_000, "breathe", 2, 0],
  [47_000, "rest", 2, 0.5],
  [60_000, "rest", 3, 0],
])("at %i ms the stage is %s, in breath %i", (ms, stage, breath, amount) => {
  expect([visualFocusStage(ms), visualBreathCueIndex(ms)]).toEqual([stage, breath]);
  expect(visualBreathAmount(ms)).toBeCloseTo(amount);
});

test("the lens closes, and pulses three times", () => {
  expect([-1, 1 / 6, 0.5].map(apertureRadius)).toEqual([116, 108, 100]);
  expect([0, 0.5, 2].map(visualFocusRingRadius)).toEqual([116, 60, 4]);
  // At 400 ms no pulse is due yet, 15 800 is the exact end of the first, and 60 400 would be a
  // fourth.
  const lit = [400, 15_400, 15_800, 30_400, 45_400, 60_400].filter((ms) => visualFocusPulse(ms).opacity > 0);
  expect(lit).toEqual([15_400, 30_400, 45_400]);
  expect(visualFocusPulse(15_200).offset).toBeCloseTo(6);
});
