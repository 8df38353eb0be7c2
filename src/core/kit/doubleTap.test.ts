import { createDoubleTapCheck, touch } from "./doubleTap";

// When the device felt the touch of each press, if it had one, and when the app got to it.
test.each([
  ["a double tap", [0, 200], [0, 200], [false, true]],
  ["a double tap that a busy app gets to late", [0, 200], [0, 900], [false, true]],
  ["two presses", [0, 500], [0, 500], [false, false]],
  ["a press and the return key", [0, null], [0, 500], [false, false]],
  ["a double tap and the return key", [0, 200, null], [0, 200, 600], [false, true, false]],
])("%s", (_name, felt, handled, isSecond) => {
  const isSecondHalf = createDoubleTapCheck();
  const press = (time: number | null, index: number) => {
    const now = 10_000 + handled[index]!;
    jest.spyOn(Date, "now").mockReturnValue(now);
    if (time !== null) touch.set({ x: 0, y: 0, time: 5000 + time, heardAt: now });
    return isSecondHalf();
  };
  expect(felt.map(press)).toEqual(isSecond);
});
