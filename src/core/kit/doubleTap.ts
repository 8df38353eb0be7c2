import { createSignal } from "@/core/state/signal";

export const DOUBLE_TAP_MS = 300;

/** The longest time from hearing of a touch to its press: the finger may stay down, and the app be busy in between. */
const LONGEST_PRESS_MS = 1000;

/** The last one, with the time at which the device felt it; a busy app hears of it later. */
export const touch = createSignal({ x: 0, y: 0, time: 0, heardAt: 0 });

/** Tells the second half of a double tap, which must neither take back nor repeat what the first has done. */
export function createDoubleTapCheck(): () => boolean {
  let last = { at: Number.NEGATIVE_INFINITY, touch: Number.NEGATIVE_INFINITY };
  let lastTouch = Number.NEGATIVE_INFINITY;
  return () => {
    const at = Date.now();
    const { time, heardAt } = touch.get();
    // A press that has no touch of its own comes from a key.
    const isTouch = time !== lastTouch && at - heardAt < LONGEST_PRESS_MS;
    lastTouch = time;
    // A busy app handles the second half late, but the device felt it in time.
    const isLateHalf = isTouch && time - last.touch < DOUBLE_TAP_MS;
    const isSecondHalf = at - last.at < DOUBLE_TAP_MS || isLateHalf;
    if (!isSecondHalf) last = { at, touch: time };
    return isSecondHalf;
  };
}
