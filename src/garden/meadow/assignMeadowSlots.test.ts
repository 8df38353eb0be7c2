/*
 * Checks how flowers get their slots against the real islet art, so the expected numbers change
 * with its rows and order. It covers the spread, the replacement once the islet is full, the
 * repair of a faulty order, and the way from a slot to a box on screen.
 */
import { getCoverTransform } from "@/core/background/getCoverTransform";
import { FLOWER_SPECIES, type FlowerSpecies } from "@/garden/model/flowerSpecies";
import { meadowGivesWay } from "@/garden/model/meadowTurnover";
import { testPlant } from "@/garden/model/testGarden";
import { assignMeadowSlots, fillOrder, isletGivesWay } from "./assignMeadowSlots";
import { isletMeadowArt as art } from "./isletMeadowArt";
import { isletSlotBox } from "./meadowArt";

/**
 * From index 28 the species start again in the other colour, so 46 flowers repeat species but hold
 * no twins.
 */
const flowers = (count: number) =>
  Array.from({ length: count }, (_, index) =>
    testPlant(`1:${index}`, index + 1, "rose", {
      look: { species: FLOWER_SPECIES[index % 28]!, color: index < 28 ? "light" : "alt", dew: false },
    }),
  );
const slotsOf = (plants: ReturnType<typeof flowers>) =>
  assignMeadowSlots(plants, art).placed.map(({ slot }) => slot);

test("flowers spread over the islet, and a twin moves away from its like", () => {
  // Without twins the slots are simply the first ten of the art's order.
  expect(slotsOf(flowers(10))).toEqual([18, 35, 29, 4, 6, 13, 23, 36, 30, 15]);
  // Slot 15 is next, but it lies hypot(32, 2.5 × 12) ≈ 43.9 from the twin in slot 18, under the
  // reach of 46. Slot 12 is the nearest clear one.
  expect(slotsOf([...flowers(9), testPlant("2:1", 99, "jasmine")]).at(-1)).toBe(12);
});

test("the 44th flower fills the islet, and later ones take the places of the commonest", () => {
  expect(assignMeadowSlots(flowers(43), art).filledBy).toBeNull();
  expect(assignMeadowSlots(flowers(46), art).filledBy).toBe("1:43");
  // The two oldest flowers of doubled species go, and the newcomers join the end of the list in
  // their slots, 18 and 35.
  expect(slotsOf(flowers(46))).toEqual([...slotsOf(flowers(44)).slice(2), 18, 35]);
  // Among fifty twins no clear slot is left at some point; the next free one is then taken, so the
  // islet still fills.
  expect(new Set(slotsOf(Array.from({ length: 50 }, (_, index) => testPlant(`1:${index}`, 1)))).size).toBe(
    44,
  );
});

// An exclamation mark makes a plant that is to be kept. The oldest of the commonest species goes;
// if every plant is marked, the marks no longer count.
test.each([
  ["daisy rose tulip rose iris", 1],
  ["daisy rose! tulip rose iris", 3],
  ["daisy rose! tulip rose! iris", 0],
  ["daisy! rose! tulip! rose! iris!", 1],
])("of %s, number %d gives way", (names, position) => {
  const meadow = names.split(" ").map((name, index) => {
    const [species] = name.split("!") as [FlowerSpecies];
    return testPlant(`1:${index}`, 1, species, name.endsWith("!") ? { reason: "returned" } : {});
  });
  expect(meadowGivesWay(meadow, isletGivesWay)).toBe(position);
});

test("an order with mistakes still fills every slot once", () => {
  // The repeated 2 counts once, 7 and -1 are out of range, and 0.5 is no whole number.
  expect(fillOrder({ ...art, slots: art.slots.slice(0, 4), order: [2, 2, 7, -1, 0.5] })).toEqual([
    2, 0, 1, 3,
  ]);
});

test("every root is in the grass, and lands on it on a phone", () => {
  for (const { x, y } of art.slots) expect(Math.hypot((x - 355) / 222, (y - 927) / 60)).toBeLessThan(1);
  // The height decides the scale, 844 / 1280 ≈ 0.659, and the sides are cropped by 42.4 each: x is
  // 252 × 0.659 − 42.4 ≈ 123.8.
  const box = isletSlotBox(art.slots[18]!, art.tile, getCoverTransform({ width: 390, height: 844 }));
  const measures = [box.left + box.originX, box.top + box.originY, box.width, box.height];
  expect(measures.map((value) => value.toFixed(1))).toEqual(["123.8", "627.7", "17.8", "26.4"]);
});
