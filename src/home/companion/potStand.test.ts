/*
 * Checks the geometry of `potStand` in three window sizes: how he shrinks under the intention on
 * the islet, and that he keeps inside the window on the other grounds.
 */
import { liveFrame } from "@/companion/figure/liveWyla";
import { getCoverTransform } from "@/core/background/getCoverTransform";
import { type Ground, type PotStand, potStand } from "./potStand";

const WINDOWS = [
  { width: 360, height: 640, top: 348, intention: 390, bottom: 468 },
  { width: 390, height: 844, top: 424, intention: 466, bottom: 672 },
  { width: 820, height: 1180, top: 610, intention: 652, bottom: 1008 },
];
/**
 * `footMargin` is the share of the stage that lies below his feet.
 */
const feetOf = ({ stage }: PotStand) => stage.top + stage.height * (1 - liveFrame.footMargin);

describe.each(WINDOWS)("in a window of $width by $height", ({ width, height, ...room }) => {
  // The `intention` given here replaces the row's own, so a test can hide it with null.
  const stand = (ground: Ground, intention: number | null, isReading = false) =>
    potStand(getCoverTransform({ width, height }), { ...room, intention }, ground, isReading);

  test("he ducks under the intention without leaving his spot or being laid out anew", () => {
    // Ducking may change `fit` alone; the box and the feet have to stay.
    const [free, ducked] = [stand("islet", null), stand("islet", room.intention)];
    expect(free.drawn.fit).toBe(1);
    expect(free.figure.top).toBeGreaterThanOrEqual(room.top);
    expect(ducked.figure.top).toBeCloseTo(room.intention);
    expect(feetOf(ducked)).toBeCloseTo(feetOf(free));
    expect(ducked.drawn.box).toEqual(free.drawn.box);
    expect(stand("islet", room.intention, true).drawn.fit).toBeGreaterThan(ducked.drawn.fit);
  });

  test.each(["desk", "sill"] as const)("on the %s he is whole in the window, over the toolbar", (ground) => {
    const placed = stand(ground, null);
    expect(placed.stage.left + placed.stage.width).toBeLessThan(width);
    expect(feetOf(placed)).toBeLessThan(room.bottom);
  });

  test("an intention of many lines leaves enough of him to touch", () => {
    // With the intention's edge at the window's bottom, the least height of 64 in `potStand` keeps
    // him above 48.
    expect(stand("islet", height).figure.height).toBeGreaterThan(48);
  });
});
