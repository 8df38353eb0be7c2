import { expandTabs, expandTabsInChildren } from "./expandTabs";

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
  expect(expandTabsInChildren(children)).toBe(children);
  const changed = expandTabsInChildren(["\t", inner]) as unknown[];
  expect(changed[0]).toBe("    ");
  expect(changed[1]).toBe(inner);
});
