import type { RecallPacing } from "./recallSettings";

export const RECALL_PAUSE_SECONDS = 10;
export const RECALL_WARMUP_SECONDS = 240;
/** Every pause has ended this long before the round does. */
export const RECALL_COOLDOWN_SECONDS = 120;
export const RECALL_PULSE_OFFSETS_SECONDS = [2, 4, 6, 8] as const;
/** A pause whose timer fires later than this is left out. */
export const RECALL_LATE_TOLERANCE_MS = 3000;
export const BOOSTER_COOLDOWN_MS = 6 * 60 * 60 * 1000;

const GAP_MINUTES = { memorize: [5, 7], reading: [8, 12] } as const;
const OPEN_ROUND_SECONDS = 4 * 60 * 60;

/** The seconds into a round at which its pauses begin; the same seed always gives the same ones. */
export function planRecallPauses(
  durationSeconds: number | null,
  pacing: RecallPacing,
  seed: number,
): number[] {
  const latestStart =
    (durationSeconds ?? OPEN_ROUND_SECONDS) - RECALL_COOLDOWN_SECONDS - RECALL_PAUSE_SECONDS;
  const [least, most] = GAP_MINUTES[pacing];
  const draw = createMulberry32(Math.floor(seed) ^ 0x9e3779b9);
  const nextAfter = (seconds: number) =>
    Math.max(RECALL_WARMUP_SECONDS, seconds + Math.round((least + draw() * (most - least)) * 60));
  const pauses = [];
  for (let start = nextAfter(0); start <= latestStart; start = nextAfter(start + RECALL_PAUSE_SECONDS))
    pauses.push(start);
  return pauses;
}

export function nextRecallPause(pauses: readonly number[], afterSeconds: number): number | null {
  return pauses.find((start) => start > afterSeconds) ?? null;
}

function createMulberry32(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
