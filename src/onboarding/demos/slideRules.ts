export const HANDLE = 44;
export const LOCK_AT = 0.85;
/** Points a second. */
export const FLICK = 900;

/** The handle travels to the left. */
export function slideProgress(dx: number, travel: number): number {
  "worklet";
  return travel > 0 ? Math.min(1, Math.max(0, -dx / travel)) : 0;
}

export function releaseLocks(progress: number, velocityX: number): boolean {
  "worklet";
  return progress >= LOCK_AT || -velocityX > FLICK;
}

/** The quarter of the way that the handle has passed; the end is no fourth one. */
export function lockStep(progress: number): number {
  "worklet";
  return Math.max(0, Math.floor(Math.min(progress, 0.99) * 4));
}
