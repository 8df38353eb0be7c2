export const DOUBLE_TAP_MS = 300;

/** Tells the second half of a double tap, which must neither take back nor repeat what the first has done. */
export function createDoubleTapCheck(): () => boolean {
  let last = Number.NEGATIVE_INFINITY;
  return () => {
    const now = Date.now();
    const isSecondHalf = now - last < DOUBLE_TAP_MS;
    last = isSecondHalf ? last : now;
    return isSecondHalf;
  };
}
