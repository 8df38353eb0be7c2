/**
 * Reduces a list of focus entries to cleaned totals. Seconds and rounds become whole, non-negative
 * numbers first, then entries without a full second of focus drop out, so the sums and the day
 * counts rest on the same filtered list.
 */
export interface AppReviewEngagement {
  /** Completed rounds. */
  completedFocusSessionCount: number;
  focusDayCount: number;
  /** Days with a completed round. */
  completedFocusDayCount: number;
  totalFocusSeconds: number;
}

export function normalizeCount(value: unknown): number {
  return typeof value === "number" && Number.isFinite(value) ? Math.max(0, Math.floor(value)) : 0;
}

export function summarizeAppReviewEngagement(
  entries: readonly { day: unknown; seconds: number; rounds: number }[],
): AppReviewEngagement {
  // An entry of 0.9 seconds floors to 0 and is left out together with its rounds.
  const focused = entries
    .map(({ day, seconds, rounds }) => ({
      day,
      seconds: normalizeCount(seconds),
      rounds: normalizeCount(rounds),
    }))
    .filter(({ seconds }) => seconds > 0);
  // The Set merges entries whose day values are identical, so two entries of one day count once.
  const countDays = (list: typeof focused) => new Set(list.map(({ day }) => day)).size;
  return {
    completedFocusSessionCount: focused.reduce((sum, { rounds }) => sum + rounds, 0),
    focusDayCount: countDays(focused),
    completedFocusDayCount: countDays(focused.filter(({ rounds }) => rounds > 0)),
    totalFocusSeconds: focused.reduce((sum, { seconds }) => sum + seconds, 0),
  };
}
