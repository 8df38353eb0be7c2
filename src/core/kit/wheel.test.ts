/*
 * Checks the wheel's arithmetic: how many rows fit, which values they show, and which row a value
 * or a scroll offset belongs to.
 */
import { getWheelLayout } from "@/core/wheels/wheelLayout";
import { findWheelIndex, getScrolledIndex, listWheelValues } from "@/core/wheels/wheelValues";

// Five rows of 48 make 240, and a padding of 96, two rows, lets the first and last value reach the
// middle. Cases list only the fields they are about.
test.each([
  [1, 700, 46, { itemHeight: 48, visibleItems: 5, wheelHeight: 240, contentPadding: 96 }],
  [0.8, 384, 0, { itemHeight: 48, visibleItems: 5 }],
  [1, 383, 0, { visibleItems: 3 }],
  [1.3, 700, 0, { itemHeight: 59 }],
  [2, 500, 100, { itemHeight: 82, visibleItems: 3, wheelHeight: 246, contentPadding: 82 }],
  [1, 200, 0, { visibleItems: 1, contentPadding: 0 }],
])("font scale %d, height %d and header %d give the wheel its rows", (scale, height, header, expected) => {
  expect(getWheelLayout(scale, height, header)).toMatchObject(expected);
});

test("the values run from the least to the greatest, or are those given", () => {
  // Both ends count: 1425 / 15 + 1 = 96 values.
  const day = listWheelValues({ min: 0, max: 1425, step: 15 });
  expect([day.length, day[0], day.at(-1)]).toEqual([96, 0, 1425]);
  expect(listWheelValues({ min: 5, max: 1 })).toEqual([]);
  expect(listWheelValues({ min: 0, max: 9, options: [30, 10] })).toEqual([30, 10]);
});

test("a value is found in spite of its last digits, and the first stands for one that is missing", () => {
  // The sum is slightly more than 0.3 in floating point, so an exact comparison would miss it.
  expect(findWheelIndex([0.1, 0.2, 0.3], 0.1 + 0.2)).toBe(2);
  expect(findWheelIndex([10, 20], 15)).toBe(0);
});

test("a wheel that is pulled beyond its ends stays on its last value", () => {
  expect(getScrolledIndex(-40, 48, 10)).toBe(0);
  // 72 / 48 = 1.5, which goes to row 2.
  expect(getScrolledIndex(72, 48, 10)).toBe(2);
  expect(getScrolledIndex(900, 48, 10)).toBe(9);
});
