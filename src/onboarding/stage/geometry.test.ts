/*
 * Pins the stage's geometry to worked numbers: the figure's band and the ground behind him, the
 * choice of place for a spoken bubble, and the frame and anchor of a plain one. The functions are
 * pure, so each case passes measures in and compares the rounded result.
 */
import { conversationFeetY, conversationGround, conversationHero } from "./conversationGeometry";
import { onboardingBubbleAnchor, onboardingBubbleFrame, placeWylaSpeech } from "./speechPlacement";

// In the lowest window 640 - 24 - 490 leaves 126, so the floor of 140 applies. In the tallest, 32
// % would be 377.6 and is capped at 320.
test.each([
  [390, 800, { sky: 0, heroHeight: 256, wylaSize: 204, wylaTop: -8, wylaShift: 40 }],
  [820, 1180, { sky: 154, heroHeight: 320, wylaSize: 255, wylaTop: -10, wylaShift: 50 }],
  [360, 640, { sky: 0, heroHeight: 140, wylaSize: 111, wylaTop: -4, wylaShift: 22 }],
])(
  "at %i by %i the ground covers the window, with its grass under his feet",
  (windowWidth, windowHeight, expected) => {
    const hero = conversationHero({ windowHeight, insets: 24, aspect: 1.375, figureX: 0.302625 });
    expect(hero).toEqual(expected);
    const feetY = conversationFeetY({ bandTop: 76 + hero.sky, heroHeight: hero.heroHeight });
    const { left, top, height } = conversationGround({ windowWidth, windowHeight, feetY });
    // A positive value would be a gap at the left, top or bottom. The picture is centred, so the
    // left side speaks for the right one too.
    expect(Math.max(left, top, windowHeight - top - height)).toBeLessThan(0.001);
    // 834 / 1846 is about 0.4518 against the code's 0.452, so the comparison allows for less than
    // half a point.
    expect(top + (834 / 1846) * height).toBeCloseTo(feetY, 0);
  },
);

test.each([
  [
    { overhead: 94, arch: 144 },
    { placement: "overhead", left: 36, width: 320, bottom: 190, tailAlong: 133 },
  ],
  [
    { overhead: 120, arch: 144 },
    { placement: "arch", left: 193, width: 187, bottom: 121, tailAlong: 113 },
  ],
  [
    { overhead: 120, arch: 200, corridor: 300 },
    { placement: "corridor", left: 12, width: 133, bottom: 0 },
  ],
  [
    { overhead: 120, arch: 200 },
    { placement: "arch", bottom: 53 },
  ],
  [{ overhead: 120 }, { placement: "overhead", bottom: 169 }],
])("a bubble that measures %j finds its place", (heights, place) => {
  const head = { x: 0.302625, y: 0.139636, halfWidth: 0.09425, top: 0.0573636, mouth: 0.1945455 };
  // Over the head the bubble starts at 189.865. A height of 94 ends at 283.865 and fits into
  // 288.75; one of 120 does not, and the arch is tried from 121.44.
  const stage = {
    contentWidth: 392,
    wylaWidth: 138,
    wylaHeight: 189.75,
    stageHeight: 288.75,
    fontScale: 1,
    head,
  };
  expect(placeWylaSpeech({ ...stage, heights })).toMatchObject(place);
});

test("a plain bubble hugs the head on either side, and hangs from it where there is no room above", () => {
  const head = { x: 0.3, y: 0.2, halfWidth: 0.1, top: 0.1, mouth: 0.2 };
  const stage = { contentWidth: 400, wylaWidth: 100, wylaHeight: 140, head };
  const right = onboardingBubbleFrame({ ...stage, side: "right" });
  expect(right).toEqual({ left: 202, width: 186, headFromBottom: 112, tailSide: "left" });
  expect(onboardingBubbleFrame({ ...stage, side: "left" })).toMatchObject({ left: 12, width: 146 });
  // Above the head 200 - 112 leaves 88, and the bubble needs 60 - 24 = 36, so it rises. With a
  // stage of 120 only 8 are left, and it hangs.
  expect(onboardingBubbleAnchor(200, 112, 60)).toEqual({ bottom: 88, tailAlong: 36 });
  expect(onboardingBubbleAnchor(120, 112, 60)).toEqual({ bottom: 76, tailAlong: 24 });
});
