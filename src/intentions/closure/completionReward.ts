/*
 * Chooses what an intention's completion is answered with, from the sessions on its path. Sessions
 * without any time are dropped first; what is left decides between a single line and a summary of
 * one or several local days. The span ends at the review's closing time, and `now` only tells
 * whether that day is still today.
 */
import { daysBetween, toLocalDayKey } from "@/core/time/days";
import type { IntentionPathActivity } from "@/intentions/records/path";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";

/** What is said to an intention's completion: a gentle line, or how the user kept at it. */
export type IntentionReward =
  | { kind: "single"; focusSeconds: number | null; noteIndex: number }
  | { kind: "sameDay"; focusSeconds: number; sessionCount: number; isToday: boolean }
  | { kind: "acrossDays"; focusSeconds: number; sessionCount: number; spanDays: number };

export const INTENTION_COMPLETION_SINGLE_NOTE_COUNT = 3;
const MIN_SHOWN_SECONDS = 60;

interface Options {
  review: Pick<PendingIntentionReview, "closedAt" | "pathId" | "sessionId">;
  activity: {
    path: Pick<IntentionPathActivity["path"], "id">;
    sessions: readonly Pick<
      IntentionPathActivity["sessions"][number],
      "actualDurationSeconds" | "id" | "startedAt"
    >[];
  } | null;
  showsSessionDuration: boolean;
  now?: number;
}

export function resolveIntentionCompletionReward({
  review,
  activity,
  showsSessionDuration,
  now = Date.now(),
}: Options): IntentionReward {
  const sessions =
    activity?.path.id === review.pathId
      ? activity.sessions.filter((session) => session.actualDurationSeconds > 0)
      : [];
  const noteIndex = noteIndexOf(review.sessionId);
  // Without the closing session among the counted ones (no activity, another path, zero seconds)
  // there is nothing to sum up, so a plain line is given.
  if (!sessions.some(({ id }) => id === review.sessionId)) {
    return { kind: "single", focusSeconds: null, noteIndex };
  }
  const focusSeconds = Math.round(sessions.reduce((sum, session) => sum + session.actualDurationSeconds, 0));
  const sessionCount = sessions.length;
  if (sessionCount === 1) {
    // The sum is already rounded: 59.6 seconds became 60 and are shown, 59 give null. The setting
    // matters only here.
    const isShown = showsSessionDuration && focusSeconds >= MIN_SHOWN_SECONDS;
    return { kind: "single", focusSeconds: isShown ? focusSeconds : null, noteIndex };
  }
  const firstDay = toLocalDayKey(Math.min(...sessions.map(({ startedAt }) => startedAt)));
  const lastDay = toLocalDayKey(review.closedAt);
  // Both end days count: the 7th to the 10th is 3 + 1 = 4. The floor of 1 covers a closing day
  // that lies before the first start.
  const spanDays = Math.max(1, daysBetween(firstDay, lastDay) + 1);
  return spanDays === 1
    ? { kind: "sameDay", focusSeconds, sessionCount, isToday: lastDay === toLocalDayKey(now) }
    : { kind: "acrossDays", focusSeconds, sessionCount, spanDays };
}

/** The same session is always answered with the same line. */
function noteIndexOf(sessionId: string): number {
  let hash = 0;
  for (let index = 0; index < sessionId.length; index += 1) {
    hash = (hash * 31 + sessionId.charCodeAt(index)) % 9973;
  }
  return hash % INTENTION_COMPLETION_SINGLE_NOTE_COUNT;
}
