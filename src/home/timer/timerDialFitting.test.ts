/*
 * Checks the sizes of the dial and its contents against worked numbers, along with the areas the
 * scene must leave free. The cases are picked so that different limits decide the result, which
 * makes a changed constant show up here.
 */
import { focusControlsExclusion, focusWylaFloor } from "./focusLayout";
import {
  estimateHomeSetupChromeHeight,
  fitsTimerStatusLine,
  fitTimerDialSizeToHeight,
  getFocusTimerDialScale,
  getResponsiveTimerDialSize,
  getTimerCenterLayout,
  getTimerDialDrawnBottom,
  getTimerStatusLineWidth,
} from "./timerDialFitting";

// The deciding limits in turn: 0.36 of the height, the floor of 288, the width less 56, the tablet
// cap of 440, and 0.46 of the height.
test.each([
  [390, 844, 303.84],
  [360, 640, 288],
  [320, 568, 264],
  [800, 1280, 440],
  [600, 900, 414],
])("in a window of %d by %d the dial is %d wide", (width, height, size) => {
  expect(getResponsiveTimerDialSize(width, height)).toBeCloseTo(size);
});

test("a dial gives way to its surroundings, but stays large enough to turn", () => {
  // Scales below 1 count as 1. At 1.3 only the intention grows, by 8; at 2 the rows grow too.
  expect([0.85, 1, 1.3, 1.5, 2].map(estimateHomeSetupChromeHeight)).toEqual([308, 308, 316, 320, 356]);
  // A dial already under 248 is left as it is; larger ones are rounded down to the room available,
  // but not below 248.
  expect(fitTimerDialSizeToHeight(240, 100)).toBe(240);
  expect(fitTimerDialSizeToHeight(300, 260.7)).toBe(260);
  expect(fitTimerDialSizeToHeight(300, 100)).toBe(248);
});

test("the readout and the start button share the plate", () => {
  expect(getTimerCenterLayout(300, false)).toEqual({
    actionsBottom: 16,
    haloSize: 61,
    primaryActionSize: 56,
    readoutOffsetY: -26,
    timeFontSize: 53,
    timeLineHeight: 59,
  });
  expect(getTimerCenterLayout(248, false)).toMatchObject({ timeFontSize: 44, readoutOffsetY: -29 });
  // The plate is 210 wide and the line starts 40.5 below its top, where the chord is about 165.7;
  // the side margins take 24.
  expect(getTimerStatusLineWidth(300, false)).toBeCloseTo(141.71, 1);
  expect(getTimerStatusLineWidth(248, false)).toBeCloseTo(96.47, 1);
});

test("the status line counts letters, not their vowel marks", () => {
  // The line has about 141.7 to fill. Six trailing letters need 135.76 and fit, seven need 142.74
  // and do not, unless the phase label is absent.
  const line = { dialSize: 300, fontScale: 1, hasPhaseIcon: true, isTablet: false, phaseLabel: "تركيز" };
  expect(fitsTimerStatusLine({ ...line, trailingLabel: "ستةحرف" })).toBe(true);
  expect(fitsTimerStatusLine({ ...line, trailingLabel: "سِتَّةُحَرْف" })).toBe(true);
  expect(fitsTimerStatusLine({ ...line, trailingLabel: "سبعةحرف" })).toBe(false);
  expect(fitsTimerStatusLine({ ...line, phaseLabel: null, trailingLabel: "سبعةحرف" })).toBe(true);
});

test("a quiet focus enlarges the dial where there is room", () => {
  expect(getFocusTimerDialScale(390, 844, 300)).toBeCloseTo(1.18);
  // 0.45 of the height is 288, exactly the dial's size, so there is no room to grow.
  expect(getFocusTimerDialScale(360, 640, 288)).toBe(1);
  expect(getFocusTimerDialScale(800, 1280, 440)).toBeCloseTo(600 / 440);
  expect(getTimerDialDrawnBottom(300)).toBeCloseTo(105.22, 1);
});

test("the scene keeps clear of the controls", () => {
  expect(focusControlsExclusion({ x: 20, y: 600, width: 350, height: 56 })).toEqual({
    x: expect.closeTo(17.34),
    y: expect.closeTo(591.57),
    width: expect.closeTo(355.33),
    height: expect.closeTo(72.85),
  });
  // The tools' top less the gap of 8 is 497, which is higher on the screen than the islet at 500.
  expect(focusWylaFloor({ slotTop: 470, toolsTop: 505, islet: 500 })).toBe(497);
  expect(focusWylaFloor({ slotTop: 470, toolsTop: 505, islet: null })).toBe(470);
});
