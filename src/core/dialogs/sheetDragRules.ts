/** A drag has no direction before it has moved this far. */
export const DIRECTION_LOCK_DISTANCE = 6;
/** One axis must exceed the other by this factor to count as the direction. */
export const DIRECTION_DOMINANCE_RATIO = 1.12;
export const DISMISS_DISTANCE = 96;
/** A dialog that is dragged down this fast closes. In points per millisecond. */
export const DISMISS_VELOCITY = 0.85;

export function isDownwardDrag(dx: number, dy: number): boolean {
  "worklet";
  return dy > DIRECTION_LOCK_DISTANCE && dy > Math.abs(dx) * DIRECTION_DOMINANCE_RATIO;
}

/** Upwards or sideways: the touch belongs to what scrolls. */
export function isScrollingDrag(dx: number, dy: number): boolean {
  "worklet";
  return (
    dy < -DIRECTION_LOCK_DISTANCE ||
    (Math.abs(dx) > DIRECTION_LOCK_DISTANCE && Math.abs(dx) > Math.abs(dy) * DIRECTION_DOMINANCE_RATIO)
  );
}

export function isDismissingDrag(distance: number, velocity: number): boolean {
  "worklet";
  return distance >= DISMISS_DISTANCE || (distance > DIRECTION_LOCK_DISTANCE && velocity >= DISMISS_VELOCITY);
}
