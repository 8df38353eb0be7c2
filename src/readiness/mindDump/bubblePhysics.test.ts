/*
 * Checks the bubble physics as plain functions, with fixed time steps and predictable random
 * numbers. One long run tests where bubbles settle; two short ones check the exact numbers of a
 * hit and a burst.
 */
import { type BubbleBody, burstBody, createBody, stepBodies } from "./bubblePhysics";

const area = { top: 200, bottom: 740, left: 8, right: 382 };
/**
 * The empty text gives the smallest radius, 44. A draw of 0.5 makes `vx` 0, but `vy` would be 150,
 * so it is cleared.
 */
const resting = (id: number, x: number, y = 400): BubbleBody => ({
  ...createBody({ id, text: "", x, y }, () => 0.5),
  vy: 0,
});

test.each([false, true])("twelve bubbles from one point spread out inside the area (calm: %s)", (calm) => {
  let draws = 0;
  const random = () => ((draws += 1) * 0.618) % 1;
  let world: BubbleBody[] = [];
  // Forty seconds at 60 frames each. The twelfth bubble comes at frame 990, which leaves about 23
  // seconds to settle.
  for (let frame = 0; frame < 60 * 40; frame += 1) {
    if (frame % 90 === 0 && world.length < 12)
      world = [...world, createBody({ id: frame, text: "فكرة عابرة", x: 195, y: 110 }, random)];
    world = stepBodies(world, area, frame / 60, 1 / 60, calm);
  }
  for (const body of world) {
    expect(Math.min(body.x - area.left, area.right - body.x, area.bottom - body.y)).toBeGreaterThanOrEqual(
      body.r,
    );
    expect(body.y).toBeGreaterThan(area.top);
    for (const other of world.filter((one) => one !== body))
      expect(Math.hypot(body.x - other.x, body.y - other.y)).toBeGreaterThan(body.r + other.r - 4);
  }
});

test("a hit hands the speed on and squishes both, without changing the old world", () => {
  // They stand 85 apart and touch below 90. Closing at 100 passes on 80; frozen bodies reveal a
  // write to the old world.
  const world = [Object.freeze({ ...resting(1, 100), vx: 100 }), Object.freeze(resting(2, 185))];
  const [one, other] = stepBodies(world, area, 0, 0, true);
  expect([one!.vx, other!.vx, one!.squish, other!.squish]).toEqual([20, 80, 1, 1]);
});

test("a burst pushes only its near neighbours", () => {
  // The reach is 3.2 × 44 = 140.8. At 70.4, half of it, the push is 70; 145 lies beyond.
  const [popped, near, far] = burstBody([resting(1, 100), resting(2, 170.4), resting(3, 245)], 1);
  expect([popped!.alive, Math.round(near!.vx), near!.squish, far!.vx]).toEqual([false, 70, 0.6, 0]);
});
