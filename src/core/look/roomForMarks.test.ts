/*
 * Checks that the margin gives up what the padding gains, and that null comes back where the view
 * can't grow unseen.
 */
import type { TextStyle } from "react-native";
import { roomForMarks } from "./roomForMarks";

// The numbers rest on an overhang of 8 above and 2 below: a padding of 3 becomes 11, and a height
// of 16 becomes 26.
test.each<[string, TextStyle, TextStyle]>([
  ["its own margins", { marginTop: 4, paddingVertical: 3 }, { marginTop: -4, paddingTop: 11 }],
  ["a fixed height", { height: 16 }, { marginTop: -8, marginBottom: -2, paddingTop: 8, height: 26 }],
])("a text's view grows round letters that stay in place, also with %s", (_, style, expected) => {
  expect(roomForMarks(style)).toMatchObject(expected);
});

test.each<[string, TextStyle]>([
  ["a ground", { backgroundColor: "#FFF" }],
  ["a margin that takes what is left", { marginTop: "auto" }],
])("a text with %s keeps its size", (_, style) => {
  expect(roomForMarks(style)).toBeNull();
});
