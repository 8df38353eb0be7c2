/*
 * Checks the geometry of the lake on one phone-sized frame. The main test moves a control down the
 * screen under each arrangement and looks for lights that collide; the others pin down the seats
 * on the rocks, rows that are narrow or low, a fully covered frame, the text estimates and the
 * strip kept for the button.
 */
import { buildLakeGeometry, type LakeGeometryOptions } from "./buildLakeGeometry";
import { estimateLines, estimateTextWidth } from "./estimateTextWidth";
import { coveredBy, footprint, overlaps } from "./lakeSlot";
import { landmarkFootprint } from "./landmarkPlaces";
import { reservedActionArea } from "./rowPlaces";

const frame = { width: 390, height: 844 };
const row = { x: 0, y: 744, width: 390, height: 40 };
const ids = (options: Partial<LakeGeometryOptions>) =>
  buildLakeGeometry({ frame, ...options }).near.map(({ id }) => id);

test.each<[string, Partial<LakeGeometryOptions>]>([
  ["the open lake", {}],
  ["the open lake, filled up", { fillsGaps: true }],
  ["the rocks", { front: row }],
  ["the front row", { front: row, ringClear: [{ x: 0, y: 0, ...frame }] }],
  ["the shore", { shore: row }],
])("on %s nothing stands on a control or on another light", (_, options) => {
  // The control takes 20 positions, from 420 to 781.
  for (let top = 420; top < 800; top += 19) {
    const keepClear = [{ x: 110, y: top, width: 170, height: 48 }];
    const lake = buildLakeGeometry({ frame, keepClear, roomName: "المساء", ...options });
    // Slots in conflict stay in `near` and are only named, so they are taken out before the lights
    // are compared.
    const covered = [...lake.selfConflicts, ...lake.landmarkConflicts];
    const lights = [lake.self!, ...lake.near.filter(({ id }) => !covered.includes(id))];
    // Without this the two checks below would also pass on an empty lake.
    expect(lights.length).toBeGreaterThan(2);
    expect([...lights, ...lake.horizon].filter((slot) => coveredBy(slot, keepClear))).toEqual([]);
    expect(
      lights.filter((a) => lights.some((b) => a !== b && overlaps(footprint(a, 0), footprint(b, 0)))),
    ).toEqual([]);
    if (lake.landmark) expect(overlaps(landmarkFootprint(lake.landmark), keepClear[0]!)).toBe(false);
  }
});

test("the rocks seat the user in front and eight others outwards, the sides in turn", () => {
  const { self, near, horizon } = buildLakeGeometry({ frame, front: row });
  expect(self?.id).toBe("ring90");
  // The pairs read RL, LR, RL, LR: one light on each side, with the leading side changing.
  expect(near.map(({ x }) => (x > self!.x ? "R" : "L")).join("")).toBe("RLLRRLLR");
  expect(horizon).toHaveLength(40);
});

test("a row holds the neighbours that its width allows, and nobody when it is too low", () => {
  // Places that fill the row have ids starting with `shoref`; without them, one neighbour a side
  // is left.
  expect(
    ids({ shore: { x: 95, y: 700, width: 200, height: 30 } }).filter((id) => !id.startsWith("shoref")),
  ).toEqual(["shorer1", "shorel1"]);
  // A shore that is too low leaves the lake empty instead of falling back to open water.
  expect(buildLakeGeometry({ frame, shore: { ...row, height: 17.9 } })).toMatchObject({
    self: null,
    near: [],
  });
});

test("a covered frame holds nothing", () => {
  const keepClear = [{ x: 0, y: 0, ...frame }];
  expect(buildLakeGeometry({ frame, keepClear, roomName: "المساء", fillsGaps: true })).toMatchObject({
    self: null,
    near: [],
    landmark: null,
    horizon: [],
  });
});

test("text is measured by its joined forms, and marks take no room", () => {
  // The vowel sign and the direction mark add nothing to the letter's 7.844.
  expect(estimateTextWidth("لَ\u200F", 10)).toBeCloseTo(0.74 * 10.6);
  // The two letters join into one form, narrower than the first letter alone.
  expect(estimateTextWidth("لا", 10)).toBeCloseTo(0.66 * 10.6);
  // Two letters fit on a line, so five without a space need 2 + 2 + 1.
  expect(estimateLines("aaaaa", estimateTextWidth("aa", 10), 10)).toBe(3);
});

test("a strip keeps its middle for the button, wider for larger text", () => {
  const strip = { x: 0, y: 10, width: 400, height: 56 };
  // 200 * 1.5 = 300, centred in 400, leaves 50 on the left.
  expect(reservedActionArea(strip, 1.5)).toEqual({ ...strip, x: 50, width: 300 });
  // Text smaller than normal does not shrink the area below 200.
  expect(reservedActionArea(strip, 0.8)).toMatchObject({ width: 200 });
  expect(reservedActionArea({ ...strip, height: Number.NaN })).toBeNull();
});
