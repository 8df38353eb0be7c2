/** Downwards, and clearly more down than sideways. */
export function isSwipeDown(touches: number, dx: number, dy: number): boolean {
  return touches === 1 && dy >= 18 && dy > Math.abs(dx) * 1.2;
}
