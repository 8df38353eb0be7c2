/*
 * Checks when a released handle locks, and that its progress stays between 0 and 1.
 */
import { releaseLocks, slideProgress } from "./slideRules";

// Reaching 0.85 is enough, but a flick must be faster than 900, and to the left.
test.each([
  [-85, 0, true],
  [-84, -900, false],
  [-5, -901, true],
  [-50, 3000, false],
  [90, 0, false],
])("let go %d points into a way of 100, at %d a second, it locks: %s", (dx, velocity, locks) => {
  expect(releaseLocks(slideProgress(dx, 100), velocity)).toBe(locks);
});

test("the handle stays on its track, also on one without room", () => {
  expect([slideProgress(30, 100), slideProgress(-130, 100), slideProgress(-30, 0)]).toEqual([0, 1, 0]);
});
