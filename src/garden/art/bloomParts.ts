/*
 * Turns a species into a list of shapes for a flower head, in coordinates around a cup whose base
 * is at 50, 50. `bloomParts` takes petals and marks from `speciesBlooms` and puts the shared
 * `letter` between them, while `dewParts` makes the drops separately. Colours are palette keys,
 * not values, and line widths are multiplied by `outline`. The lists run from back to front, so
 * their order matters.
 */
import type { FlowerSpecies } from "@/garden/model/flowerSpecies";
import { circle, type FlowerDetail, type FlowerPart, path, point, toTenths } from "./flowerPart";
import { petal } from "./petal";
import { type BloomMark, speciesBlooms } from "./speciesBlooms";

export const HEART_CENTRE = { x: 50, y: 23.5 } as const;

/** Two on the cup and one on the left leaf: x, y and size. */
export const DEW_DROPS = [
  [41, 41, 2.6],
  [59, 43, 2.1],
  [30, 72, 2.3],
] as const;

export function bloomParts(species: FlowerSpecies, detail: FlowerDetail, outline: number): FlowerPart[] {
  // A species without an entry gets the jasmine's shapes. A missing `cup` or `heart` stays
  // undefined here and takes the defaults of `letter`.
  const { petals, marks = [], over = [], cup, heart } = speciesBlooms[species] ?? speciesBlooms.jasmine;
  const isFull = detail === "full";
  // Fine marks appear only in full detail. Each part is copied, so that scaling its width does not
  // change the shared table.
  const drawMarks = (all: BloomMark[]) =>
    all
      .filter(({ isFine }) => isFull || !isFine)
      .map(({ part }) => (part.width ? { ...part, width: part.width * outline } : { ...part }));
  return [
    ...petals
      .flat()
      .map(({ centre, size, shape, angle, fill, line }) =>
        path(petal(...centre, angle, ...size, shape), { fill, stroke: "petalLine", width: line * outline }),
      ),
    ...drawMarks(marks.flat()),
    ...letter(outline, isFull, { cup, heart }),
    ...drawMarks(over),
  ];
}

/** The crescent cup under a golden heart: the app's mark, which every flower carries. */
export function letter(outline: number, full: boolean, { cup = 1, heart = 7 } = {}): FlowerPart[] {
  // Scales offsets about 50, 50: with `cup` 1 the left tip (-21, -23) lies at 29, 27, and with
  // `cup` 2 at 8, 4.
  const at = (dx: number, dy: number) => point(50 + dx * cup, 50 + dy * cup);
  const bowl = [
    `M${at(-21, -23)}`,
    `C${at(-23, -8)} ${at(-12, 0)} ${at(0, 0)}`,
    `C${at(12, 0)} ${at(23, -8)} ${at(21, -23)}`,
    `C${at(20, -24.5)} ${at(18.5, -24.5)} ${at(17.5, -23)}`,
    `C${at(12, -17)} ${at(7, -14.5)} ${at(0, -14.5)}`,
    `C${at(-7, -14.5)} ${at(-12, -17)} ${at(-17.5, -23)}`,
    `C${at(-18.5, -24.5)} ${at(-20, -24.5)} ${at(-21, -23)}`,
    "Z",
  ];
  // The heart keeps its centre whatever `cup` is; only its radius changes.
  const { x, y } = HEART_CENTRE;
  const parts = [
    path(bowl.join(" "), { fill: "petalFront", stroke: "petalLine", width: outline }),
    circle(x, y, heart, { fill: "heart", stroke: "heartLine", width: 0.9 * outline }),
  ];
  if (!full) return parts;
  return [
    ...parts,
    circle(x - 0.34 * heart, y - 0.36 * heart, 0.3 * heart, { fill: "shine", opacity: 0.75 }),
    path(`M${at(-14, -13)} Q${at(-8, -7)} ${at(0, -6)}`, {
      stroke: "shine",
      width: 0.9 * outline,
      opacity: 0.45,
    }),
  ];
}

export function dewParts(detail: FlowerDetail, outline: number): FlowerPart[] {
  return DEW_DROPS.flatMap(([x, y, r]) => {
    // Offsets count in drop sizes: the first drop, at 41, 41 with size 2.6, has its tip 3.9
    // higher, at 37.1.
    const at = (dx: number, dy: number) => point(x + dx * r, y + dy * r);
    const shape = [
      `M${at(0, -1.5)}`,
      `C${at(0.9, -0.4)} ${at(1, 0.2)} ${at(1, 0.35)}`,
      `C${at(1, 1.1)} ${at(-1, 1.1)} ${at(-1, 0.35)}`,
      `C${at(-1, 0.2)} ${at(-0.9, -0.4)} ${at(0, -1.5)}`,
      "Z",
    ];
    const drop = path(shape.join(" "), { fill: "dew", stroke: "dewLine", width: 0.7 * outline });
    if (detail !== "full") return [drop];
    const shine = { fill: "shine", opacity: 0.8 } as const;
    return [drop, circle(toTenths(x - 0.35 * r), toTenths(y + 0.1 * r), toTenths(0.28 * r), shine)];
  });
}
