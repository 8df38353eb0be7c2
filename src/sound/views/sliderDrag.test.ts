/*
 * Checks how a touch is told apart as tap, drag or scroll, and which levels a slider then shows
 * and reports. A fake slider measures at once and records both kinds of call, while fake timers
 * decide when a frame comes.
 */
import { classifySliderDrag, createSliderTouch } from "./sliderDrag";

test.each([
  [5, 2, "pending"],
  [6, 5, "horizontal"],
  [-6, 5, "horizontal"],
  [6, 6, "vertical"],
] as const)("a touch that moved by %i and %i is %s", (dx, dy, drag) => {
  expect(classifySliderDrag(dx, dy)).toBe(drag);
});

function createSlider() {
  const shown: number[] = [];
  const reported: number[] = [];
  const touch = createSliderTouch();
  touch.connect({
    // With this track, window position 150 means (150 - 100) / 200 = 0.25.
    measure: (done) => done({ left: 100, width: 200 }),
    show: (level) => shown.push(level),
    report: (level) => reported.push(level),
  });
  return { touch, shown, reported };
}

beforeEach(() => jest.useFakeTimers());

test("a tap sets the level where the finger came down", () => {
  const { touch, reported } = createSlider();
  touch.begin();
  touch.move(155, 5, 2);
  touch.release(150);
  expect(reported).toEqual([0.25]);
});

test("a drag shows every movement, reports once in a frame, and last of all where it ended", () => {
  const { touch, shown, reported } = createSlider();
  touch.begin();
  touch.move(110, 10, 0);
  touch.move(140, 40, 0);
  // Ignored because a drag is under way, so 0.9 is missing from both lists.
  touch.follow(0.9);
  jest.advanceTimersByTime(17);
  touch.move(200, 100, 0);
  touch.move(999, 899, 0);
  // Cancels the waiting frame and reports 1 directly; 0.5 was shown but replaced before any frame
  // could report it.
  touch.release(100);
  jest.advanceTimersByTime(100);
  expect(shown).toEqual([0.05, 0.2, 0.5, 1]);
  expect(reported).toEqual([0.2, 1]);
});

test("a vertical touch stays with the list, also when it turns aside", () => {
  const { touch, shown, reported } = createSlider();
  touch.begin();
  touch.move(100, 2, 9);
  // Mostly sideways by now, but the first move has already settled the direction.
  touch.move(250, 150, 9);
  touch.release(100);
  expect([shown, reported]).toEqual([[], []]);
});
