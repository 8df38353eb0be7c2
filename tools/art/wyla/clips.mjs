// Every clip: its length, the pose it leaves, and keys [time, what has changed by then]. An empty key holds.
// Stillness costs no bytes, so he rests between his moves.
import {
  AT_EASE,
  both,
  facing,
  FOLDED,
  GLAD,
  HEED,
  HOLDING,
  left,
  LOOKING_UP,
  READING,
  REST,
  right,
  SEAT,
} from "./poses.mjs";

/**
 * Lies between the two swings of waving, 158 between 138 and 166 and 0 between -16 and 14, so the
 * first swing is no large jump.
 */
const HAND_UP = right(58, 158, 1, 0);
/**
 * Keys that alternate between two swings of the right arm, the first one interval after the start
 * and not at it. waving(1400, 300, 3) gives 1700, 2000 and 2300, with 138, 166 and 138 as the
 * second number. The pose at the start is the caller's to set, by a key or by the pose the clip
 * leaves.
 */
const waving = (from, every, count) =>
  Array.from({ length: count }, (_, index) => [
    from + every * (index + 1),
    index % 2 ? right(58, 166, 1, 14) : right(60, 138, 1, -16),
  ]);
const AT_THE_POT = { ...facing(1, 0.45, 7), brows: 0.5 };
/**
 * The seated counterpart, for gaze and regard. It sets lids and bow to 0 outright, because a key
 * lists changes only: without them the eyes and the head would stay as low as the pose before had
 * them.
 */
const SEATED_AT_THE_POT = { ...facing(1, -0.15, 5), lids: 0, brows: 0.6, bow: 0 };
/**
 * The left arm at the robe's pocket. Size 0.68 and turn 5 are what paintFigure gives the pocketed
 * book, so it neither grows nor tilts while held runs between 0 and 1 here; change them together.
 */
const AT_THE_POCKET = {
  ...left(6, -8, 1.15),
  ...right(17, -68, 0.72),
  bookX: 0,
  bookY: 52,
  bookSize: 0.68,
  bookTurn: 5,
};
/**
 * Spread after AT_THE_POCKET in close, so this left arm replaces that one and the book is still
 * out before it sinks. With held above 0.9 paintFigure paints the book over the robe and sleeves,
 * otherwise it hands it to paintRobe.
 */
const BOOK_DRAWN = { ...left(24, -38, 0.5), held: 1 };
/**
 * Close passes through this before he stands up, and open before he sits down, so the book is shut
 * whenever sit changes.
 */
const BOOK_SHUT = {
  ...left(12, -52, 0.7, -20),
  ...right(14, -50, 0.62, -20),
  bookX: 56,
  bookY: -14,
  bookSize: 1,
  bookTurn: 0,
  bookOpen: 0,
};

const GREETING = { ...REST, ...HAND_UP, ...facing(0, 0, -6), blush: 0.7, brows: 0.6 };
/**
 * Gift starts and ends here. Its key at 2200 repeats these two arms, so a change to them belongs
 * in both places.
 */
const PRESENTING = {
  ...REST,
  ...right(26, 84, 0.7, 18),
  ...left(15, -112, 0.85),
  ...facing(0.2, 0, 7),
  ...GLAD,
};
/**
 * Calm returns here with page set to 1 after the spread, so the turned leaf does not swing back.
 */
const CONTENT = { ...HEED, blush: 0.6 };

/**
 * Key times rise, and a clip that moves ends on the pose it began with, or on its "to" pose where
 * it has one; read keeps page at 1, which paintBook draws like 0. At least 300 ms follow the last
 * key, longer than the 110 ms by which the cloth lags, so the sleeves can settle. A clip without
 * ms lasts one frame and becomes a still. In close, rise -10 lowers the neck by 10 before sit
 * falls to 0, a crouch before he stands.
 */
