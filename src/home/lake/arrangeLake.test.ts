/*
 * Tests the arrangements on one phone-sized frame, mostly through the geometry built from them:
 * how many people still find a place, and where the line goes.
 */
import { buildLakeGeometry } from "@/rooms/geometry/buildLakeGeometry";
import { arrangeOpenLake, arrangeQuietLake } from "./arrangeLake";

const frame = { width: 390, height: 844 };
const centred = (y: number, width: number, height = 48) => ({
  x: (frame.width - width) / 2,
  y,
  width,
  height,
});
/**
 * The dial ends at 502, the text under it at 520, and the floor lies at 686 + 6 = 692. That leaves
 * a gap of 172 alone, 124 with the offer and 76 with the hint as well, where the line turns
 * compact.
 */
const always = [centred(56, 390, 446), centred(502, 240, 18), { ...centred(686, 100), isFloor: true }];

test.each([
  ["alone", [], 6],
  ["with an offer", [centred(520, 220)], 4],
  ["with an offer and a hint", [centred(520, 220), centred(568, 240)], 4],
])("beside the plan %s the resting lake still shows company", (_, more, least) => {
  const { stage, block } = arrangeOpenLake(frame, [...always, ...more], 110, 1);
  const { self, near } = buildLakeGeometry({ ...stage, fillsGaps: true, roomName: "المساء" });
  expect(block).not.toBeNull();
  expect(self).not.toBeNull();
  expect(near.length).toBeGreaterThanOrEqual(least);
});

// The offer ends at 568 and the floor is 576, so a gap of 8 sends the line to the sky. That needs
// an obstacle beginning where the sky ends, at 56; with the dial pushed down to 110 there is none,
// and the block is null.
test("where a banner takes its place the line goes above the dial, but never onto a notice", () => {
  const sky = { ...centred(0, 140, 56), isSky: true };
  const [dial, ...below] = [...always, centred(520, 220), { ...centred(570, 100), isFloor: true }];
  const { block } = arrangeOpenLake(frame, [sky, dial!, ...below], 110, 1);
  expect(frame.height - block!.bottomOffset).toBeLessThan(80);
  expect(block!.sign!.width).toBeLessThanOrEqual(sky.width);
  expect(arrangeOpenLake(frame, [sky, { ...dial!, y: 110 }, ...below], 110, 1).block).toBeNull();
});

test("in a quiet focus people stand on the rocks, and over a film in one row", () => {
  const lake = (hasIslet: boolean) =>
    buildLakeGeometry(
      arrangeQuietLake(frame, { top: 420, shore: 742 }, { hasIslet, bottomInset: 0, fontScale: 1 }).stage,
    );
  expect(lake(true).self?.id).toBe("ring90");
  expect(lake(true).near.filter(({ id }) => id.startsWith("ring"))).toHaveLength(8);
  expect(lake(false).near.filter(({ shore }) => shore).length).toBeGreaterThanOrEqual(6);
});
