/*
 * Checks where a peeking figure's touch zone lands at both ends of its range, and when a figure
 * stands instead of peeking.
 */
import { companionSpot } from "./companionSpot";

const PHONE = { width: 390, height: 844, fontScale: 1, insets: { top: 47, left: 0, right: 0 }, footer: 34 };
/**
 * The values come in the box's own key order: x, y, width, height.
 */
const rounded = (box: object) => Object.values(box).map((value) => Number(value.toFixed(2)));

test("he peeks from the very edge, above a page's own button, with a head large enough to touch", () => {
  expect(rounded(companionSpot(PHONE, "help", { side: "left", y: 1 }).touches[0]!)).toEqual([
    0, 668.35, 32, 44,
  ]);
  const { picture, touches } = companionSpot(PHONE, "help", { side: "right", y: 0 });
  expect([picture.x + picture.width, ...rounded(touches[0]!)]).toEqual([390, 358, 119, 32, 44]);
});

// With the ceiling at 47 + 8 = 55, a dialog at 200 leaves 145, enough for the least perch of 76; a
// sheet at 90 leaves 35, so the page's width decides.
test.each([
  ["a phone's page", PHONE, null, "left"],
  ["a tablet's page", { ...PHONE, width: 820, height: 1180 }, null, null],
  ["a dialog with room above", PHONE, { x: 20, y: 200 }, null],
  ["a sheet that fills the screen", PHONE, { x: 0, y: 90 }, "left"],
])("he stands only where he covers nothing: %s", (_, page, dialog, side) => {
  const spot = companionSpot(page, "setup", undefined, dialog);
  expect(spot.side).toBe(side);
  if (dialog && !side) expect(spot.picture.y + spot.picture.height).toBe(dialog.y);
});
