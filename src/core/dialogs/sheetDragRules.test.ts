import { isDismissingDrag, isDownwardDrag, isScrollingDrag } from "./sheetDragRules";

test.each([
  [95, 0, false],
  [96, 0, true],
  [7, 0.9, true],
  [6, 5, false],
  [60, 0.84, false],
])("a drag of %d released at %d closes the sheet: %s", (distance, velocity, closes) => {
  expect(isDismissingDrag(distance, velocity)).toBe(closes);
});

test.each([
  [0, 6, "undecided"],
  [0, 7, "sheet"],
  [7, 7, "undecided"],
  [6, 7, "sheet"],
  [0, -7, "list"],
  [-20, 10, "list"],
])("a movement of %d, %d belongs to the %s", (dx, dy, owner) => {
  const isSheet = isDownwardDrag(dx, dy);
  const isList = isScrollingDrag(dx, dy);
  expect(isSheet ? "sheet" : isList ? "list" : "undecided").toBe(owner);
});
