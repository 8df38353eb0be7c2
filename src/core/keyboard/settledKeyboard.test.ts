import { moveKeyboard } from "@/platform/keyboard.fake";
import { settledKeyboard } from "./settledKeyboard";

test("the covered part stays at its full height until the keyboard is gone", () => {
  const heights = [
    ["willShow", 300],
    ["willShow", 120],
    ["didShow", 290],
    ["willHide", 0],
    ["didHide", 0],
  ] as const;
  const seen = heights.map(([phase, height]) => {
    moveKeyboard(phase, height);
    const { height: settled, moving } = settledKeyboard.get();
    return [settled, moving];
  });
  expect(seen).toEqual([
    [300, true],
    [300, true],
    [290, false],
    [290, true],
    [0, false],
  ]);
});
