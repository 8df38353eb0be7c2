// The bowl that ends an exercise, and the pops of the mind dump's bubbles.
import { RATE, writeChime, writeSound } from "./writeChime.mjs";

// A bowl's partials are no multiples of its tone, and each is split in two that beat slowly against
// each other. It must be gone after three seconds: the quick minute cuts it there.
const BOWL = [
  [1, 1, 1],
  [1.0045, 0.4, 1.05],
  [2.76, 0.42, 0.72],
  [2.767, 0.2, 0.75],
  [5.18, 0.1, 0.36],
  [5.191, 0.05, 0.36],
  [8.23, 0.02, 0.16],
];
writeChime("readiness/completion_bowl", { seconds: 3, notes: [[0, 330, 1, BOWL, 0.8, 0.014]], peakDb: -4 });

const POP_SECONDS = 0.2;

/** A round tone that slides down by more than an octave while it dies. */
function blip(tone) {
  let phase = 0;
  return Float64Array.from({ length: POP_SECONDS * RATE }, (_, i) => {
    const t = i / RATE;
    phase += (2 * Math.PI * tone * (0.45 + 0.55 * Math.exp(-t / 0.03))) / RATE;
    const rise = 1 - Math.exp(-t / 0.0015);
    const fall = Math.exp(-t / 0.035) * Math.cos((Math.PI / 2) * (t / POP_SECONDS)) ** 2;
    return rise * fall * (Math.sin(phase) + 0.18 * Math.exp(-t / 0.015) * Math.sin(2 * phase));
  });
}

[1175, 1397, 988].forEach((tone, index) => writeSound(`companion/wyla_pop_out_${index + 1}`, blip(tone), -3));

// A recall pause without a voice: a falling fifth closes the eyes, the same fifth rising opens them.
// Low, breathed and nearly pure, so that nobody takes it for the struck end of a round.
const BREATHED = [
  [1, 1, 1],
  [2, 0.22, 0.7],
  [3, 0.04, 0.4],
];
const twoNotes = (first, second) => ({
  seconds: 1.5,
  notes: [
    [0, first, 0.9, BREATHED, 0.28, 0.07],
    [0.45, second, 1, BREATHED, 0.36, 0.07],
  ],
  peakDb: -5,
});
writeChime("readiness/recall_close_chime", twoNotes(466.16, 311.13));
writeChime("readiness/recall_open_chime", twoNotes(311.13, 466.16));

const PULSE_SECONDS = 0.3;

// A phone's speaker hardly gives the low tone; its octave carries it.
const pulse = Float64Array.from({ length: PULSE_SECONDS * RATE }, (_, i) => {
  const t = i / RATE;
  const phase = 2 * Math.PI * 155.56 * t;
  const swell =
    (1 - Math.exp(-t / 0.012)) * Math.exp(-t / 0.09) * Math.cos((Math.PI / 2) * (t / PULSE_SECONDS)) ** 2;
  return swell * (Math.sin(phase) + 0.55 * Math.sin(2 * phase) + 0.12 * Math.sin(3 * phase));
});
writeSound("readiness/recall_pulse", pulse, -4);
