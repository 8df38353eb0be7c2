/*
 * Pins how much of a thing a figure's touch zone may cover, and how the search for a free height
 * steps outward from the wished one.
 */
import { clearHeight, hidesContent } from "./clearPlaces";

const HEAD = { x: 0, y: 200, width: 32, height: 44 };
const thing = (x: number, y: number, width: number, height = 44) => ({ x, y, width, height });

// The zone ends at x 32, so it covers 16 of the row and of the first button: under 6% of 358
// (21.48), but over the button's limit.
test.each([
  ["the end of a long row", thing(16, 190, 358), false],
  ["a round button at the edge", thing(16, 190, 44), true],
  ["a short word at the edge", thing(20, 210, 60, 20), true],
  ["the rim of a tick's large target", thing(26, 190, 48, 48), false],
  ["a button beside him", thing(36, 190, 44), false],
  ["a button under him", thing(16, 244, 44), false],
])("what he may lie on: %s", (_, content, isHidden) => {
  expect(hidesContent([HEAD], [content])).toBe(isHidden);
});

test("he goes to the nearest free height, and stays where there is none", () => {
  const range = { top: 100, bottom: 500 };
  // Both ends are free: from 300, nine steps of 6 up reach 246, while 354 below is still taken.
  const isTaken = (top: number) => top > 250 && top < 420;
  expect(clearHeight(300, range, isTaken)).toBe(246);
  expect(clearHeight(400, range, isTaken)).toBe(424);
  expect(clearHeight(490, range, (top) => top > 200)).toBe(196);
  expect(clearHeight(300, range, () => true)).toBe(300);
});
