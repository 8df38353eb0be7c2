import type { WindowRect } from "./window";

/** Whether two places share some of the window. */
export function meet(one: WindowRect, other: WindowRect): boolean {
  return (
    one.x < other.x + other.width &&
    other.x < one.x + one.width &&
    one.y < other.y + other.height &&
    other.y < one.y + one.height
  );
}
