import { type EndlessClock, useEndlessClock } from "@/platform/view/endlessClock";

/** Nothing at rest moves more than a fifth of a point between two beats, and the frames between them draw no light. */
const BEATS_PER_SECOND = 15;

export type LakeClock = EndlessClock;

/** The one clock that everything on the lake breathes by; it stands still without motion. */
export function useLakeClock(motion: boolean): LakeClock {
  return useEndlessClock(motion, BEATS_PER_SECOND);
}

/** Swings between two values once in a period; `phase` shifts it by a share of that. */
export function lakeWave(seconds: number, period: number, phase: number, min: number, max: number): number {
  "worklet";
  return min + (max - min) * (0.5 - 0.5 * Math.cos(2 * Math.PI * (seconds / period + phase)));
}
