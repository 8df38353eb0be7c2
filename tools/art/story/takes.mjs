// What happens when. Every film starts and ends with `moment` whole, so all that moves in circles meets at the cuts.

const clamp = (x) => Math.min(1, Math.max(0, x));

/** From 0 to 1 between two times, softly at both ends. */
export function between(from, to, time) {
  // `from` and `to` must differ, or this divides by zero. A quarter of the way gives 0.16, halfway
  // 0.5.
  const x = clamp((time - from) / (to - from));
  return x * x * (3 - 2 * x);
}

/**
 * Every take builds on this, so each cue has a number in every frame; a new cue needs its resting
 * value here.
 */
const crowded = {
  arrived: 1,
  sunk: 0,
  gold: 0,
  flare: 0,
  sown: 0,
  ring: 0,
  soil: 0,
  dawn: 0,
  waves: 1,
  grown: 0,
};
const alone = { ...crowded, sunk: 1, gold: 1, waves: 0.45 };
const planted = { ...alone, gold: 0, sown: 1, soil: 1, dawn: 0.55 };

/**
 * `at` takes seconds, not a share of the film.
 */
export const takes = {
  "story-shot-1": { seconds: 8, once: true, at: (t) => ({ ...crowded, arrived: t / 8 }) },
  "story-loop-1": { seconds: 6, at: () => crowded },
  "story-shot-2": {
    seconds: 8,
    once: true,
    // At 8 seconds the cues have come to those of `alone`, so the next loop follows without a
    // jump.
    at: (t) => ({
      ...crowded,
      gold: 0.75 * between(0.9, 1.25, t) + 0.25 * between(1.25, 4, t),
      flare: between(0.9, 1.15, t) * (1 - between(1.15, 2.8, t)),
      sunk: clamp((t - 1.2) / 5),
      waves: 1 - 0.55 * between(1.5, 6.5, t),
    }),
  },
  "story-loop-2": { seconds: 6, at: () => alone },
  "story-shot-3": {
    seconds: 3,
    once: true,
    // Starts exactly as `alone`. The soil begins to glow at 0.8, before the gold fades from 0.95,
    // so the light passes over without a dark gap.
    at: (t) => ({
      ...alone,
      sown: between(0, 1.25, t),
      gold: 1 - between(0.95, 1.5, t),
      soil: between(0.8, 1.4, t),
      flare: 0.6 * between(1, 1.25, t) * (1 - between(1.25, 2.4, t)),
      ring: clamp((t - 1.15) / 1.85),
      dawn: 0.55 * between(1, 3, t),
    }),
  },
  "story-loop-3": { seconds: 6, at: () => planted },
  sprout: {
    seconds: 4,
    once: true,
    sound: "story/sprout.m4a",
    // Growth waits one second, while the flare swells, and is complete at 3.7.
    at: (t) => ({
      ...planted,
      grown: clamp((t - 1) / 2.7),
      flare: 0.5 * between(0.4, 1.05, t) * (1 - between(1.05, 2.4, t)),
      dawn: 0.55 + 0.45 * between(0.8, 4, t),
    }),
  },
};
