import { useState } from "react";

/** The time at which the garden was first drawn or last changed: its days don't move under the reader. */
export function useGardenNow(garden: unknown): number {
  const [seen, setSeen] = useState(() => stamp(garden));
  if (seen.garden !== garden) setSeen(() => stamp(garden));
  return seen.now;
}

function stamp(garden: unknown) {
  return { garden, now: Date.now() };
}
