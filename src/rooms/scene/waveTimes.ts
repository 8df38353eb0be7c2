import { clamp } from "@/core/clamp";
import type { LakeGlow } from "@/rooms/contract/lake";
import type { Point } from "@/rooms/geometry/lakeSlot";

/** A ring that spreads over the water and touches each light as it passes. */
export const LAKE_WAVE = {
  lead: 600,
  travel: 1800,
  startRadius: 18,
  aspect: 0.4,
  shoreAspect: 0.22,
  touchMs: 600,
  /** From the user's start until their light has taken its seat, and the wave may leave from there. */
  seatMs: 1300,
} as const;

function waveRadius(origin: Point, point: Point, aspect: number): number {
  return Math.hypot(point.x - origin.x, (point.y - origin.y) / aspect);
}

export function waveReach(
  origin: Point,
  points: readonly Point[],
  base: number,
  aspect: number = LAKE_WAVE.aspect,
) {
  const farthest = Math.max(0, ...points.map((point) => waveRadius(origin, point, aspect)));
  return clamp(farthest + 24, 0.5 * base, 1.3 * base);
}

/** Milliseconds from the wave's start until it passes a point. */
export function waveDelay(origin: Point, point: Point, reach: number, aspect: number = LAKE_WAVE.aspect) {
  const { lead, travel, startRadius } = LAKE_WAVE;
  const share = (waveRadius(origin, point, aspect) - startRadius) / Math.max(1, reach - startRadius);
  return Math.round(lead + clamp(share, 0, 1) * travel);
}

export function freshGlows(glows: readonly LakeGlow[], since: number): LakeGlow[] {
  return glows.filter((glow) => glow.at > since).sort((a, b) => a.at - b.at);
}
