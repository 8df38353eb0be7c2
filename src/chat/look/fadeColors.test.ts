/*
 * Checks six-digit, short and rgb colours, and that an eight-digit one falls back to itself and to
 * "transparent".
 */
import { fadeColors } from "./fadeColors";

test.each([
  ["#ECF3F0", "#ECF3F0B3", "#ECF3F000"],
  ["#a1c", "#aa11ccB3", "#aa11cc00"],
  ["RGBA(1, 2, 3, 0.5)", "rgba(1,2,3,0.7)", "rgba(1,2,3,0)"],
  ["#11223344", "#11223344", "transparent"],
])("%s fades out in its own colour", (color, middle, clear) => {
  expect(fadeColors(color)).toEqual([color, color, middle, clear]);
});
