// The five prayers' chimes. Where the timer's cues are quick runs on glass in D, these are three slow
// strokes on a soft, low bowl in F. All begin on the same note, then follow the sun: up at dawn,
// highest at noon, down into the night.
import { toneOf, writeChime } from "./writeChime.mjs";

const [F4, G4, BB4, C5, D5, F5, G5] = [65, 67, 70, 72, 74, 77, 79].map(toneOf);

// The second partial lies a hair beside the first and makes the bowl sway. The octave and the twelfth
// carry the low notes on a phone's small speaker.
const BOWL = [
  [1, 1, 1],
  [1.005, 0.22, 1.1],
  [2, 0.42, 0.75],
  [3, 0.16, 0.45],
  [4.02, 0.04, 0.25],
];
const STROKE_SECONDS = 0.62;

const melodies = {
  fajr: [C5, D5, F5],
  dhuhr: [C5, G5, F5],
  asr: [C5, F5, C5],
  maghrib: [C5, BB4, F4],
  isha: [C5, G4, F4],
};

for (const [prayer, tones] of Object.entries(melodies)) {
  const notes = tones.map((tone, index) => {
    const isLast = index === tones.length - 1;
    return [index * STROKE_SECONDS, tone, isLast ? 1 : 0.85, BOWL, isLast ? 0.85 : 0.42, 0.03];
  });
  writeChime(`prayer_${prayer}`, { seconds: 3.8, notes, peakDb: -3.7 });
}
