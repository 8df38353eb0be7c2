/*
 * Checks the sheet's sizes, the strip's opening offset and the height of scrolling lists against
 * worked numbers. Each case names just the sizes it cares about, since toMatchObject ignores the
 * rest.
 */
import { getAmbientAudioViewportHeight, getPresetStripStartOffset, getSheetLayout } from "./sheetLayout";

test.each([
  [360, 640, 1, { tileWidth: 80, cardWidth: 132, sheetHeight: 608, mixerLimit: 274 }],
  [384, 824, 1, { cardWidth: 121 }],
  [390, 844, 1, { cardWidth: 124 }],
  [412, 915, 1, { tileWidth: 69, cardWidth: 132 }],
  [320, 568, 1, { tileWidth: 68 }],
  [800, 1200, 1, { tileWidth: 119 }],
  [360, 640, 1.3, { tileWidth: 124, cardWidth: 172 }],
])("a window of %i by %i with text at %f", (width, height, fontScale, sizes) => {
  expect(getSheetLayout({ width, height, fontScale })).toMatchObject(sizes);
});

test("a strip of cards opens at its right end", () => {
  const { contentWidth } = getSheetLayout({ width: 360, height: 640, fontScale: 1 });
  // Six cards and five gaps take 6 * 132 + 5 * 8 = 832, less a content width of 256.48.
  expect(getPresetStripStartOffset(6, 132, 8, contentWidth)).toBeCloseTo(575.52);
  expect(getPresetStripStartOffset(1, 132, 8, contentWidth)).toBe(0);
});

// Possible ends are 156, 276 and 396, each offset after the first plus 36. Room for 300 takes 276;
// room for 100 fits none and is used whole.
test.each([
  [300, 300, 300],
  [300, 900, 276],
  [230, 900, 156],
  [100, 900, 100],
  [-5, 900, 0],
])("a list with %i of room for %i ends at %i, within a row", (room, content, height) => {
  expect(getAmbientAudioViewportHeight(room, content, [0, 120, 240, 360])).toBe(height);
});
