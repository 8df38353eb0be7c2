// The poses that clips start from and return to, and the pieces that gestures are made of.

/** The joints of an arm: angles from hanging, outwards; `reach` shortens a forearm that points at us. */
const arm =
  (name) =>
  (upper, fore, reach = 1, wrist = 0) => ({
    [`${name}Upper`]: upper,
    [`${name}Fore`]: fore,
    [`${name}Reach`]: reach,
    [`${name}Wrist`]: wrist,
  });
export const left = arm("left");
export const right = arm("right");
export const both = (...joints) => ({ ...left(...joints), ...right(...joints) });

/** Yaw and pitch run from -1 to 1, to the right and down; the eyes go the same way. */
export const facing = (yaw, pitch, roll) => ({ yaw, pitch, roll, gazeX: yaw, gazeY: pitch });

export const FOLDED = both(17, -68, 0.72);
export const GLAD = { joy: 1, blush: 1, brows: 0.6 };
export const AT_EASE = { joy: 0, blush: 0, brows: 0, lids: 0 };

export const REST = {
  ...facing(0, 0, 0),
  ...AT_EASE,
  ...FOLDED,
  sit: 0,
  lean: 0,
  rise: 0,
  hop: 0,
  bow: 0,
  held: 0,
  bookOpen: 0,
  bookX: 0,
  bookY: 40,
  bookSize: 0.68,
  bookTurn: 0,
  page: 0,
  // The build, which only the stills change.
  stretch: 0,
  headSize: 1,
  eyeGap: 112,
  eyeSize: 28,
};

export const HOLDING = {
  ...left(16, -8, 0.45, -50),
  ...right(30, 14, 0.45, -75),
  held: 1,
  bookX: 118,
  bookY: -26,
  bookSize: 1.1,
  bookTurn: 0,
};
export const READING = { ...facing(0.32, 0.75, 4), ...AT_EASE, lids: 0.14, bow: 6 };
export const SEAT = { ...REST, ...HOLDING, ...READING, sit: 1, bookOpen: 1 };

export const LOOKING_UP = { ...facing(0, 0, -4), ...AT_EASE, brows: 0.4, bow: 0 };
export const HEED = { ...SEAT, ...LOOKING_UP };
