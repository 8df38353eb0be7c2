import { placeMenu } from "./placeMenu";

test.each([
  ["in the middle", { x: 180, width: 40 }, { left: 180, right: "auto" }, 212],
  ["near the left edge", { x: 2, width: 40 }, { left: 8, right: "auto" }, 384],
  ["flush with the right edge", { x: 360, width: 40 }, { left: "auto", right: 8 }, 384],
  ["at the right", { x: 300, width: 40 }, { left: "auto", right: 60 }, 332],
])("an anchor %s keeps the menu inside the window", (_name, anchor, side, maxWidth) => {
  expect(placeMenu(anchor, 400)).toEqual({ side, maxWidth });
});
