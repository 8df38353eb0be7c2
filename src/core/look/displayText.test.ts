/*
 * Checks how text is made ready for drawing: tab stops, numbers bound to their nouns, marks after
 * Latin names, and unchanged children that keep their identity.
 */
import { displayText, expandTabs } from "./displayText";

// Stops lie four columns apart: after "12" a tab is two spaces wide, after "345", at column 7,
// just one. The emoji counts as one column, since the text is walked by code points.
test.each([
  ["a\tb", "a   b"],
  ["\tb", "    b"],
  ["abcd\te", "abcd    e"],
  ["12\t345\t6", "12  345 6"],
  ["ab\n\tc", "ab\n    c"],
  ["ab\r\tc", "ab\r    c"],
  ["🌿\tb", "🌿   b"],
])("the tabs of %j reach the next stop", (text, expanded) => {
  expect(expandTabs(text)).toBe(expanded);
});

test("children without tabs stay the very same, so that a text isn't drawn anew", () => {
  const inner = ["ب", 7];
  const children = ["أ", inner];
  expect(displayText(children)).toBe(children);
  // The tab forces a new outer list, yet the untouched inner one must remain the same object.
  const changed = displayText(["\t", inner]) as unknown[];
  expect(changed[0]).toBe("    ");
  expect(changed[1]).toBe(inner);
});

test("a number stays with what it counts, and a row of numbers can wrap", () => {
  expect(displayText("بقي 25 دقيقة من 3 جلسات")).toBe("بقي 25\u00A0دقيقة من 3\u00A0جلسات");
  expect(displayText("1 2 3 · 4")).toBe("1 2 3 · 4");
});

test.each([
  ["مراجعة C++ غدًا", "مراجعة C++\u200E غدًا"],
  ["تعلّم C#", "تعلّم C#\u200E"],
  ["احسب a+b و 2+", "احسب a+b و 2+"],
])("the signs at the end of a Latin name stay on its right: %s", (text, shown) => {
  expect(displayText(text)).toBe(shown);
  // Text that was already prepared must not gain a second mark.
  expect(displayText(shown)).toBe(shown);
});
