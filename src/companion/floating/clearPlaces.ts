import type { Box } from "@/companion/portrait/peekLayout";
import { touchTarget } from "@/core/look/theme";
import { meet } from "@/platform/view/meet";

/** Of a thing's width. The end of a long row stays easy to read and to press, that of a button does not. */
const MOST_HIDDEN = 0.06;
/** Of a thing that is as large as a finger needs it: what is drawn in it is smaller, like a tick. */
const MOST_OF_TARGET = 8;
const STEP = 6;

/** Whether a figure with these touch zones would take away what is written or pressed there. */
export function hidesContent(touches: readonly Box[], content: readonly Box[]): boolean {
  return content.some((thing) => {
    const isTarget = Math.min(thing.width, thing.height) >= touchTarget;
    const most = Math.max(MOST_HIDDEN * thing.width, isTarget ? MOST_OF_TARGET : 0);
    return touches.some((zone) => {
      const end = Math.min(zone.x + zone.width, thing.x + thing.width);
      return meet(zone, thing) && end - Math.max(zone.x, thing.x) > most;
    });
  });
}

/** The height nearest to the wished one that `hides` nothing; the wished one if there is none. */
export function clearHeight(
  wished: number,
  range: { top: number; bottom: number },
  hides: (top: number) => boolean,
): number {
  for (let distance = 0; distance <= range.bottom - range.top; distance += STEP) {
    const free = [wished + distance, wished - distance].find(
      (top) => top >= range.top && top <= range.bottom && !hides(top),
    );
    if (free !== undefined) return free;
  }
  return wished;
}
