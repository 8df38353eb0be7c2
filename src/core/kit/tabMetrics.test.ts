/*
 * Checks the heights of the bar and its cards across font scales, and the space kept free below
 * the content.
 */
import {
  getTabActivityCardHeight,
  getTabBarHeight,
  getTabContentInset,
  getTabSessionCardHeight,
} from "./tabMetrics";

// At 1.15 the formula gives the bar 71, so its minimum of 74 still holds.
test.each([
  [0.8, 74, 86, 72],
  [1.15, 74, 95, 81],
  [1.3, 75, 103, 89],
  [2, 94, 142, 128],
])("at font scale %d the bar and its cards are %d, %d and %d high", (scale, bar, player, session) => {
  expect([getTabBarHeight(scale), getTabActivityCardHeight(scale), getTabSessionCardHeight(scale)]).toEqual([
    bar,
    player,
    session,
  ]);
});

test("the inset counts the gap above the bar only when a card is there", () => {
  expect(getTabContentInset(16, 74, 0)).toBe(106);
  expect(getTabContentInset(16, 74, 86)).toBe(200);
});
