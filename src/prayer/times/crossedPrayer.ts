import type { PrayerOccurrence } from "./prayerOccurrences";

/** After a longer gap the device has slept, and the moment is gone. */
const LONGEST_GAP_MS = 15_000;

/** The first prayer whose time passed between two looks at the clock. */
export function crossedPrayer(
  occurrences: readonly PrayerOccurrence[],
  from: number,
  to: number,
): PrayerOccurrence | null {
  if (to - from > LONGEST_GAP_MS) return null;
  return occurrences.find(({ at }) => from < at && at <= to) ?? null;
}
