// The four cues at the timer's ends: one instrument, half wood and half glass, in D major
// pentatonic, so that any two of them heard after each other sound like one family.
import { mkdirSync, writeFileSync } from "node:fs";
import { peak, scale } from "./signal.mjs";

const RATE = 44100;
const PEAK = 10 ** (-3 / 20);
const folder = new URL("../../assets/sounds/", import.meta.url);

const [D4, A4, B4, D5, E5, FS5, A5, D6] = [62, 69, 71, 74, 76, 78, 81, 86].map(
  (key) => 440 * 2 ** ((key - 69) / 12),
);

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

function addNote(out, [start, tone, strength, partials, ringing, attack = 0.006]) {
  const first = Math.round(start * RATE);
  for (const [multiple, share, time] of partials) {
    const decay = ringing * time;
    for (let i = first; i < out.length; i += 1) {
      const t = (i - first) / RATE;
      const rise = t < attack ? 0.5 - 0.5 * Math.cos((Math.PI * t) / attack) : 1;
      // Two strings a hair apart: the tone lives instead of standing still.
      const phase = 2 * Math.PI * tone * multiple * t;
      const wave = 0.82 * Math.sin(phase) + 0.18 * Math.sin(phase * 1.0006);
      out[i] += strength * share * rise * Math.exp(-t / decay) * wave;
    }
  }
}

/** A small furnished room: eight echoes that feed each other and lose their treble first. */
function inRoom(dry) {
  const lines = [1123, 1307, 1499, 1693, 1889, 2083, 2297, 2531].map((n) => new Float64Array(n));
  const soft = new Float64Array(lines.length);
  return dry.map((x, i) => {
    let sum = 0;
    lines.forEach((line, k) => {
      soft[k] += 0.45 * (line[i % line.length] - soft[k]);
      sum += soft[k];
    });
    lines.forEach((line, k) => {
      line[i % line.length] = x / 4 + 0.74 * (soft[k] - sum / 4);
    });
    return x + 0.22 * sum;
  });
}

function fadeEnds(samples) {
  const silence = 0.02 * RATE;
  const fade = 0.6 * RATE;
  return samples.map((x, i) => {
    const left = Math.min(1, Math.max(0, (samples.length - silence - i) / fade));
    return x * Math.sin((Math.PI / 2) * left) ** 2;
  });
}

function wav(samples) {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write("RIFF", 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write("WAVEfmt ", 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write("data", 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((x, i) => file.writeInt16LE(Math.round(x * 32767), 44 + i * 2));
  return file;
}

mkdirSync(folder, { recursive: true });
for (const [name, { seconds, notes }] of Object.entries(cues)) {
  const dry = new Float64Array(Math.round(seconds * RATE));
  notes.forEach((note) => addNote(dry, note));
  const sound = fadeEnds(inRoom(dry));
  writeFileSync(new URL(`${name}.wav`, folder), wav(scale(sound, PEAK / peak(sound))));
  console.log(`${name}.wav`);
}
