import { VISUAL_FOCUS_DRIFT_END_MS, VISUAL_FOCUS_DURATION_MS } from "./visualFocus";
import { TUNNEL_CLOSED_PROGRESS, visualFocusRingRadius } from "./visualFocusCurves";

// These run on the animation thread. Every figure is snapped, so that most frames change nothing.

export const LENS_CANVAS = 280;
export const DRIFTING_LIGHTS = 10;
export const TUNNEL_CLOSED_RADIUS = 134;
export const TUNNEL_CLEAR_SHARE = 64 / TUNNEL_CLOSED_RADIUS;
export const DRIFT_END = VISUAL_FOCUS_DRIFT_END_MS / VISUAL_FOCUS_DURATION_MS;
const LENS_STEPS = (VISUAL_FOCUS_DURATION_MS / 1000) * 30;
const SLACK_RADIUS = 12;
const DRIFT_END_RADIUS = 30;
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

export function snap(value: number, steps: number): number {
  "worklet";
  return Math.round(value * steps) / steps;
}

export function lensProgress(progress: number): number {
  "worklet";
  return snap(progress, LENS_STEPS);
}

export function ringRadius(progress: number, slack: number): number {
  "worklet";
  return visualFocusRingRadius(progress) + slack * SLACK_RADIUS;
}

/** Of the tunnel's gradient; `far` is the distance to the zone's farthest corner, which begins clear. */
export function tunnelRadius(progress: number, far: number): number {
  "worklet";
  const open = Math.max(1.1 * far, TUNNEL_CLOSED_RADIUS + 1) / TUNNEL_CLEAR_SHARE;
  const closed = Math.min(1, lensProgress(progress) / TUNNEL_CLOSED_PROGRESS);
  return snap(open + (TUNNEL_CLOSED_RADIUS - open) * closed, 0.5);
}

/** Seen from the zone's centre. They set out one after another and arrive together. */
export function driftingLight(index: number, progress: number, far: number) {
  "worklet";
  const start = (index / DRIFTING_LIGHTS) * 0.4 * DRIFT_END;
  const local = Math.min(1, Math.max(0, (progress - start) / (DRIFT_END - start)));
  const distance = DRIFT_END_RADIUS + (0.92 * far - DRIFT_END_RADIUS) * (1 - local) ** 2;
  return {
    x: Math.cos(index * GOLDEN_ANGLE) * distance,
    y: Math.sin(index * GOLDEN_ANGLE) * distance,
    opacity: local > 0 && local < 1 ? 0.5 * Math.sin(Math.PI * local) : 0,
  };
}
