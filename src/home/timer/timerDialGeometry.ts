import { clamp } from "@/core/clamp";

/** Angles are in degrees, clockwise from 3 o'clock, as a screen whose y axis points down gives them. */

/** The ring's zero end, at the lower right; progress grows from here over the top. */
export const TIMER_DIAL_START_ANGLE = 60;
/** The rest of the circle is the gap at the bottom. */
export const TIMER_DIAL_SWEEP_ANGLE = 300;
/** Fractions of the dial's size. */
export const TIMER_DIAL_RADIUS_RATIO = 0.405;
export const TIMER_DIAL_CENTER_PLATE_RATIO = 0.7;
export const TIMER_DIAL_MINUTE_STEP = 1;

export interface Point {
  x: number;
  y: number;
}

const RADIANS = Math.PI / 180;
/** Keeps a value such as 24.999999999 from being taken for less than 25. */
const ROUNDING = 1e-9;

export function getTimerDialAngle(progress: number): number {
  return TIMER_DIAL_START_ANGLE - clamp(progress, 0, 1) * TIMER_DIAL_SWEEP_ANGLE;
}

export function getTimerDialKnobPosition(progress: number, centre: number, radius: number): Point {
  const angle = getTimerDialAngle(progress) * RADIANS;
  return { x: centre + radius * Math.cos(angle), y: centre + radius * Math.sin(angle) };
}

/** 0 to 360. */
export function getTimerDialTouchAngle({ x, y }: Point, centre: number): number {
  return (Math.atan2(y - centre, x - centre) / RADIANS + 360) % 360;
}

export function isPointNearTimerDialKnob(
  point: Point,
  progress: number,
  centre: number,
  radius: number,
  hitRadius: number,
): boolean {
  const knob = getTimerDialKnobPosition(progress, centre, radius);
  return Math.hypot(point.x - knob.x, point.y - knob.y) <= hitRadius;
}

/** `tolerance` widens the track into the gap at the bottom. */
export function isPointOnTimerDialTrack(
  point: Point,
  centre: number,
  innerRadius: number,
  outerRadius: number,
  tolerance = 0,
): boolean {
  const distance = Math.hypot(point.x - centre, point.y - centre);
  if (distance < innerRadius || distance > outerRadius) return false;
  const angle = getTimerDialTouchAngle(point, centre);
  const gapEnd = TIMER_DIAL_START_ANGLE + 360 - TIMER_DIAL_SWEEP_ANGLE;
  return angle <= TIMER_DIAL_START_ANGLE + tolerance || angle >= gapEnd - tolerance;
}

/** The finger turns the ring: the way round counts, not the place, so the ends hold. */
export function getNextTimerDialProgress(progress: number, previousAngle: number, angle: number): number {
  let delta = angle - previousAngle;
  if (delta > 180) delta -= 360;
  else if (delta < -180) delta += 360;
  return clamp(progress - delta / TIMER_DIAL_SWEEP_ANGLE, 0, 1);
}

/** A movement of less than half a step leaves the current value. */
export function snapTimerDialMinutes(
  raw: number,
  current: number,
  min: number,
  max: number,
  step = TIMER_DIAL_MINUTE_STEP,
): number {
  if (Math.abs(raw - current) < step / 2) return current;
  const low = Math.ceil(min / step) * step;
  const high = Math.max(low, Math.floor(max / step) * step);
  return clamp(Math.round(raw / step) * step, low, high);
}

export function stepTimerDialMinutes(
  value: number,
  direction: number,
  min: number,
  max: number,
  step = TIMER_DIAL_MINUTE_STEP,
): number {
  const next =
    direction > 0
      ? Math.floor(value / step + ROUNDING) * step + step
      : Math.ceil(value / step - ROUNDING) * step - step;
  return clamp(next, min, max);
}
