// The sounds of the first meeting, in the D major pentatonic of the timer's cues.
import { encodeLoop, encodeOnce } from "./encodeLoop.mjs";
import { loopFilter, noise, seeded } from "./signal.mjs";
import { play, RATE, toneOf } from "./writeChime.mjs";

const inAssets = (name) => new URL(`../../assets/sounds/onboarding-${name}.m4a`, import.meta.url);
/**
 * Eases from 0 to 1, with 0.5 halfway; x is clamped, so callers may pass times far outside the
 * fade.
 */
const smooth = (x) => Math.sin((Math.PI / 2) * Math.min(1, Math.max(0, x))) ** 2;

// Each partial: multiple of the tone, strength, share of the tone's ringing time.
const PLUCKED = [1, 2, 3, 4, 5, 6].map((n) => [n * (1 + 0.0002 * n * n), n ** -1.7, n ** -0.8]);
const PAD = [
  [1, 1, 1],
  [1.003, 0.7, 1],
  [2, 0.22, 0.8],
  [2.997, 0.06, 0.7],
];
const BELL = [
  [1, 1, 1],
  [2, 0.2, 0.7],
  [2.76, 0.1, 0.45],
  [5.4, 0.04, 0.25],
];

/** Each ear hears the sound again later and duller, at its own distance. */
function overWater(sound, far, level) {
  // Each echo feeds the next at 0.4, so a level of 0.3 gives echoes of 0.3, 0.12 and 0.048. The
  // closing fade leaves the last 900 samples silent, so no echo is cut off with a click.
  const dull = loopFilter(sound, RATE, "low", 1800);
  return [far, far * 1.5].map((late) => {
    const gap = Math.round(late * RATE);
    const echoes = new Float64Array(sound.length);
    for (let i = gap; i < sound.length; i += 1) echoes[i] = level * dull[i - gap] + 0.4 * echoes[i - gap];
    return sound.map((x, i) => (x + echoes[i]) * smooth((sound.length - i - 900) / (RATE * 0.3)));
  });
}

function music() {
  // Six bars of eight beats take 34.56 s and leave the rest for ringing out. A seventh would run
  // past 40 s, where notes are cut.
  const [SECONDS, BEAT] = [40, 0.72];
  // Eight beats to a chord; the tune as [beat, key].
  const bars = [
    {
      chord: [50, 57, 64],
      tune: [
        [2, 69],
        [3, 74],
        [4, 76],
        [6, 78],
      ],
    },
    {
      chord: [47, 54, 62],
      tune: [
        [0, 76],
        [1.5, 74],
        [2, 71],
        [5, 69],
        [6, 71],
      ],
    },
    {
      chord: [43, 55, 62],
      tune: [
        [0, 74],
        [2, 78],
        [3, 81],
        [4, 78],
        [6, 76],
      ],
    },
    {
      chord: [45, 57, 64],
      tune: [
        [0, 76],
        [3, 74],
        [4, 71],
        [5.5, 69],
        [7, 66],
      ],
    },
    {
      chord: [43, 55, 62],
      tune: [
        [0, 71],
        [1, 74],
        [2, 81],
        [4, 83],
        [5, 81],
        [6, 76],
      ],
    },
    {
      chord: [50, 57, 66],
      tune: [
        [0, 78],
        [2, 76],
        [4, 74],
      ],
    },
  ];
  const chance = seeded(3);
  const notes = bars.flatMap(({ chord, tune }, bar) => {
    const at = (beat) => (bar * 8 + beat) * BEAT;
    // Each chord swells as a pad at beats 0 and 3 and is plucked in half beats, with keys below 50
    // an octave higher: 43 becomes 55. The tune comes up to 20 ms late and names no attack, so
    // `play` uses its default.
    return [
      ...chord.flatMap((key) => [0, 3].map((beat) => [at(beat), toneOf(key), 0.2, PAD, 1.9, 1.8])),
      ...chord.map((key, step) => [at(step / 2), toneOf(key + 12 * (key < 50)), 0.2, PLUCKED, 1.4, 0.008]),
      ...tune.map(([beat, key]) => [
        at(beat) + 0.02 * chance(),
        toneOf(key),
        0.4 + 0.12 * chance(),
        PLUCKED,
        1.1,
      ]),
    ];
  });
  // A browser starts it late and unfaded, so it swells by itself.
  const shaped = play(SECONDS, notes).map(
    (x, i) => x * smooth(i / RATE / 2.5) * smooth((SECONDS - i / RATE) / 4),
  );
  return overWater(shaped, BEAT / 2, 0.3);
}

/**
 * `encodeLoop` needs whole frames of 1024 samples: 24 s at this rate make 1125, at 44100 no whole
 * number.
 */
