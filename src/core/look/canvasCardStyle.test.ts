/*
 * Checks, for the light theme, that a missing or translucent rgba background becomes the card
 * colour, while opaque, hex and named colours stay.
 */
import { StyleSheet } from "react-native";
import { canvasCardStyle } from "./canvasCardStyle";

test.each([
  [undefined, "#FBFDFC"],
  ["rgba(255,255,255,0.78)", "#FBFDFC"],
  ["RGBA( 1 , 2 , 3 , .5 )", "#FBFDFC"],
  ["rgba(255,255,255,1)", "rgba(255,255,255,1)"],
  ["#FFFFFF", "#FFFFFF"],
  ["transparent", "transparent"],
])("a card of the colour %s is %s on the canvas", (backgroundColor, expected) => {
  expect(StyleSheet.flatten(canvasCardStyle({ backgroundColor }, false)).backgroundColor).toBe(expected);
});
