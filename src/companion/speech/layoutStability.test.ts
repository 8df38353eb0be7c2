/*
 * Feeds one monitor a series of rectangles and checks each finding, so every sample depends on
 * those before it.
 */
import { createLayoutStabilityMonitor } from "./layoutStability";

const at = (x: number, width = 100) => ({ x, y: 0, width, height: 40 });

test("a bubble that jumps or is drawn twice is found, one that was allowed to move is not", () => {
  const { sample, release } = createLayoutStabilityMonitor();
  const look = (key: string, x: number, width?: number, owner = "a", sizeOnly = false) =>
    sample("speech", owner, key, at(x, width), 1, sizeOnly);

  expect(look("first", 0)).toBeNull();
  expect(look("first", 1)).toBeNull();
  // An unmeasurable rectangle is dropped without being stored, so the next sample, 3, is compared
  // with 1 and gives a shift of 2.
  expect(look("first", Number.NaN)).toBeNull();
  expect(look("first", 3)).toMatchObject({ kind: "shift", delta: { x: 2, width: 0 } });
  expect(look("first", 9, 100, "a", true)).toBeNull();
  expect(look("second", 50)).toBeNull();
  expect(look("second", 50, 100, "b")).toEqual({ kind: "duplicate", id: "speech" });
  release("speech", "a");
  // Owner b's earlier sample was kept although it was reported as a duplicate.
  expect(look("second", 50, 100, "b")).toBeNull();
});
