/*
 * Runs the scheduler on fake timers and notes the clock second at which a pause is granted, first
 * with one late timer, then across withdrawing and arming again.
 */
import { createRecallScheduler } from "./recallScheduler";

/** A round whose pauses lie at 323, 671 and 1,075 seconds. */
function runRound(fromSeconds: number) {
  jest.useFakeTimers({ now: fromSeconds * 1000 });
  const played: number[] = [];
  const arm = createRecallScheduler(
    async (isWanted) => isWanted() && played.push(Math.floor(Date.now() / 1000)),
  );
  // As on a phone that sleeps, the timer's reading stands still.
  const start = () =>
    arm({ seed: 1, durationSeconds: 1500, pacing: "memorize", getElapsedSeconds: () => fromSeconds });
  return { played, start };
}

test.each([
  ["from the start", 0, 0, [323, 671, 1075]],
  ["reopened later", 700, 0, [1075]],
  ["a little late", 0, 2999, [325, 671, 1075]],
  ["too late", 0, 3001, [671, 1075]],
  ["late past the next one", 0, 500_000, [1075]],
])("%s", async (_case, fromSeconds, lateMs, expected) => {
  const { played, start } = runRound(fromSeconds);
  start();
  // Moves the clock but not the timers, so the first one fires late: 2999 ms make 323 into
  // 325.999, noted as 325, while 3001 ms exceed the tolerance.
  jest.setSystemTime(Date.now() + lateMs);
  await jest.advanceTimersByTimeAsync(1_500_000);
  expect(played).toEqual(expected);
});

test("armed anew it repeats no pause, and withdrawn it plays none", async () => {
  const { played, start } = runRound(0);
  const withdraw = start();
  await jest.advanceTimersByTimeAsync(323_000);
  withdraw();
  // The elapsed reading is still 0 here, so only the scheduler's own memory keeps 323 from being
  // played twice.
  const withdrawAgain = start();
  await jest.advanceTimersByTimeAsync(400_000);
  withdrawAgain();
  await jest.advanceTimersByTimeAsync(900_000);
  expect(played).toEqual([323, 671]);
});
