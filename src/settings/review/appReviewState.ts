/*
 * Reads and writes the history of review requests. Stored data of unknown shape is taken apart
 * field by field, incomplete entries are dropped, and the rest is sorted and cut to the latest
 * eight. The record at the end joins this parser with its key, its empty state and a serializer
 * that makes the same cut.
 */
import { asArray, asFields, asFinite, asString } from "@/core/parse";
import { createRecord } from "@/core/storage/record";

/** One automatic request of the past, with how much the user had focused by then. */
export interface AppReviewAttempt {
  appVersion: string;
  attemptedAt: number;
  focusDayCount: number;
  totalFocusSeconds: number;
}

export interface AppReviewState {
  /** Oldest first. */
  attempts: readonly AppReviewAttempt[];
  manualReviewOpenedAt: number | null;
}

export const EMPTY_APP_REVIEW_STATE: AppReviewState = { attempts: [], manualReviewOpenedAt: null };
const KEPT_ATTEMPTS = 8;

export function parseStoredAppReviewState(value: unknown): AppReviewState {
  const stored = asFields(value);
  // A bad entry turns into an empty list, which flatMap removes, so it doesn't cost the others.
  // Sorting must precede the cut, or slice would keep the wrong end.
  const attempts = (asArray(stored?.attempts) ?? [])
    .flatMap((attempt) => parseAttempt(attempt) ?? [])
    .sort((a, b) => a.attemptedAt - b.attemptedAt);
  return {
    attempts: attempts.slice(-KEPT_ATTEMPTS),
    manualReviewOpenedAt: asCount(stored?.manualReviewOpenedAt),
  };
}

function parseAttempt(value: unknown): AppReviewAttempt | null {
  const stored = asFields(value);
  const appVersion = asString(stored?.appVersion)?.trim();
  const attemptedAt = asCount(stored?.attemptedAt);
  const focusDayCount = asCount(stored?.focusDayCount);
  const totalFocusSeconds = asCount(stored?.totalFocusSeconds);
  if (!appVersion || attemptedAt === null || focusDayCount === null || totalFocusSeconds === null)
    return null;
  return { appVersion, attemptedAt, focusDayCount, totalFocusSeconds };
}

/**
 * 12.7 becomes 12 and a valid 0 stays 0; a negative number gives null.
 */
function asCount(value: unknown): number | null {
  const number = asFinite(value);
  return number !== null && number >= 0 ? Math.floor(number) : null;
}

export const appReviewRecord = createRecord<AppReviewState>({
  key: "@vererazu/app-review-v1",
  empty: () => EMPTY_APP_REVIEW_STATE,
  parse: parseStoredAppReviewState,
  // Nothing is sorted here, so a new attempt has to stand last in the list to survive the cut.
  serialize: (state) => ({ ...state, attempts: state.attempts.slice(-KEPT_ATTEMPTS) }),
});
