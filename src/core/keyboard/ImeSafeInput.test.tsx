/*
 * Plays an owner who answers late, sets a text or refuses one, and checks what the field shows.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import { TextInput } from "react-native-paper";
import { renderImeSafeInput } from "./ImeSafeInput";

const field = (value: string) => (
  <TextInput testID="field" multiline value={value} render={renderImeSafeInput} />
);
const input = () => screen.getByTestId("field");

test("an owner who answers late never takes back a letter, but can set a text of their own", () => {
  render(field(""));
  fireEvent.changeText(input(), "س");
  fireEvent.changeText(input(), "سل");
  expect(input().props.value).toBe("سل");
  // This answers only the first of two keystrokes, so the second stays pending and shown.
  screen.rerender(field("س"));
  expect(input().props.value).toBe("سل");
  // Now nothing is pending, so the empty text that follows counts as the owner's own.
  screen.rerender(field("سل"));
  screen.rerender(field(""));
  expect(input().props.value).toBe("");
});

test("what the owner refused is gone when the field is left", () => {
  render(field("سلام"));
  fireEvent.changeText(input(), "سلامة");
  fireEvent(input(), "blur");
  expect(input().props.value).toBe("سلام");
});
