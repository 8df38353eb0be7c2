/*
 * Keeps a stored list of the ids already spoken, and answers each claim by whether its id was
 * missing from that list.
 */
import { asArray } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";

export const PRAYER_SPOKEN_KEY = "@ostrel/prayer-reminders/spoken-v1";

const MOST_IDS = 35;

const spoken = createStrictRecord<readonly string[]>({
  key: PRAYER_SPOKEN_KEY,
  invalidCode: "invalid_prayer_ledger",
  isExpendable: true,
  empty: () => [],
  parse(stored) {
    const ids = asArray(stored);
    return ids?.every((id) => typeof id === "string") ? ids : null;
  },
});

/** Notes that an occurrence was spoken; false when that had been noted before. */
export async function claimPrayerOccurrence(id: string): Promise<boolean> {
  let isNew = false;
  await spoken.update((ids) => {
    isNew = !ids.includes(id);
    // New ids go last, so the cut drops the oldest: a 36th id pushes out the first, which would
    // then count as new again.
    return isNew ? [...ids, id].slice(-MOST_IDS) : ids;
  });
  return isNew;
}
