// The four cues at the timer's ends: one instrument, half wood and half glass, in D major
// pentatonic, so that any two of them heard after each other sound like one family.
import { toneOf, writeChime } from "./writeChime.mjs";

const [D4, A4, B4, D5, E5, FS5, A5, D6] = [62, 69, 71, 74, 76, 78, 81, 86].map(toneOf);

// Each partial: multiple of the tone, strength, share of the tone's ringing time.
const WOOD = [
  [1, 1, 0.6],
  [2, 0.16, 0.4],
  [3.93, 0.3, 0.12],
  [9.2, 0.07, 0.04],
];
const GLASS = [
  [1, 1, 1],
  [2, 0.2, 0.7],
  [3, 0.07, 0.5],
  [2.76, 0.1, 0.45],
  [5.4, 0.045, 0.25],
];
const BREATH = [
  [1, 1, 1],
  [2, 0.3, 0.8],
  [3, 0.12, 0.6],
  [4, 0.04, 0.5],
];

// [start, tone, strength, partials, seconds of ringing, seconds of attack]
const cues = {
  cycle_complete_pentatonic_reward: {
    seconds: 3.6,
    notes: [
      [0.0, A4, 0.62, GLASS, 0.3],
      [0.15, B4, 0.64, GLASS, 0.32],
      [0.3, D5, 0.7, GLASS, 0.36],
      [0.45, FS5, 0.74, GLASS, 0.45],
      [0.66, A5, 0.85, GLASS, 1.0],
      [0.66, D5, 0.34, BREATH, 0.9, 0.09],
      [0.66, D4, 0.4, BREATH, 0.9, 0.12],
      [0.0, A4, 0.3, WOOD, 0.25],
      [0.66, A5, 0.22, WOOD, 0.25],
    ],
  },
  focus_complete_falling_signature: {
    seconds: 2.6,
    notes: [
      [0.0, A5, 0.7, GLASS, 0.4],
      [0.17, FS5, 0.72, GLASS, 0.55],
      [0.4, D5, 0.95, GLASS, 0.8],
      [0.4, D4, 0.3, BREATH, 0.6, 0.06],
      [0.0, A5, 0.2, WOOD, 0.2],
      [0.4, D5, 0.25, WOOD, 0.25],
    ],
  },
  short_break_end_woodglass_lift: {
    seconds: 2.0,
    notes: [
      [0.0, D5, 0.9, WOOD, 0.3],
      [0.12, A5, 0.75, WOOD, 0.3],
      [0.26, D6, 0.6, GLASS, 0.55],
      [0.26, A5, 0.3, GLASS, 0.55],
    ],
  },
  long_break_end_open_return: {
    seconds: 3.8,
    notes: [
      [0.0, D4, 0.5, BREATH, 1.0, 0.08],
      [0.0, A4, 0.75, GLASS, 0.9, 0.02],
      [0.55, E5, 0.75, GLASS, 0.9, 0.02],
      [1.1, A5, 0.6, GLASS, 1.0, 0.02],
      [1.1, A4, 0.4, BREATH, 0.9, 0.1],
      [1.1, D5, 0.35, BREATH, 0.9, 0.12],
    ],
  },
};

for (const [name, cue] of Object.entries(cues)) writeChime(name, cue);
