/*
 * Pins the layout's thresholds with values on or next to them, for windows, dialogs and
 * collections, so that a shifted limit or a changed comparison shows up here.
 */
import {
  getCollectionColumns,
  getDialogWidth,
  getResponsiveLayout,
  groupCollectionRows,
} from "./responsiveLayout";

test.each([
  [599, 760, 1, { isTabletLayout: false, hasColumns: false, collectionMaxWidth: 480, isShortWindow: false }],
  [600, 759, 1, { isTabletLayout: true, hasColumns: false, collectionMaxWidth: 720, isShortWindow: true }],
  [900, 800, 1.3, { hasColumns: true, collectionMaxWidth: 1040, navigationWidth: 640 }],
  [900, 800, 1.31, { hasColumns: false, collectionMaxWidth: 720 }],
  [40, 800, 1, { navigationWidth: 0 }],
])("lays out a window of %d by %d at font scale %d", (width, height, fontScale, expected) => {
  expect(getResponsiveLayout(width, height, fontScale)).toMatchObject(expected);
});

// On a phone both gaps come off before the fraction: (360 - 32) * 0.9 = 295.2. On a tablet the
// preferred width gains 112 and is held between 480 and 640, so 200 gives 480, and the fraction of
// 0.5 has no effect.
test.each([
  [360, 400, 0.9, 295.2],
  [360, 300, 1, 300],
  [30, 400, 1, 0],
  [600, 560, 1, 568],
  [800, 200, 0.5, 480],
  [800, 560, 1, 640],
])("gives a dialog its width: window %d, preferred %d, fraction %d", (window, preferred, fraction, width) => {
  expect(getDialogWidth(window, preferred, fraction)).toBeCloseTo(width);
});

test("a collection takes a second column when both fit, also with small letters", () => {
  // Two items of 320 and the gap of 18 need 658, which is exactly 702 less the side allowance of
  // 44.
  expect(getCollectionColumns(702, 1, 320)).toBe(2);
  expect(getCollectionColumns(701, 0.8, 320)).toBe(1);
  expect(getCollectionColumns(2000, 1.31, 320)).toBe(1);
});

test("rows hold at least one item", () => {
  expect(groupCollectionRows([1, 2, 3, 4, 5], 2)).toEqual([[1, 2], [3, 4], [5]]);
  expect(groupCollectionRows([1, 2], -1)).toEqual([[1], [2]]);
});
