/*
 * Drives the minute through its public methods with fake timers, and reads back its state, the
 * haptics played and the calls to the focus timer. Each test starts from a mood just chosen under
 * given surroundings.
 */
import { playedHaptics } from "@/platform/haptics.fake";
import { createQuickMinute, type QuickSurroundings } from "./quickMinute";

function choose(around: Partial<QuickSurroundings> = {}) {
  jest.useFakeTimers();
  // The list is shared by the tests, so it is emptied in place.
  playedHaptics.length = 0;
  const toggleFocusSession = jest.fn();
  const minute = createQuickMinute({ pausePlayback() {}, toggleFocusSession });
  // Each call replaces all the surroundings, so a bare follow() means files ready, room in front
  // and no round.
  const follow = (change: Partial<QuickSurroundings> = {}) =>
    minute.follow({ readyMood: "anxious", isSeen: true, isRoundRunning: false, ...change });
  // Must come before the choice, because a new minute assumes that nothing is ready.
  follow(around);
  minute.choose("anxious");
  return { ...minute, follow, toggleFocusSession, now: minute.state.get };
}

test("it runs exactly a minute across pauses, marks each inhale once, and is left for the picker", () => {
  const minute = choose();
  jest.advanceTimersByTime(21_100);
  minute.leave();
  jest.advanceTimersByTime(90_000);
  expect(minute.now()).toMatchObject({ running: false, elapsedMs: 21_100 });
  minute.start();
  // 38,900 ms remain, so the tick at 39,000 ends the minute and the clock is capped at 60,000. The
  // first inhale, at 20,650, was marked before the pause and is not marked again.
  jest.advanceTimersByTime(50_000);
  expect(minute.now()).toMatchObject({ running: false, elapsedMs: 60_000 });
  expect(playedHaptics).toEqual(["segment-tick", "segment-tick", "segment-tick", "confirm"]);
  minute.leave();
  expect(minute.now()).toMatchObject({ mood: null, elapsedMs: 0 });
});

test("a download that ends in the background starts the minute only on the return", () => {
  const minute = choose({ readyMood: "scattered" });
  minute.follow({ isSeen: false });
  expect(minute.now()).toMatchObject({ running: false, pendingStart: true });
  minute.follow();
  expect(minute.now()).toMatchObject({ running: true, pendingStart: false });
});

test("it asks before it pauses a round, and starts once the round stands", () => {
  const minute = choose({ isRoundRunning: true });
  minute.confirmRoundPause();
  // The first confirmation closed the question, so the second does nothing; a second toggle could
  // start the round again.
  minute.confirmRoundPause();
  expect([minute.now().running, minute.toggleFocusSession.mock.calls.length]).toEqual([false, 1]);
  minute.follow();
  expect(minute.now().running).toBe(true);
});

test("when the round ended under the question, confirming leaves the timer alone", () => {
  const minute = choose({ isRoundRunning: true });
  // The round's end alone starts nothing, because the question still awaits its answer.
  minute.follow();
  expect(minute.now()).toMatchObject({ running: false, isAsking: true });
  minute.confirmRoundPause();
  expect([minute.now().running, minute.toggleFocusSession.mock.calls.length]).toEqual([true, 0]);
});