const LOOP_RATE = 48000;

function lake() {
  const length = 24 * LOOP_RATE;
  // Both ears draw from this one generator: they share the waves but get noise and bubbles of
  // their own.
  const chance = seeded(9);
  const filter = (input, kind, hz, q) => loopFilter(input, LOOP_RATE, kind, hz, q);
  const waves = Array.from({ length: 11 }, (_, k) => [
    ((k + 0.6 * chance()) / 11) * 24,
    0.5 + 0.5 * chance(),
  ]);
  return [0, 0.17].map((late) => {
    // A wave comes quickly and drains slowly.
    const wash = Float64Array.from({ length }, (_, i) =>
      waves.reduce((sum, [start, height]) => {
        // Adding 48 keeps the dividend positive, since % keeps its sign. A wave that starts at
        // second 23 is thus 2 s old at second 1.
        const age = (i / LOOP_RATE - start - late + 48) % 24;
        return sum + height * smooth(age / 0.55) * Math.exp(-age / 0.8);
      }, 0),
    );
    const water = filter(noise(length, chance), "band", (i) => 420 + 900 * wash[i], 0.7);
    // Two whole swings per loop, so the gust ends where it began.
    const gust = (i) => 0.5 + 0.5 * Math.sin((2 * Math.PI * 2 * i) / length + late * 4);
    const wind = filter(
      filter(noise(length, chance), "low", (i) => 240 + 160 * gust(i)),
      "high",
      90,
    );
    const sound = filter(water, "low", 3200).map(
      (x, i) => x * (0.14 + 1.2 * wash[i]) + wind[i] * (0.3 + 0.2 * gust(i)),
    );
    // The air that is trapped between the stones.
    for (let bubble = 0; bubble < 3200; bubble += 1) {
      const [first, hz, level] = [Math.floor(chance() * length), 380 * 5 ** chance(), 0.2 * chance() ** 2];
      // Bubbles gather in the waves: at a wash of 0.5 or more all stay, at 0.1 about one in five.
      if (chance() > 2 * wash[first]) continue;
      // Higher bubbles die sooner: after about 37 ms at 380 Hz, 5 ms at 1900 Hz.
      const ringing = 1 / (0.043 * hz + 0.0014 * hz ** 1.5);
      for (let n = 0; n < ringing * 7 * LOOP_RATE; n += 1) {
        const t = n / LOOP_RATE;
        const tone = Math.sin(2 * Math.PI * hz * t * (1 + (0.05 * t) / ringing));
        // What rings past the end goes on at the start, or the loop would click.
        sound[(first + n) % length] += level * Math.exp(-t / ringing) * tone;
      }
    }
    return sound;
  });
}

function shield() {
  const LATCH = [1, 2.3, 4.1, 6.7].map((n) => [n, 1 / n, 1 / Math.sqrt(n)]);
  const latch = [
    [0, 520, 0.5, LATCH, 0.012, 0.001],
    [0.06, 260, 0.9, LATCH, 0.028, 0.001],
  ];
  // The keys enter one by one from 0.13 s, after both strokes of the latch.
  const chord = [62, 69, 74, 78].map((key, step) => [0.13 + 0.03 * step, toneOf(key), 0.3, BELL, 0.55, 0.03]);
  return overWater(play(1.6, [...latch, ...chord]), 0.11, 0.15);
}

function sprout() {
  const bells = play(4, [
    [1.35, toneOf(74), 0.7, BELL, 0.6],
    [2.05, toneOf(81), 0.7, BELL, 0.75],
  ]);
  const chance = seeded(2);
  const grains = loopFilter(noise(bells.length, chance), RATE, "low", 35);
  const hiss = loopFilter(noise(bells.length, chance), RATE, "band", 2600, 0.6);
  // The rustle opens at 1 s, before the first bell, and is gone by 2.3 s. The slow noise in
  // `grains` breaks the hiss into uneven bursts.
  const rustle = (i) =>
    smooth((i / RATE - 1) / 0.15) * smooth((2.3 - i / RATE) / 1.1) * Math.abs(grains[i]) * 9;
  return overWater(
    bells.map((x, i) => x + hiss[i] * rustle(i)),
    0.2,
    0.2,
  );
}

// The gain follows from the measured loudness, so strengths inside a sound count relative to one
// another.
console.log("music", encodeOnce(music(), RATE, inAssets("story-music"), -20));
console.log("lake", encodeLoop(lake(), LOOP_RATE, inAssets("story-lake")));
console.log("shield", encodeOnce(shield(), RATE, inAssets("shield"), -18));
// Not bundled by itself: it is the sprout film's sound track.
console.log("sprout", encodeOnce(sprout(), RATE, new URL("../art/story/sprout.m4a", import.meta.url), -20));
