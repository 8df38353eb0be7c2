/*
 * Holds the layout of the islet as data: where its 44 slots lie, how a flower looks in each, and
 * in what order they fill. The compact rows are turned into slot objects once, when the module
 * loads. A row's position is its slot number, which `order` and the placements refer to, so a row
 * put in or taken out renumbers those after it.
 */
import { isletSprites } from "./isletSprites";
import type { MeadowArt, MeadowSlot } from "./meadowArt";

/**
 * The places must agree with the destructuring in `slots` below. Five of them are plain numbers,
 * so the type checker would not notice two of those being swapped.
 */
type Row = [
  x: number,
  y: number,
  scale: number,
  mist: number,
  tilt: number,
  flip: boolean,
  layer: MeadowSlot["layer"],
];

/** The gap in the middle is left to the companion and the pot. */
const ROWS: Row[] = [
  [186, 923, 0.797, 0.082, -3, false, "front"],
  [196, 917, 0.782, 0.104, 5, true, "behind"],
  [218, 910, 0.765, 0.132, -4, false, "behind"],
  [240, 903, 0.747, 0.16, 5, true, "behind"],
  [258, 897, 0.732, 0.184, -1, true, "behind"],
  [268, 921, 0.792, 0.089, 4, false, "behind"],
  [178, 930, 0.815, 0.057, -1, true, "front"],
  [202, 924, 0.8, 0.078, 3, false, "front"],
  [226, 918, 0.785, 0.101, 3, true, "behind"],
  [249, 913, 0.772, 0.12, 2, true, "behind"],
  [175, 939, 0.838, 0.05, -5, true, "front"],
  [192, 936, 0.83, 0.05, 3, false, "front"],
  [214, 932, 0.82, 0.05, -1, true, "front"],
  [237, 927, 0.807, 0.068, -6, false, "front"],
  [197, 941, 0.843, 0.05, -5, true, "front"],
  [220, 940, 0.84, 0.05, 3, true, "front"],
  [251, 937, 0.833, 0.05, -5, false, "front"],
  [233, 944, 0.85, 0.05, -1, true, "front"],
  [252, 952, 0.87, 0.05, 4, false, "front"],
  [260, 951, 0.63, 0.05, -4, false, "front"],
  [266, 958, 0.62, 0.05, -4, true, "front"],
  [277, 961, 0.58, 0.05, -4, true, "front"],
  [298, 961, 0.56, 0.05, -4, false, "front"],
  [307, 962, 0.58, 0.05, 5, true, "front"],
  [316, 959, 0.52, 0.05, 6, true, "front"],
  [343, 963, 0.62, 0.05, 1, false, "front"],
  [352, 959, 0.56, 0.05, -1, false, "front"],
  [377, 961, 0.56, 0.05, -5, true, "front"],
  [386, 965, 0.52, 0.05, 2, true, "front"],
  [397, 964, 0.46, 0.05, -1, false, "front"],
  [482, 904, 0.75, 0.156, 5, true, "behind"],
  [491, 914, 0.775, 0.116, 5, true, "behind"],
  [513, 920, 0.79, 0.093, -3, true, "behind"],
  [499, 931, 0.818, 0.054, 5, true, "front"],
  [520, 934, 0.825, 0.05, 5, true, "front"],
  [536, 929, 0.812, 0.061, -6, false, "front"],
  [496, 942, 0.72, 0.05, 0, true, "front"],
  [512, 940, 0.84, 0.05, 0, false, "front"],
  [366, 908, 0.34, 0.14, -6, false, "behind"],
  [366, 918, 0.34, 0.101, -4, false, "behind"],
  [491, 930, 0.44, 0.057, 3, false, "front"],
  [504, 945, 0.5, 0.05, 3, true, "front"],
  [519, 941, 0.5, 0.05, -4, true, "front"],
  [526, 939, 0.6, 0.05, 4, true, "front"],
];
/**
 * Rows 38 to 43 are the late ones. The same six also end `order`; the two are kept in step by
 * hand, since nothing derives one from the other.
 */
const FIRST_LATE_SLOT = 38;

/**
 * Slots and tile are measured in pixels of the 720 by 1280 frame. With a depth weight of 2.5,
 * slots straight behind one another are out of reach of 46 from 18.4 pixels on, while side by side
 * they need the full 46.
 */
export const isletMeadowArt: MeadowArt = {
  frame: { width: 720, height: 1280 },
  tile: { width: 31, height: 46, rootX: 0.5, rootY: 0.9126 },
  neighbours: { reach: 46, depthWeight: 2.5 },
  slots: ROWS.map(([x, y, scale, mist, tilt, flip, layer], index) => ({
    x,
    y,
    scale,
    mist,
    tilt,
    flip,
    layer,
    late: index >= FIRST_LATE_SLOT,
  })),
  // The first flowers spread over the whole islet before any part of it fills up.
  order: [
    18, 35, 29, 4, 6, 13, 23, 36, 30, 15, 16, 14, 10, 25, 17, 33, 37, 7, 12, 34, 11, 21, 5, 0, 32, 2, 27, 20,
    9, 31, 8, 26, 19, 22, 1, 28, 24, 3, 39, 43, 41, 42, 40, 38,
  ],
  sprites: isletSprites,
};
