/*
 * Times how the timer goes through a whole cycle of rounds that are long over. `catchUp` makes a
 * first round that is still running, resolves everything after it in one call and throws if the
 * number of rounds is wrong. The longest cycle comes first, while the code is not yet warmed up,
 * and the repeated cycles of 200 follow.
 */
import { VERERAZU_LIMITS, createVererazuSettings } from "@/core/preferences/timerSettings";
import { resolveElapsedStructuredPhases } from "@/timer/engine/phaseResolution";
import { createInitialState } from "@/timer/engine/timerState";
import { median, print } from "./figures";

const RUNS = 41;

/** Milliseconds to go through a cycle of so many rounds that ended long ago. */
function catchUp(rounds: number): number {
  const settings = {
    ...createVererazuSettings("balanced"),
    autoStartFocusRounds: true,
    roundsBeforeLongBreak: rounds,
  };
  const firstRound = { ...createInitialState(settings), status: "running" as const };
  const now = Date.now();
  const start = performance.now();
  // Allows an hour for each round, so 200 rounds began 200 hours ago.
  const result = resolveElapsedStructuredPhases(firstRound, settings, now - rounds * 3_600_000, now);
  const time = performance.now() - start;
  // The first round was already running and did not start by itself, so 200 rounds leave 199 in
  // the list.
  const caughtUp = 1 + result.completedAutoFocusRounds.length;
  if (caughtUp !== rounds) throw new Error(`Caught up with ${caughtUp} rounds instead of ${rounds}`);
  return time;
}

const longest = VERERAZU_LIMITS.roundsBeforeLongBreak.max;
const first = catchUp(longest);
const times = Array.from({ length: RUNS }, () => catchUp(200));
console.log("\nTimer: catching up with rounds that ended while the app was closed");
print("200 rounds (aim: under 5 ms)", `${median(times).toFixed(2)} ms`);
print(`the longest cycle (${longest}), just after the start`, `${first.toFixed(2)} ms`);
