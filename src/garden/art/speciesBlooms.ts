/*
 * Describes the bloom of each species as plain data, petals by place, size, shape and angle, and
 * marks as ready parts. The helpers write the table's entries and run once, when the module loads.
 * Petals stay numbers and names in the terms that `petal` takes, so their outlines are worked out
 * later, while the paths and circles of marks are built here. Petals and marks share one
 * coordinate space, and fills and strokes are palette keys, so the table itself holds no colours.
 */
import type { FlowerSpecies } from "@/garden/model/flowerSpecies";
import type { PaletteKey } from "./flowerPalette";
import { circle, type FlowerPart, path } from "./flowerPart";
import type { PetalShape } from "./petal";

// Data, because tools/art/flowers.mjs paints the bundled pictures from the same table.

type Point = [x: number, y: number];
/**
 * The base lies `inner` from the centre and the tip `inner + length`. An upright jasmine petal of
 * 5 and 21 around y = 26 therefore ends at y = 0. The width is measured to each side of the
 * petal's axis: a frill of width 8 has corners 8 to either side and spans 16.
 */
type Size = [inner: number, length: number, width: number];

export interface BloomPetal {
  centre: Point;
  size: Size;
  shape: PetalShape;
  /**
   * In degrees, with y growing downwards: 0 points right, -90 up and 180 left. To mirror a petal
   * left to right, take its angle from 180 or -180, as the iris does with -132 and -48, or 168 and
   * 12.
   */
  angle: number;
  fill: PaletteKey;
  /** In widths of the outline. */
  line: number;
}

/** The width of its part counts in widths of the outline. A fine mark is left out of a small drawing. */
export interface BloomMark {
  part: FlowerPart;
  isFine?: true;
}

/** From the back: petals, marks, the cup and heart that all species share, and marks over those. */
export interface Bloom {
  /** Rings and single petals. */
  petals: BloomPetal[][];
  /**
   * Groups rather than one flat list, so that the result of each helper goes in as it is. `over`
   * is flat and takes the result of a single helper.
   */
  marks?: BloomMark[][];
  /** The cup's scale. */
  cup?: number;
  /** The heart's radius. */
  heart?: number;
  /**
   * For marks that the heart would cover. The sunflower's dots lie here because its heart has a
   * radius of 9.
   */
  over?: BloomMark[];
}

/** Round the whole circle for a span of 360, else with a petal at either end of the span. */
function ring(
  count: number,
  centre: Point,
  size: Size,
  shape: PetalShape,
  first: number,
  span: number,
  fill: PaletteKey,
  line = 1,
): BloomPetal[] {
  // A full circle divides by the count, since a last petal at 360 would lie on the first. A fan
  // divides by the gaps: the daisy's 11 petals over 164 stand 16.4 apart, from -172 to -8. A fan
  // is upright when `first` is -90 less half its span, here -90 - 82. The floor of 1 keeps a lone
  // petal from 0 / 0, which would make its angle NaN.
  const step = span === 360 ? 360 / count : span / Math.max(1, count - 1);
  // The petals of a ring share one `centre` and one `size` array, so changing either in place
  // would change the whole ring.
  return Array.from({ length: count }, (_, index) => ({
    centre,
    size,
    shape,
    angle: first + step * index,
    fill,
    line,
  }));
}

/**
 * A list of one, so that it can stand among the rings in `petals`. Its index is 0, which leaves
 * the angle as given.
 */
function single(centre: Point, size: Size, shape: PetalShape, angle: number, fill: PaletteKey) {
  return ring(1, centre, size, shape, angle, 0, fill);
}

/**
 * Not marked as fine, because sheets can be the bloom itself: the bellflower and the morning glory
 * have no petals and would lose their shape in a small drawing.
 */
function sheet(d: string, fill: PaletteKey, width = 1): BloomMark[] {
  return [{ part: path(d, { fill, stroke: "petalLine", width }) }];
}

/**
 * Always fine, so it suits veins and folds. A stroke that must stay in a small drawing is written
 * out as a plain mark, as in the calla.
 */
function line(d: string, stroke: PaletteKey, width: number, opacity?: number): BloomMark[] {
  return [{ part: path(d, { stroke, width, opacity }), isFine: true }];
}

/**
 * The points are places in the drawing, not offsets from a bloom's centre, so moving a ring means
 * moving its dots too.
 */
function dots(points: Point[], radius: number, fill: PaletteKey, opacity: number): BloomMark[] {
  return points.map(([x, y]) => ({ part: circle(x, y, radius, { fill, opacity }), isFine: true }));
}

