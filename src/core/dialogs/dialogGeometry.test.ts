import { getAppDialogSize, getSwipeDialogSize } from "./dialogGeometry";

const insets = { top: 24, bottom: 16, left: 0, right: 0 };

test.each([
  ["its maximum width", 360, { maxWidth: 300 }, 300],
  ["a share of the width", 400, { width: "90%" }, 331.2],
  ["a width in points", 400, { width: 320 }, 320],
  ["nothing, on a tablet", 800, {}, 640],
] as const)("a dialog's style gives %s", (_name, width, style, expected) => {
  expect(getAppDialogSize(style, { width, height: 800 }, insets, 0).width).toBeCloseTo(expected);
});

test("a dialog keeps to the room that the keyboard leaves", () => {
  const window = { width: 360, height: 800 };
  expect(getAppDialogSize({}, window, insets, 0).maxHeight).toBe(728);
  expect(getAppDialogSize({}, window, insets, 300).maxHeight).toBe(444);
  expect(getAppDialogSize({ maxHeight: 200 }, window, insets, 300).maxHeight).toBe(200);
});

test("a bottom sheet takes the whole width and leaves one gap, at the top", () => {
  const window = { width: 360, height: 800 };
  expect(getSwipeDialogSize({}, window, insets, "bottom-sheet")).toMatchObject({
    width: 360,
    maxHeight: 760,
  });
  expect(getSwipeDialogSize({}, window, insets, "dialog")).toMatchObject({ width: 328, maxHeight: 728 });
});
