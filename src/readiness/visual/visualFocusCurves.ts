/*
 * Maps progress or elapsed time to radii, breath amounts and pulses, with no state of its own. The
 * lens curves take progress from 0 to 1, while breath and pulse take milliseconds. The visual
 * breath functions shift the minute's time to the start of breathing and hand it to the paced
 * ones.
 */
import { VISUAL_FOCUS_BREATH_CYCLES, VISUAL_FOCUS_BREATH_START_MS } from "./visualFocus";

// The curves run on the animation thread too. A worklet takes with it only what stands above it.

export const APERTURE_START_RADIUS = 116;
export const APERTURE_REST_RADIUS = 100;
export const VISUAL_FOCUS_POINT_RADIUS = 4;
export const TUNNEL_CLOSED_PROGRESS = 1 / 3;
export const PACED_BREATH_IN_MS = 4000;
export const PACED_BREATH_OUT_MS = 6000;
export const PACED_BREATH_CYCLE_MS = PACED_BREATH_IN_MS + PACED_BREATH_OUT_MS;
const VISUAL_FOCUS_PULSE_INTERVAL_MS = 15_000;
const VISUAL_FOCUS_PULSE_DURATION_MS = 800;
const PULSES = 3;

function clamp01(share: number): number {
  "worklet";
  return Math.min(1, Math.max(0, share));
}

/** From 0 to 1 along half a cosine. */
export function easeBreath(share: number): number {
  "worklet";
  // Slow at both ends: a share of 0.25 gives about 0.15, and 0.5 gives 0.5.
  return (1 - Math.cos(Math.PI * clamp01(share))) / 2;
}

/** The breath under way, counted from 1; 0 before the first. */
export function pacedBreathCueIndex(breathMs: number, cycles: number): number {
  // A breath of 10 s counts from its first millisecond: 0 gives 1, 9999 still 1, and 10 000 gives
  // 2. After the last breath the index stays at cycles.
  return breathMs < 0 ? 0 : Math.min(cycles, Math.floor(breathMs / PACED_BREATH_CYCLE_MS) + 1);
}

export function visualBreathCueIndex(elapsedMs: number): number {
  return pacedBreathCueIndex(elapsedMs - VISUAL_FOCUS_BREATH_START_MS, VISUAL_FOCUS_BREATH_CYCLES);
}

export function pacedBreathAmount(breathMs: number, cycles: number): number {
  "worklet";
  if (breathMs < 0 || breathMs >= cycles * PACED_BREATH_CYCLE_MS) return 0;
  const within = breathMs % PACED_BREATH_CYCLE_MS;
  if (within < PACED_BREATH_IN_MS) return easeBreath(within / PACED_BREATH_IN_MS);
  // At exactly 4 s this branch takes over with 1 - 0, so the in-breath meets the out-breath at 1
  // without a jump. At 7 s it gives 0.5.
  return 1 - easeBreath((within - PACED_BREATH_IN_MS) / PACED_BREATH_OUT_MS);
}

export function visualBreathAmount(elapsedMs: number): number {
  "worklet";
  return pacedBreathAmount(elapsedMs - VISUAL_FOCUS_BREATH_START_MS, VISUAL_FOCUS_BREATH_CYCLES);
}

/** The ring of a lens that rests around the point instead of closing onto it. */
export function apertureRadius(progress: number): number {
  "worklet";
  // Rests from a third of the minute on. At 1/6 it is half closed: 116 - 16 × 0.5 = 108.
  const closed = clamp01(progress / TUNNEL_CLOSED_PROGRESS);
  return APERTURE_START_RADIUS - (APERTURE_START_RADIUS - APERTURE_REST_RADIUS) * closed;
}

export function visualFocusRingRadius(progress: number): number {
  "worklet";
  return APERTURE_START_RADIUS - (APERTURE_START_RADIUS - VISUAL_FOCUS_POINT_RADIUS) * clamp01(progress);
}

export function visualFocusPulse(elapsedMs: number): { offset: number; opacity: number } {
  "worklet";
  const pulse = Math.floor(elapsedMs / VISUAL_FOCUS_PULSE_INTERVAL_MS);
  const age = (elapsedMs % VISUAL_FOCUS_PULSE_INTERVAL_MS) / VISUAL_FOCUS_PULSE_DURATION_MS;
  // Pulses begin at 15, 30 and 45 s and last 800 ms each; the start and the end of the minute have
  // none.
  if (pulse < 1 || pulse > PULSES || age >= 1) return { offset: 0, opacity: 0 };
  // The offset makes one full swing, to 6 at a quarter and -6 at three quarters, while the opacity
  // rises and falls once, highest at 0.55 half-way.
  return { offset: 6 * Math.sin(2 * Math.PI * age), opacity: 0.55 * Math.sin(Math.PI * age) };
}
