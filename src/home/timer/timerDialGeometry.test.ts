/*
 * Checks the ring's geometry: where the knob stands, how a turning finger changes progress, which
 * touches count and how minutes are rounded. Angles are in degrees and grow clockwise on the
 * screen, because y points down; 270 is the top and 90 the middle of the gap.
 */
import {
  getNextTimerDialProgress,
  getTimerDialKnobPosition,
  isPointNearTimerDialKnob,
  isPointOnTimerDialTrack,
  snapTimerDialMinutes,
  stepTimerDialMinutes,
} from "./timerDialGeometry";

const CENTRE = 150;
const RADIUS = 121.5;

function pointAt(angle: number, distance = RADIUS) {
  const radians = (angle * Math.PI) / 180;
  return { x: CENTRE + distance * Math.cos(radians), y: CENTRE + distance * Math.sin(radians) };
}

test("progress grows from the lower right over the top to the lower left", () => {
  const at = (progress: number) => getTimerDialKnobPosition(progress, CENTRE, RADIUS);
  expect(at(0).x).toBeGreaterThan(CENTRE);
  expect(at(0).y).toBeGreaterThan(CENTRE);
  expect(at(0.5)).toEqual({ x: expect.closeTo(CENTRE), y: expect.closeTo(CENTRE - RADIUS) });
  expect(at(1).x).toBeLessThan(CENTRE);
  expect(at(1).y).toBeCloseTo(at(0).y);
});

test("a finger that goes on past an end holds it there, and counts the short way over the gap", () => {
  // 30 degrees are 0.1 of the 300 degree ring, so 0.02 would fall to -0.08 and is held at 0.
  expect(getNextTimerDialProgress(0.02, 50, 80)).toBe(0);
  expect(getNextTimerDialProgress(0.98, 130, 100)).toBe(1);
  // From 350 to 10 is 20 degrees forward, not 340 back; a growing angle lowers progress.
  expect(getNextTimerDialProgress(0.5, 350, 10)).toBeCloseTo(0.5 - 20 / 300);
  expect(getNextTimerDialProgress(0.5, 10, 350)).toBeCloseTo(0.5 + 20 / 300);
});

// The ring ends at 60 degrees, so 68 lies within the tolerance of 10 and 90 does not. Distances
// must lie between 107 and 151.5.
test.each([
  ["the top of the ring", pointAt(270), true],
  ["just inside the gap", pointAt(68), true],
  ["the middle of the gap", pointAt(90), false],
  ["the plate", pointAt(270, 100), false],
  ["far outside", pointAt(270, RADIUS + 31), false],
])("a touch on %s", (_place, point, isOnTrack) => {
  expect(isPointOnTimerDialTrack(point, CENTRE, 107, RADIUS + 30, 10)).toBe(isOnTrack);
});

test("the knob is caught also from inside the gap", () => {
  // At progress 0 the knob stands at 60 degrees. A touch at 74 is about 30 away, within the reach
  // of 38; one at 90 is about 63 away.
  expect(isPointNearTimerDialKnob(pointAt(74), 0, CENTRE, RADIUS, 38)).toBe(true);
  expect(isPointNearTimerDialKnob(pointAt(90), 0, CENTRE, RADIUS, 38)).toBe(false);
});

test("minutes are whole, keep within the range, and give way only after half a step", () => {
  expect(snapTimerDialMinutes(25.4, 25, 5, 60)).toBe(25);
  expect(snapTimerDialMinutes(25.6, 25, 5, 60)).toBe(26);
  expect(snapTimerDialMinutes(80, 25, 5, 60)).toBe(60);
  expect(stepTimerDialMinutes(24, 1, 5, 60)).toBe(25);
  expect(stepTimerDialMinutes(25, -1, 5, 60)).toBe(24);
  // From a fraction, a step goes to the next whole minute, here 24 and not 23.5.
  expect(stepTimerDialMinutes(24.5, -1, 5, 60)).toBe(24);
  expect(stepTimerDialMinutes(60, 1, 5, 60)).toBe(60);
});
