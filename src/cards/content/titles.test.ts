/*
 * Tests how a taken title gets its number, how that number fits within the length limit, and which
 * titles are valid.
 */
import { isValidDeckTitle, uniqueDeckTitle } from "./titles";

test("a title in use gets the next free number", () => {
  expect(uniqueDeckTitle("أحياء", ["أحياء", "أحياء 2"])).toBe("أحياء 3");
  expect(uniqueDeckTitle("أحياء", ["أحياء 2"])).toBe("أحياء");
});

test("a title of full length stays within the limit with its number", () => {
  // The emoji takes two code units, 78 and 79. Room for " 2" leaves 78 units, which would split
  // it, so it goes entirely.
  const title = `${"a".repeat(77)}😀b`;
  expect(title).toHaveLength(80);
  expect(uniqueDeckTitle(title, [title])).toBe(`${"a".repeat(77)} 2`);
  const plain = "a".repeat(80);
  const second = uniqueDeckTitle(plain, [plain]);
  expect(second).toBe(`${"a".repeat(78)} 2`);
  // Each try cuts the original title again, so the 3 replaces the 2 and isn't added after it.
  expect(uniqueDeckTitle(plain, [plain, second])).toBe(`${"a".repeat(78)} 3`);
});

test("a title is one line, and is cut rather than refused", () => {
  expect(isValidDeckTitle("a\nb")).toBe(false);
  expect(isValidDeckTitle("a".repeat(90))).toBe(true);
});
