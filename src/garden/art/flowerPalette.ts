/*
 * Holds the fixed colours of the plants and derives a full palette from a look. `flowerPalette`
 * mixes the species' tint with white for the petals further back, and `silhouettePalette` reuses
 * its keys with just two colours. Unknown species, colours and amounts fall back to usable values.
 */
import { clamp } from "@/core/clamp";
import {
  DEFAULT_LOOK,
  type FlowerLook,
  isFlowerColor,
  isFlowerSpecies,
  speciesTint,
} from "@/garden/model/flowerSpecies";
import { isGrowthColor } from "@/garden/model/growthPlant";

export const flowerColors = {
  ink: "#22302A",
  stem: "#58873A",
  leaf: "#93BF5E",
  vein: "#DCEBB2",
  heart: "#F2B83D",
  bud: "#CFDDB4",
  dew: "#E4F4FB",
  soil: "#9A7450",
  ground: "#5E5038",
} as const;

export const silhouetteColors = {
  light: { fill: "#DCE2DE", line: "#A8B3AD" },
  dark: { fill: "#3A4741", line: "#6F7D76" },
} as const;

export type SilhouetteTone = keyof typeof silhouetteColors;
export type FlowerPalette = ReturnType<typeof flowerPalette>;
export type PaletteKey = keyof FlowerPalette;

const WHITE = "#FFFFFF";

export function mixColor(from: string, to: string, amount: number): string {
  // An invalid start becomes the default look's tint, and an invalid end becomes the start, which
  // leaves the colour unmixed.
  const start = isGrowthColor(from) ? from : speciesTint(DEFAULT_LOOK.species, DEFAULT_LOOK.color);
  const end = isGrowthColor(to) ? to : start;
  const share = Number.isFinite(amount) ? clamp(amount, 0, 1) : 0;
  // Mixes red, green and blue separately: 3D towards FF by 0.4 is 61 + 194 * 0.4, rounded to 139,
  // or 8B. Padding keeps small values at two digits.
  const channels = [1, 3, 5].map((at) => {
    const [first = 0, last = 0] = [start, end].map((color) => Number.parseInt(color.slice(at, at + 2), 16));
    return Math.round(first + (last - first) * share)
      .toString(16)
      .padStart(2, "0");
  });
  return `#${channels.join("").toUpperCase()}`;
}

export function flowerPalette({ species, color }: FlowerLook = DEFAULT_LOOK) {
  const tint = speciesTint(
    isFlowerSpecies(species) ? species : DEFAULT_LOOK.species,
    isFlowerColor(color) ? color : DEFAULT_LOOK.color,
  );
  // `ink` is no key of the palette; it reaches the parts through the line colours below.
  const { ink, ...plain } = flowerColors as Record<keyof typeof flowerColors, string>;
  return {
    ...plain,
    seed: plain.heart,
    calyx: plain.leaf,
    shine: WHITE as string,
    petalBack: mixColor(tint, WHITE, 0.4),
    petalSide: mixColor(tint, WHITE, 0.18),
    petalFront: tint,
    seedLine: ink,
    leafLine: ink,
    heartLine: ink,
    dewLine: ink,
    petalLine: ink,
  };
}

export function silhouettePalette(dark = false): FlowerPalette {
  const { fill, line } = silhouetteColors[dark ? "dark" : "light"];
  // The ending of the key decides: an outline colour has to end in "Line", or it gets the fill and
  // vanishes into the shape.
  const colors = Object.keys(flowerPalette()).map((key) => [key, key.endsWith("Line") ? line : fill]);
  return Object.fromEntries(colors);
}
