/*
 * Pins the flower drawing by exact numbers: petal paths, the cup and the dew drops, the count of
 * parts for each species and stage, the colours, and the placing of a root. Any change of shape or
 * rounding shows up here as a changed string or count. The full and compact counts stand side by
 * side, so a part lost at small sizes by mistake is seen too.
 */
import { FLOWER_SPECIES } from "@/garden/model/flowerSpecies";
import { bloomParts, dewParts, letter } from "./bloomParts";
import { flowerSpriteFrame } from "./flowerFrameSet";
import { flowerPalette, silhouettePalette } from "./flowerPalette";
import { flowerParts, flowerTransform } from "./flowerParts";
import { petal } from "./petal";

// The petal starts the fourth number out from the centre, along the angle: at -90 degrees 27 - 4 =
// 23. The tip of the first lies its length further, 23 - 24 = -1.
test.each([
  [petal(50, 27, -90, 4, 24, 7.5, "pointed"), "M50 23 C41.4 15.8 44.4 5.7 50 -1 C55.6 5.7 58.6 15.8 50 23 Z"],
  [
    petal(50, 27, -54, 4, 22, 12, "round"),
    "M52.4 23.8 C43.3 11.7 55.1 -1.4 65.3 6 C75.5 13.4 66.6 28.7 52.4 23.8 Z",
  ],
  [
    petal(50, 27, -90, 5, 21, 6, "notched"),
    "M50 22 C42.5 17.8 42.2 1.4 47.9 1.8 Q50 5.2 52.1 1.8 C57.8 1.4 57.5 17.8 50 22 Z",
  ],
  [
    petal(50, 28, -90, 4, 20, 8, "frill"),
    "M50 24 C41.6 18 41.2 11 42 7.2 L45 4 L47.6 6 L50 3.4 L52.4 6 L55 4 L58 7.2 C58.8 11 58.4 18 50 24 Z",
  ],
])("petal %#", (drawn, path) => expect(drawn).toBe(path));

test("the cup keeps its foot on the stem at every scale, and a drop points upward", () => {
  // The foot is the point 50 50 halfway through the path, which a cup scale of 1.1 has left in
  // place.
  expect(letter(2, false, { cup: 1.1 })[0]).toMatchObject({
    d: "M26.9 24.7 C24.7 41.2 36.8 50 50 50 C63.2 50 75.3 41.2 73.1 24.7 C72 23 70.4 23 69.3 24.7 C63.2 31.3 57.7 34.1 50 34.1 C42.3 34.1 36.8 31.3 30.8 24.7 C29.7 23 28 23 26.9 24.7 Z",
  });
  // The drop starts at its tip, y 37.1, and swells near y 41.9; y grows downward, so the tip is on
  // top.
  expect(dewParts("full", 2).slice(0, 2)).toMatchObject([
    {
      d: "M41 37.1 C43.3 40 43.6 41.5 43.6 41.9 C43.6 43.9 38.4 43.9 38.4 41.9 C38.4 41.5 38.7 40 41 37.1 Z",
    },
    { cx: 40.1, cy: 41.3, r: 0.7 },
  ]);
});

test("every species and stage has all its parts, and loses only the fine ones when small", () => {
  const blooms = FLOWER_SPECIES.map(
    (species) => `${bloomParts(species, "full", 2).length}/${bloomParts(species, "compact", 2).length}`,
  );
  // The pairs follow the order of FLOWER_SPECIES, so moving a species there changes this string.
  expect(blooms.join(" ")).toBe(
    "9/7 15/13 7/5 17/7 10/8 6/3 7/5 16/14 9/7 15/12 9/7 8/6 12/10 9/7 14/12 10/8 41/34 16/7 10/8 13/11 9/6 6/4 10/8 28/26 16/14 34/32 18/16 13/11",
  );
  const stages = ([1, 2, 3, 4] as const).map(
    (stage) => `${flowerParts(stage).length}/${flowerParts(stage, { detail: "compact" }).length}`,
  );
  // Stage 4 is 5/4 of ground, stem and leaves plus the 9/7 of the default look.
  expect(stages).toEqual(["5/4", "5/4", "8/6", "14/11"]);
});

test("back petals are paler than the tint, and a silhouette has two colours", () => {
  expect(flowerPalette()).toMatchObject({
    petalFront: "#E2CFC8",
    petalSide: "#E7D8D2",
    petalBack: "#EEE2DE",
  });
  // The set drops repeats, so this holds however many palette keys share the two colours.
  expect(new Set(Object.values(silhouettePalette(true)))).toEqual(new Set(["#3A4741", "#6F7D76"]));
});

test("a plant's root is put on a point, drawn or as a picture", () => {
  expect(flowerTransform({ x: 100, y: 200 }, 0.5)).toBe("translate(75 152) scale(0.5)");
  // A 50-point picture of the 100-unit box has scale 0.5, hence the same corner as above: 100 - 25
  // and 200 - 48.
  expect(flowerSpriteFrame({ x: 100, y: 200 }, 50)).toEqual({ left: 75, top: 152, width: 50, height: 50 });
});