/**
 * One pair, mirrored about x = 50, that narrows and shrinks as the row goes down. Row 0 has its
 * centres at 44 and 56, y = 10, with a radius of 3.6; row 4 has them at 46.4 and 53.6, y = 34,
 * with 2.4.
 */
function beads(row: number): BloomMark[] {
  return [-1, 1].map((side) => ({
    part: circle(50 + side * (6 - 0.6 * row), 10 + 6 * row, 3.6 - 0.3 * row, {
      fill: "petalSide",
      stroke: "petalLine",
      width: 0.7,
    }),
  }));
}

/**
 * The type asks for an entry for every species. Where two rings share a centre, the second often
 * starts half a step later to fill the gaps: the sunflower's 16 petals are 22.5 apart, so its
 * second ring starts at -90 + 11.25 = -78.75.
 */
export const speciesBlooms: Readonly<Record<FlowerSpecies, Bloom>> = {
  jasmine: { petals: [ring(5, [50, 26], [5, 21, 5.5], "round", -90, 360, "petalSide")], cup: 0.88, heart: 6 },
  daisy: { petals: [ring(11, [50, 28], [7, 19, 3.2], "round", -172, 164, "petalBack", 0.85)] },
  tulip: {
    petals: [
      single([50, 42], [0, 38, 10], "pointed", -90, "petalBack"),
      single([50, 44], [0, 32, 9], "pointed", -118, "petalSide"),
      single([50, 44], [0, 32, 9], "pointed", -62, "petalSide"),
    ],
  },
  anemone: {
    petals: [ring(5, [50, 27], [3, 23, 11], "round", -90, 360, "petalSide")],
    marks: [
      dots(
        [
          [61, 23.5],
          [57.8, 31.3],
          [50, 34.5],
          [42.2, 31.3],
          [39, 23.5],
          [42.2, 15.7],
          [50, 12.5],
          [57.8, 15.7],
        ],
        1.3,
        "petalLine",
        0.6,
      ),
    ],
  },
  narcissus: { petals: [ring(6, [50, 27], [4, 24, 7.5], "pointed", -90, 360, "petalBack")], cup: 1.1 },
  bellflower: {
    petals: [],
    marks: [
      sheet(
        "M31 45 C26 34 23 22 24 9 Q30.5 17 37 9 Q43.5 17 50 9 Q56.5 17 63 9 Q69.5 17 76 9 C77 22 74 34 69 45 Z",
        "petalSide",
      ),
      line("M37 13 C38 24 39 33 41 40 M63 13 C62 24 61 33 59 40", "petalLine", 0.6, 0.45),
    ],
  },
  morning_glory: {
    petals: [],
    marks: [
      sheet("M50 40 C39 34 38 15 47 6 C49 4.3 51 4.3 53 6 C62 15 61 34 50 40 Z", "petalBack"),
      sheet("M49 45 C36 47 20 39 17 22 C17 19 19 18 22 18.5 C36 21 46 30 49 45 Z", "petalSide"),
      sheet("M51 45 C64 47 80 39 83 22 C83 19 81 18 78 18.5 C64 21 54 30 51 45 Z", "petalSide"),
    ],
  },
  hibiscus: {
    petals: [
      ring(7, [50, 30], [5, 23, 8], "frill", -165, 150, "petalBack"),
      ring(5, [50, 30], [4, 16, 7], "frill", -150, 120, "petalSide"),
    ],
  },
  iris: {
    petals: [
      single([50, 30], [2, 26, 8], "round", -90, "petalBack"),
      single([50, 30], [2, 22, 7], "round", -132, "petalBack"),
      single([50, 30], [2, 22, 7], "round", -48, "petalBack"),
      single([50, 33], [2, 24, 9], "notched", 168, "petalSide"),
      single([50, 33], [2, 24, 9], "notched", 12, "petalSide"),
    ],
  },
  rose: {
    petals: [
      ring(5, [50, 27], [4, 22, 12], "round", -54, 360, "petalBack"),
      ring(5, [50, 26], [3, 15, 9], "round", -90, 360, "petalSide"),
    ],
    marks: [line("M40 18 Q50 9 60 18 M43 30 Q50 34 57 30", "petalLine", 0.7, 0.55)],
  },
  orange_blossom: { petals: [ring(5, [50, 26], [4, 18, 8], "round", -90, 360, "petalSide")], cup: 0.9 },
  poppy: { petals: [ring(4, [50, 28], [2, 24, 14], "round", -135, 360, "petalSide")] },
  cosmos: { petals: [ring(8, [50, 27], [5, 21, 6], "notched", -90, 360, "petalSide")] },
  frangipani: { petals: [ring(5, [50, 27], [3, 22, 9], "round", -72, 360, "petalSide")], cup: 0.9 },
  lavender: { petals: [], marks: [[0, 1, 2, 3, 4].flatMap(beads)], cup: 0.85, heart: 6 },
  pomegranate_blossom: { petals: [ring(6, [50, 28], [4, 20, 8], "frill", -90, 360, "petalSide")] },
  sunflower: {
    petals: [
      ring(16, [50, 26], [10, 17, 4.4], "pointed", -90, 360, "petalSide", 0.9),
      ring(16, [50, 26], [9, 12, 3.6], "pointed", -78.75, 360, "petalBack", 0.8),
    ],
    heart: 9,
    over: dots(
      [
        [47, 20.5],
        [53, 21.5],
        [50, 25.5],
        [46, 26],
        [54, 26.5],
      ],
      0.9,
      "heartLine",
      0.7,
    ),
  },
  lily: {
    petals: [
      ring(3, [50, 30], [3, 30, 7], "pointed", -150, 120, "petalBack"),
      single([50, 32], [2, 30, 6.5], "pointed", 180, "petalSide"),
      single([50, 32], [2, 30, 6.5], "pointed", 0, "petalSide"),
    ],
    marks: [
      dots(
        [
          [40, 12],
          [44, 18],
          [60, 12],
          [56, 18],
          [28, 22],
          [72, 22],
        ],
        1,
        "petalLine",
        0.55,
      ),
      line("M47 18 L44 8 M50 17 L50 6 M53 18 L56 8", "heartLine", 0.6),
    ],
  },
  orchid: {
    petals: [
      single([50, 28], [4, 22, 6.5], "pointed", -90, "petalBack"),
      single([50, 32], [4, 22, 6], "pointed", 150, "petalBack"),
      single([50, 32], [4, 22, 6], "pointed", 30, "petalBack"),
      single([50, 28], [3, 26, 12], "round", -152, "petalSide"),
      single([50, 28], [3, 26, 12], "round", -28, "petalSide"),
    ],
    marks: [sheet("M33 46 Q37 53 41 49 Q45 55 50 50 Q55 55 59 49 Q63 53 67 46 Z", "petalFront", 0.85)],
  },
  lotus: {
    petals: [
      ring(5, [50, 40], [2, 34, 7.5], "pointed", -146, 112, "petalBack"),
      ring(4, [50, 41], [2, 27, 8], "pointed", -132, 84, "petalSide"),
    ],
  },
  violet: {
    petals: [
      single([50, 27], [2, 22, 9.5], "notched", -118, "petalBack"),
      single([50, 27], [2, 22, 9.5], "notched", -62, "petalBack"),
      single([50, 29], [2, 21, 8.5], "notched", -176, "petalSide"),
      single([50, 29], [2, 21, 8.5], "notched", -4, "petalSide"),
    ],
    over: line("M46 38 L44 44 M50 39 L50 46 M54 38 L56 44", "petalLine", 0.6, 0.5),
  },
  calla: {
    petals: [],
    marks: [
      sheet("M50 46 C33 42 28 22 38 6 C42 1 52 1 60 4 C70 10 68 30 62 40 C58 45 54 47 50 46 Z", "petalSide"),
      [{ part: path("M50 40 C48 30 49 20 52 12", { stroke: "heartLine", width: 1.6 }) }],
    ],
  },
  magnolia: { petals: [ring(6, [50, 40], [2, 34, 8], "pointed", -150, 120, "petalSide")] },
  dahlia: {
    petals: [
      ring(12, [50, 27], [8, 19, 4.6], "pointed", -90, 360, "petalBack", 0.85),
      ring(12, [50, 27], [5, 13, 4], "pointed", -75, 360, "petalSide", 0.85),
    ],
  },
  peony: {
    petals: [
      ring(7, [50, 27], [4, 23, 12], "round", -90, 360, "petalBack"),
      ring(5, [50, 26], [3, 15, 10], "frill", -54, 360, "petalSide"),
    ],
  },
  passion_flower: {
    petals: [
      ring(10, [50, 27], [4, 22, 5], "pointed", -90, 360, "petalBack"),
      ring(20, [50, 27], [8, 12, 1.2], "pointed", -81, 360, "petalLine", 0.4),
    ],
  },
  spider_mum: { petals: [ring(14, [50, 27], [6, 26, 2.4], "pointed", -90, 360, "petalSide", 0.8)] },
  protea: { petals: [ring(9, [50, 40], [2, 32, 6.5], "pointed", -165, 150, "petalSide")], heart: 8 },
};
