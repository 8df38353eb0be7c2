import { asInteger } from "@/core/parse";
import { glintsOnBloom, type GrowthPlant } from "@/garden/model/growthPlant";
import { meadowGivesWay, type MeadowRule } from "@/garden/model/meadowTurnover";
import type { MeadowArt, MeadowSlot } from "./meadowArt";

export interface MeadowPlacement {
  plant: GrowthPlant;
  slot: number;
}

export interface MeadowLayout {
  /** The oldest first. */
  placed: MeadowPlacement[];
  /** The flower that took the last free slot. */
  filledBy: string | null;
}

/** Rare and pearl flowers are spared while there are others. */
export const isletGivesWay: MeadowRule<GrowthPlant> = {
  kindOf: (plant) => plant.look.species,
  keep: glintsOnBloom,
};

/** Every slot once; those that the art's order leaves out come last. */
export function fillOrder({ order, slots }: MeadowArt): number[] {
  return [...new Set([...order, ...slots.keys()])].filter(
    (slot) => asInteger(slot, 0, slots.length - 1) !== null,
  );
}

/** A flower's slot depends only on those before it, so a new one never moves the others. */
export function assignMeadowSlots(plants: readonly GrowthPlant[], art: MeadowArt): MeadowLayout {
  let free = fillOrder(art);
  const layout: MeadowLayout = { placed: [], filledBy: null };
  if (free.length === 0) return layout;
  const { placed } = layout;
  for (const plant of plants) {
    if (free.length === 0) {
      const held = placed.map((placement) => placement.plant);
      const [gone] = placed.splice(meadowGivesWay(held, isletGivesWay), 1);
      placed.push({ plant, slot: gone!.slot });
      continue;
    }
    const slot = chooseSlot(plant, free, placed, art);
    free = free.filter((other) => other !== slot);
    placed.push({ plant, slot });
    if (free.length === 0) layout.filledBy = plant.id;
  }
  return layout;
}

/** The next free slot, or the nearest to it that has no twin of the flower for a neighbour. */
function chooseSlot(
  { look }: GrowthPlant,
  free: readonly number[],
  placed: readonly MeadowPlacement[],
  { slots, neighbours }: MeadowArt,
): number {
  const distance = (a: number, b: number) =>
    Math.hypot(slots[a]!.x - slots[b]!.x, neighbours.depthWeight * (slots[a]!.y - slots[b]!.y));
  const twins = placed.filter(
    ({ plant }) => plant.look.species === look.species && plant.look.color === look.color,
  );
  const next = free[0]!;
  const clear = free.filter((slot) => twins.every((twin) => distance(slot, twin.slot) >= neighbours.reach));
  return clear.reduce(
    (best, slot) => (distance(slot, next) < distance(best, next) ? slot : best),
    clear[0] ?? next,
  );
}

/** From the back to the front. */
export function meadowLayer(
  placed: readonly MeadowPlacement[],
  slots: readonly MeadowSlot[],
  layer: MeadowSlot["layer"],
): MeadowPlacement[] {
  return placed
    .filter(({ slot }) => slots[slot]?.layer === layer)
    .sort((a, b) => slots[a.slot]!.y - slots[b.slot]!.y || a.slot - b.slot);
}
