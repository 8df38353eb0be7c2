// The four ambient loops that ship with the app. Everything in them runs in a circle (noise, gusts,
// drops that ring over the end), so there is no seam to hide and no fade to hear.
// `node tools/sound/ambient.mjs windowRain` makes one of them again.
import { mkdirSync } from "node:fs";
import { encodeLoop } from "./encodeLoop.mjs";
import { loopFilter, noise, seeded } from "./signal.mjs";

const RATE = 48000;
const SECONDS = 48;
const LENGTH = RATE * SECONDS;
const folder = new URL("../../assets/sounds/ambient/", import.meta.url);

const filter = (input, kind, hz, q) => loopFilter(input, RATE, kind, hz, q);
const stereo = () => [new Float64Array(LENGTH), new Float64Array(LENGTH)];

/** Adds a sound at a place between left (0) and right (1). */
function add([left, right], sound, level, place = 0.5) {
  const toLeft = level * Math.cos((place * Math.PI) / 2);
  const toRight = level * Math.sin((place * Math.PI) / 2);
  for (let i = 0; i < LENGTH; i += 1) {
    left[i] += toLeft * sound[i];
    right[i] += toRight * sound[i];
  }
}

/** A tone that dies away, as of a drop or a bubble; `rise` lifts its pitch while it rings. */
function addPing([left, right], at, { hz, ringing, level, place, rise = 0 }) {
  const first = Math.floor(at * LENGTH);
  const toLeft = level * Math.cos((place * Math.PI) / 2);
  const toRight = level * Math.sin((place * Math.PI) / 2);
  const samples = Math.ceil(ringing * 7 * RATE);
  const fall = Math.exp(-1 / (ringing * RATE));
  let strength = 1;
  for (let n = 0; n < samples; n += 1) {
    const t = n / RATE;
    const x = strength * Math.sin(2 * Math.PI * hz * t * (1 + (rise * t) / ringing));
    const i = (first + n) % LENGTH;
    left[i] += toLeft * x;
    right[i] += toRight * x;
    strength *= fall;
  }
}

/** A slow, irregular coming and going between 0 and 1 that ends where it began. */
function swell(random, slowest, fastest) {
  const waves = Array.from({ length: 7 }, () => [
    Math.round((slowest + (fastest - slowest) * random()) * SECONDS),
    random() * 2 * Math.PI,
  ]);
  const step = 64;
  const points = Float64Array.from({ length: LENGTH / step + 1 }, (_, k) => {
    const turn = (2 * Math.PI * k * step) / LENGTH;
    const sum = waves.reduce((total, [cycles, phase]) => total + Math.sin(cycles * turn + phase), 0);
    return 0.5 + 0.5 * Math.tanh(sum / 2.4);
  });
  return (i) => {
    const k = Math.floor(i / step);
    return points[k] + (points[k + 1] - points[k]) * (i / step - k);
  };
}

/** The quick, uneven flicker of many small things touching, around 1. */
function flicker(random, hz) {
  const slow = filter(noise(LENGTH, random), "low", hz);
  const mean = slow.reduce((sum, x) => sum + Math.abs(x), 0) / LENGTH;
  return slow.map((x) => Math.abs(x) / mean);
}

function windowRain(random) {
  const out = stereo();
  // The rain outside, dulled by the pane, and the finer hiss on the pane itself.
  for (const place of [0.1, 0.9]) {
    add(out, filter(filter(noise(LENGTH, random), "low", 900), "high", 120), 0.5, place);
    add(out, filter(filter(noise(LENGTH, random), "high", 1800), "low", 6500), 0.11, place);
  }
  // No drop stands out: the ear would find it again in the next round.
  for (let drop = 0; drop < SECONDS * 700; drop += 1) {
    const at = random();
    const place = random();
    const level = 0.08 + 0.3 * random() ** 3;
    const hz = 1100 * 7 ** random();
    // Few swings each: a drop on glass ticks, it does not sing.
    addPing(out, at, { hz, ringing: (2 + 3 * random()) / hz, level, place });
    addPing(out, at, { hz: hz / 5, ringing: 0.004, level: level * 0.4, place });
  }
  return out;
}

function forestBreeze(random) {
  const out = stereo();
  const gust = swell(random, 0.06, 0.3);
  // One gust passes through five trees, from left to right.
  [2300, 3600, 1700, 4600, 2800].forEach((hz, tree) => {
    const late = tree * 0.6 * RATE;
    const own = swell(random, 0.1, 0.7);
    const wind = (i) => 0.7 * gust((i - late + LENGTH) % LENGTH) + 0.3 * own(i);
    const leaves = filter(noise(LENGTH, random), "band", (i) => hz * (0.75 + 0.5 * wind(i)), 0.6);
    const soft = filter(leaves, "low", (i) => 2600 + 2600 * wind(i));
    const touching = flicker(random, 28);
    const moving = soft.map((x, i) => x * (0.4 + wind(i)) * (0.55 + 0.45 * touching[i]));
    add(out, moving, 0.5, 0.1 + 0.2 * tree);
  });
  for (const place of [0.2, 0.8]) {
    const air = filter(noise(LENGTH, random), "low", (i) => 220 + 320 * gust(i));
    add(
      out,
      filter(air, "high", 90).map((x, i) => x * (0.5 + 0.5 * gust(i))),
      1.3,
      place,
    );
  }
  return out;
}

function gentleStream(random) {
  const out = stereo();
  for (const place of [0.15, 0.85]) {
    const water = filter(filter(noise(LENGTH, random), "band", 900, 0.5), "low", 3500);
    const running = flicker(random, 12);
    add(
      out,
      water.map((x, i) => x * (0.7 + 0.3 * running[i])),
      0.16,
      place,
    );
  }
  // Water sounds by the air it traps: small bubbles high and short, large ones low and longer.
  for (const [place, lowest] of [
    [0.15, 640],
    [0.4, 480],
    [0.62, 780],
    [0.88, 560],
  ]) {
    const flow = swell(random, 0.3, 2.5);
    for (let bubble = 0; bubble < SECONDS * 170; bubble += 1) {
      const at = random();
      const hz = lowest * 6 ** random();
      const ringing = 1 / (0.043 * hz + 0.0014 * hz ** 1.5);
      const level = 0.04 + 0.08 * random();
      if (random() > 0.25 + 0.75 * flow(at * LENGTH)) continue;
      addPing(out, at, { hz, ringing, level, place: place + 0.2 * (random() - 0.5), rise: 0.05 * random() });
    }
  }
  return out;
}

function brownNoise(random) {
  const out = stereo();
  // Mostly the same in both ears: deep noise that differs between them feels like pressure.
  for (const [place, level] of [
    [0.5, 1],
    [0, 0.45],
    [1, 0.45],
  ]) {
    add(out, filter(noise(LENGTH, random), "band", 45), level, place);
  }
  return out;
}

const loops = { windowRain, forestBreeze, gentleStream, brownNoise };
const wanted = process.argv.slice(2);

mkdirSync(folder, { recursive: true });
for (const [seed, name] of Object.keys(loops).entries()) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  const file = new URL(`${name}.m4a`, folder);
  console.log(name, encodeLoop(loops[name](seeded(seed + 1)), RATE, file));
}
