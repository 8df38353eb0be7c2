/*
 * Decides whether a review may be requested now, and whether a waiting opportunity may be shown or
 * must end. The first decision turns the current figures into a snapshot shaped like a stored
 * attempt, checks the entry thresholds, and then holds it against the earlier attempts. The second
 * looks only at the flags of the moment. Neither reads a clock or storage; the caller passes both
 * in.
 */
import { type AppReviewEngagement, normalizeCount } from "./appReviewEngagement";
import type { AppReviewAttempt, AppReviewState } from "./appReviewState";

const DAY_MS = 86_400_000;

export const APP_REVIEW_FIRST_MIN_COMPLETED_SESSIONS = 2;
export const APP_REVIEW_FIRST_MIN_FOCUS_DAYS = 2;
export const APP_REVIEW_FIRST_MIN_FOCUS_SECONDS = 1800;
export const APP_REVIEW_REPEAT_MIN_ADDITIONAL_FOCUS_DAYS = 3;
export const APP_REVIEW_REPEAT_MIN_ADDITIONAL_FOCUS_SECONDS = 7200;
export const APP_REVIEW_COOLDOWN_MS = 120 * DAY_MS;
export const APP_REVIEW_ROLLING_WINDOW_MS = 365 * DAY_MS;
export const APP_REVIEW_MAX_ATTEMPTS_PER_WINDOW = 2;

interface Situation {
  appVersion: string;
  engagement: AppReviewEngagement;
  now: number;
  state: AppReviewState;
}

/** Only someone who has come back to focus is asked, and rarely. */
export function shouldRequestAppReview({ appVersion, engagement, now, state }: Situation): boolean {
  const next = createAppReviewAttempt(appVersion, engagement, now);
  // A version of blanks is trimmed to nothing and refused. A stored manual opening blocks
  // automatic requests however long ago it was.
  if (!next.appVersion || !Number.isFinite(now) || state.manualReviewOpenedAt !== null) return false;
  const isEngaged =
    normalizeCount(engagement.completedFocusSessionCount) >= APP_REVIEW_FIRST_MIN_COMPLETED_SESSIONS &&
    normalizeCount(engagement.completedFocusDayCount) >= APP_REVIEW_FIRST_MIN_FOCUS_DAYS &&
    next.focusDayCount >= APP_REVIEW_FIRST_MIN_FOCUS_DAYS &&
    next.totalFocusSeconds >= APP_REVIEW_FIRST_MIN_FOCUS_SECONDS;
  const { attempts } = state;
  if (!isEngaged || attempts.some((attempt) => attempt.appVersion === next.appVersion)) return false;

  // Attempts dated after now, as when the clock was set back, don't count towards the limit here.
  // They can still be the latest one below, where the negative distance fails the cooldown.
  const ofLastYear = attempts.filter(
    ({ attemptedAt }) => attemptedAt <= now && now - attemptedAt < APP_REVIEW_ROLLING_WINDOW_MS,
  );
  if (ofLastYear.length >= APP_REVIEW_MAX_ATTEMPTS_PER_WINDOW) return false;
  if (attempts.length === 0) return true;

  // This reduce has no start value and would throw on an empty list, so the return above must come
  // first.
  const last = attempts.reduce((latest, attempt) =>
    attempt.attemptedAt > latest.attemptedAt ? attempt : latest,
  );
  // After an attempt at 2 focus days and 1800 seconds, the next needs 120 days of distance, 5
  // focus days and 9000 seconds in total.
  return (
    now - last.attemptedAt >= APP_REVIEW_COOLDOWN_MS &&
    next.focusDayCount >= last.focusDayCount + APP_REVIEW_REPEAT_MIN_ADDITIONAL_FOCUS_DAYS &&
    next.totalFocusSeconds >= last.totalFocusSeconds + APP_REVIEW_REPEAT_MIN_ADDITIONAL_FOCUS_SECONDS
  );
}

export function createAppReviewAttempt(
  appVersion: string,
  engagement: AppReviewEngagement,
  attemptedAt: number,
): AppReviewAttempt {
  return {
    appVersion: appVersion.trim(),
    attemptedAt,
    focusDayCount: normalizeCount(engagement.focusDayCount),
    totalFocusSeconds: normalizeCount(engagement.totalFocusSeconds),
  };
}

interface Moment {
  hasDiscardingInterruption: boolean;
  hasTransientFeedback: boolean;
  isResting: boolean;
  isTimerIdle: boolean;
}

export interface AppReviewOpportunityPresentation {
  isPresentationAllowed: boolean;
  shouldDiscardOpportunity: boolean;
}

/** An opportunity waits through a break and through a summary; new focus ends it. */
export function resolveAppReviewOpportunityPresentation(moment: Moment): AppReviewOpportunityPresentation {
  // Transient feedback isn't part of this: it holds the presentation back but leaves the
  // opportunity open.
  const shouldDiscardOpportunity =
    moment.hasDiscardingInterruption || !(moment.isResting || moment.isTimerIdle);
  return {
    isPresentationAllowed: !shouldDiscardOpportunity && !moment.isResting && !moment.hasTransientFeedback,
    shouldDiscardOpportunity,
  };
}
