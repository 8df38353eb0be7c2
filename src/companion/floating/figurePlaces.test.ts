/*
 * Pins the pure geometry that moves a figure between corners, window sizes, standing and peeking,
 * dialogs, and the two bands of a scene.
 */
import { peekCompanionLayout } from "@/companion/portrait/peekLayout";
import { focusStand } from "./companionSizes";
import {
  companionFraction,
  dialogCoversPeek,
  dialogPerch,
  liftedPeek,
  peekFromStanding,
  placeCompanion,
  snapCompanion,
  standFromPeek,
} from "./figurePlaces";

const ROOM = { left: 0, right: 300, top: 100, bottom: 500 };

// The middle is (150, 300), and a point exactly on it counts as right and low. The middle third
// runs from 100 to 200 with its ends included, and matters only in the lower half.
test.each([
  ["high at the left", { x: 149, y: 299 }, false, { x: 0, y: 100 }],
  ["exactly in the middle", { x: 150, y: 300 }, false, { x: 300, y: 500 }],
  ["low in the middle third", { x: 100, y: 300 }, true, { x: 150, y: 500 }],
  ["high in the middle third", { x: 150, y: 299 }, true, { x: 300, y: 100 }],
])("a figure let go %s", (_, point, bottomCenter, corner) => {
  expect(snapCompanion(point, ROOM, { bottomCenter })).toEqual(corner);
});

test("a figure keeps its place when the window changes, also where it had no choice", () => {
  // The point is first clamped to y 500, so the share is (0.25, 1), which gives x 150 in a room
  // 600 wide.
  const share = companionFraction({ x: 75, y: 900 }, ROOM);
  expect(placeCompanion(share, { left: 0, right: 600, top: 0, bottom: 40 })).toEqual({ x: 150, y: 40 });
  // A room without width would divide by zero; the share is 0 there.
  expect(companionFraction({ x: 5, y: 100 }, { ...ROOM, right: 0 })).toEqual({ x: 0, y: 0 });
});

test("a figure that stands up and peeks again is where it was", () => {
  const { head, frame } = peekCompanionLayout(100, "right");
  const heads = { head, standingHead: 80, bounds: ROOM };
  const range = { ceiling: 100, floor: 640, height: frame.height };
  const y = 100 + 0.5 * (640 - frame.height - 100);
  // Only the peek's y counts here: the side picks x, so 250 becomes the right bound, 300.
  const point = standFromPeek({ ...heads, peek: { x: 250, y }, side: "right" });
  expect(point.x).toBe(300);
  expect(peekFromStanding({ ...heads, ...range, point })).toBeCloseTo(0.5);
  // At the lower bound the clamp may have hidden the true height, so the figure peeks at its
  // lowest.
  expect(peekFromStanding({ ...heads, ...range, point: { x: 0, y: 500 } })).toBe(1);
});

test("beside a dialog he peeks above it, or stands on its edge", () => {
  // At home the figure spans 400 to 480, so a dialog that begins at exactly 480 only touches it.
  const peek = { home: 400, height: 80, top: 450 };
  expect([
    dialogCoversPeek({ ...peek, bottom: 700 }),
    dialogCoversPeek({ ...peek, top: 480, bottom: 700 }),
  ]).toEqual([true, false]);
  expect([liftedPeek({ ...peek, ceiling: 50 }), liftedPeek({ ...peek, ceiling: 390 })]).toEqual([370, 390]);
  const perch = { dialog: { x: 20, y: 200 }, floor: 4, ceiling: 54, minHeight: 76 };
  // The feet stand at 204, with 150 free above them; the height is capped at 112, so the top is
  // 92.
  expect(dialogPerch({ ...perch, maxHeight: 112 })).toEqual({ x: 34, y: 92, height: 112 });
});

// A band below 96 holds no figure, and the shore wins over a usable ring only from 1.15 times its
// height.
test.each([
  [95, null, false, null],
  [95, 100, false, ["shore", 100]],
  [100, 114, false, ["ring", 100]],
  [100, 115, false, ["shore", 115]],
  [100, 200, true, ["ring", 100]],
])("with %s at the ring and %s at the shore", (ring, shore, preferRing, expected) => {
  const band = (bottom: number) => ({ top: 0, bottom });
  const stand = focusStand({
    ring: band(ring),
    shore: shore === null ? null : band(shore),
    nominal: 999,
    preferRing,
  });
  expect(stand && [stand.place, stand.body]).toEqual(expected);
});
