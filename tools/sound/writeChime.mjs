// Plays a few struck notes in a small room, into a file of `assets/sounds`.
import { mkdirSync, writeFileSync } from "node:fs";
import { peak, scale } from "./signal.mjs";

export const RATE = 44100;
const folder = new URL("../../assets/sounds/", import.meta.url);

/** The frequency of a MIDI key. */
export const toneOf = (key) => 440 * 2 ** ((key - 69) / 12);

/**
 * A note is [start, tone, strength, partials, seconds of ringing, seconds of attack], and a partial is
 * [multiple of the tone, strength, share of the tone's ringing time].
 */
export function writeChime(name, { seconds, notes, peakDb = -3 }) {
  writeSound(name, play(seconds, notes), peakDb);
}

/** The notes in their room, as samples that end in silence. */
export function play(seconds, notes) {
  const dry = new Float64Array(Math.round(seconds * RATE));
  notes.forEach((note) => addNote(dry, note));
  return fadeEnds(inRoom(dry));
}

/** Samples at `RATE`, as they are; the name may lie in a folder. */
export function writeSound(name, sound, peakDb) {
  const file = new URL(`${name}.wav`, folder);
  mkdirSync(new URL(".", file), { recursive: true });
  writeFileSync(file, wav(scale(sound, 10 ** (peakDb / 20) / peak(sound))));
  console.log(`${name}.wav`);
}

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
