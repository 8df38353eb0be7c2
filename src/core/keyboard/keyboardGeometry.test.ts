import { getKeyboardGeometry, getKeyboardOverlap, getRevealDelta } from "./keyboardGeometry";

const phone = { os: "android", width: 400, height: 776, screenHeight: 800 };
const tablet = { os: "ios", width: 800, height: 1000, screenHeight: 1000 };

test.each([
  ["no keyboard", phone, null, 0, 800],
  ["a keyboard of no height", phone, { screenY: 800, width: 400, height: 0 }, 0, 800],
  ["a keyboard with a bar above it", phone, { screenY: 480, width: 400, height: 300 }, 320, 480],
  ["a docked keyboard", tablet, { screenY: 700, width: 800, height: 300 }, 300, 700],
  ["a floating keyboard", tablet, { screenY: 700, width: 400, height: 300 }, 0, 1000],
  ["a keyboard in the middle", tablet, { screenY: 400, width: 800, height: 300 }, 0, 1000],
])("%s", (_name, window, frame, inset, top) => {
  expect(getKeyboardGeometry(window, frame)).toEqual({ inset, top });
});

test("only what lies below the keyboard's edge is covered", () => {
  const keyboard = { inset: 300, top: 500 };
  expect(getKeyboardOverlap(800, keyboard)).toBe(300);
  expect(getKeyboardOverlap(450, keyboard)).toBe(0);
  expect(getKeyboardOverlap(800, { inset: 0, top: 500 })).toBe(0);
});

test.each([
  ["inside", { top: 20, bottom: 60 }, 0],
  ["above", { top: -30, bottom: 10 }, -30],
  ["below", { top: 80, bottom: 130 }, 30],
  ["taller than the room", { top: 50, bottom: 300 }, 50],
  ["not measured", { top: Number.NaN, bottom: 10 }, 0],
])("scrolls to a target %s", (_name, target, delta) => {
  expect(getRevealDelta(target, { top: 0, bottom: 100 })).toBe(delta);
});
