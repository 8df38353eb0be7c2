/*
 * Checks the tunnel's radius at its open and closed ends, and the path of the last of the ten
 * lights.
 */
import { driftingLight, TUNNEL_CLEAR_SHARE, tunnelRadius } from "./lensGeometry";

test.each([198, 720])(
  "with corners %i away, the tunnel begins beyond them and is closed after a third",
  (far) => {
    expect(tunnelRadius(0, far) * TUNNEL_CLEAR_SHARE).toBeGreaterThan(far);
    expect([tunnelRadius(1 / 3, far), tunnelRadius(1, far)]).toEqual([134, 134]);
  },
);

test("the last light sets out after 7.2 s, is brightest half-way, and vanishes beside the point", () => {
  const at = (ms: number) => {
    // Light 9 starts after 0.9 × 0.4 of the 20 s drift, which is 7.2 s.
    const { x, y, opacity } = driftingLight(9, ms / 60_000, 198);
    return [Math.round(Math.hypot(x, y)), Number(opacity.toFixed(2))];
  };
  expect([7200, 13_600, 20_000].map(at)).toEqual([
    [182, 0],
    [68, 0.5],
    [30, 0],
  ]);
});