export const CLIPS = {
  rest: { from: REST },
  seat: { from: SEAT },
  heed: { from: HEED },
  idle: {
    ms: 6000,
    loops: true,
    from: REST,
    blinks: [2500, 5300],
    keys: [
      [400, {}],
      [1450, facing(0.16, -0.06, 2.5)],
      [2500, {}],
      [3700, facing(-0.14, 0, -2.5)],
      [4700, {}],
      [5650, REST],
    ],
  },
  blink: {
    ms: 3150,
    from: REST,
    blinks: [450, 2000, 2350],
    keys: [
      [500, {}],
      [1200, facing(0.08, 0, 3)],
      [2100, {}],
      [2800, REST],
    ],
  },
  smile: {
    ms: 2750,
    from: REST,
    keys: [
      [450, { ...GLAD, ...facing(0, -0.15, -8) }],
      [1000, { roll: -5 }],
      [1800, {}],
      [2400, REST],
    ],
  },
  wave: {
    ms: 3500,
    from: REST,
    keys: [
      [200, { brows: 0.7, roll: -2 }],
      [800, { ...HAND_UP, roll: -7, blush: 0.7 }],
      ...waving(800, 300, 1),
      [1400, { ...right(58, 166, 1, 14), ...GLAD }],
      ...waving(1400, 300, 3),
      [2450, {}],
      [3200, REST],
    ],
  },
  celebrate: {
    ms: 3500,
    from: REST,
    keys: [
      [350, { ...both(20, -40, 0.6), bow: 10, pitch: 0.3, brows: 0.7 }],
      [850, { ...both(118, 162), ...GLAD, bow: 0, hop: 10, pitch: -0.4 }],
      [1150, { ...both(98, 158), hop: 0, roll: 6 }],
      [1450, { ...both(120, 164), hop: 10, roll: -6 }],
      [1750, { ...both(104, 160), hop: 0, roll: 0 }],
      [2200, {}],
      [2950, { ...FOLDED, pitch: 0 }],
      [3200, REST],
    ],
  },
  glance: {
    ms: 3900,
    from: REST,
    blinks: [200, 3200],
    keys: [
      [750, AT_THE_POT],
      [1500, {}],
      [1850, { ...GLAD, roll: 10 }],
      [2700, {}],
      [3550, REST],
    ],
  },
  listen: {
    ms: 6150,
    from: REST,
    blinks: [1700, 5200],
    keys: [
      [700, { ...facing(-0.1, 0, 10), brows: 1 }],
      [2300, {}],
      [2650, { pitch: 0.4, bow: 6 }],
      [3000, { pitch: 0, bow: 0 }],
      [3350, { pitch: 0.3, bow: 4 }],
      [3700, { pitch: 0, bow: 0, blush: 0.5 }],
      [5000, {}],
      [5800, REST],
    ],
  },
  ponder: {
    ms: 6150,
    from: REST,
    blinks: [2600, 5200],
    keys: [
      [300, { gazeX: -0.7, gazeY: -1 }],
      [1100, { ...facing(-0.5, -0.6, -7), gazeY: -1, ...left(2, -160, 1.2, 0), brows: 0.5 }],
      [2500, {}],
      [3200, { ...facing(0.4, -0.65, 4), gazeY: -1 }],
      [4300, {}],
      [4650, { ...facing(0, -0.1, 0), brows: 1, blush: 0.6 }],
      [5000, {}],
      [5850, REST],
    ],
  },
  relax: {
    ms: 5150,
    from: REST,
    keys: [
      [350, { lids: 1 }],
      [1500, { ...both(128, 166), pitch: -0.6, brows: 0.8 }],
      [1900, {}],
      [2500, { roll: 7 }],
      [2900, {}],
      [4100, { ...FOLDED, roll: 0, pitch: 0.15, blush: 0.6 }],
      [4400, {}],
      [4850, REST],
    ],
  },
  read: {
    ms: 4150,
    from: SEAT,
    blinks: [1500],
    keys: [
      [500, { yaw: 0.5, gazeX: 0.9 }],
      [1300, { yaw: 0.1, gazeX: -0.5 }],
      [1700, { yaw: 0.45, gazeX: 0.8 }],
      [2800, { page: 1, yaw: 0.05, gazeX: -0.5 }],
      [3100, {}],
      [3800, { ...SEAT, page: 1 }],
    ],
  },
  look: {
    ms: 4150,
    from: SEAT,
    blinks: [1300],
    keys: [
      [700, LOOKING_UP],
      [1700, {}],
      [2100, { ...GLAD, roll: -8 }],
      [2900, {}],
      [3800, SEAT],
    ],
  },
  gaze: {
    ms: 3260,
    from: SEAT,
    blinks: [150],
    keys: [
      [700, SEATED_AT_THE_POT],
      [1400, {}],
      [1700, { ...GLAD, roll: 8 }],
      [2250, {}],
      [2950, SEAT],
    ],
  },
  regard: {
    ms: 3250,
    from: SEAT,
    to: HEED,
    blinks: [150, 2100],
    keys: [
      [700, SEATED_AT_THE_POT],
      [1300, {}],
      [1550, { blush: 0.8 }],
      [1950, {}],
      [2900, HEED],
    ],
  },
  beam: {
    ms: 4150,
    from: HEED,
    to: SEAT,
    keys: [
      [450, { ...GLAD, roll: -9, pitch: -0.2 }],
      [1100, { roll: 6 }],
      [1750, { roll: -5 }],
      [2500, {}],
      [2800, { joy: 0 }],
      [3850, SEAT],
    ],
  },
  up: { ms: 1500, from: SEAT, to: HEED, blinks: [250], keys: [[900, HEED]] },
  down: {
    ms: 1500,
    from: HEED,
    to: SEAT,
    blinks: [350],
    keys: [
      [150, {}],
      [1100, SEAT],
    ],
  },
  close: {
    ms: 6150,
    from: SEAT,
    to: REST,
    blinks: [1500, 5400],
    keys: [
      [300, {}],
      [1200, BOOK_SHUT],
      [1700, LOOKING_UP],
      [2050, { lean: 3, rise: -10, pitch: 0.3 }],
      [3200, { sit: 0, lean: 0, rise: 0, pitch: 0, roll: 0 }],
      [3500, {}],
      [4150, { ...AT_THE_POCKET, ...BOOK_DRAWN, ...facing(-0.55, 0.8, -4) }],
      [4700, { ...AT_THE_POCKET, held: 0 }],
      [4950, {}],
      [5800, REST],
    ],
  },
  open: {
    ms: 6150,
    from: REST,
    to: SEAT,
    blinks: [200, 3700],
    keys: [
      [750, { ...AT_THE_POCKET, ...facing(-0.55, 0.8, -4) }],
      [900, {}],
      [1450, BOOK_DRAWN],
      [2100, { ...BOOK_SHUT, ...facing(0, 0.2, 0), blush: 0.6 }],
      [2400, {}],
      [3550, { sit: 1, lean: 2, rise: -10 }],
      [3950, { lean: 0, rise: 0 }],
      [4300, {}],
      [5300, { ...HOLDING, ...READING, bookOpen: 1 }],
      [5500, SEAT],
    ],
  },
};

/** A past week's scene shows the pose before and after its clip. */
export const WEEK_CLIPS = {
  calm: {
    ms: 2780,
    from: CONTENT,
    blinks: [150],
    keys: [
      [600, READING],
      [1400, { page: 1 }],
      [1600, {}],
      [2400, { ...CONTENT, page: 1 }],
    ],
  },
  wave: { ms: 1300, from: GREETING, keys: [...waving(0, 260, 3), [1040, GREETING]] },
  gift: {
    ms: 3950,
    from: PRESENTING,
    keys: [
      [700, { ...AT_EASE, ...FOLDED, ...AT_THE_POT }],
      [1400, {}],
      [2200, { ...right(26, 84, 0.7, 18), ...left(15, -112, 0.85), blush: 0.6 }],
      [2600, {}],
      [3100, facing(0.2, 0, 3)],
      [3600, PRESENTING],
    ],
  },
};
