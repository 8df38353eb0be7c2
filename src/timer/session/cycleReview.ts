import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import type { CycleCompletionSummary } from "./cycleSummary";

/** The review that asks about the summary's own intention. */
export function resolveCycleReview(
  summary: Pick<CycleCompletionSummary, "intention" | "sessionId" | "review"> | null,
  reviews: readonly (PendingIntentionReview | null | undefined)[],
): PendingIntentionReview | null {
  const intention = summary?.intention.trim();
  if (!summary || !intention) return null;
  const matches = (review: PendingIntentionReview | null | undefined) =>
    review?.intention.trim() === intention && (!summary.sessionId || review.sessionId === summary.sessionId);
  return [summary.review, ...reviews].find(matches) ?? null;
}

/** A newer session takes the question away from an older one. */
export function answerableCycleReview(
  review: PendingIntentionReview | null,
  { activeSessionId, pendingSessionId }: { activeSessionId: string | null; pendingSessionId: string | null },
): PendingIntentionReview | null {
  const sessionId = activeSessionId ?? pendingSessionId;
  return review && (sessionId === null || sessionId === review.sessionId) ? review : null;
}

/** The summary closes when the user wants it closed; a decision that got lost by it is told. */
export function resolveSummaryWriteFailure({
  dismiss,
  requestedOutcome,
  decisionSaved,
}: {
  dismiss: boolean;
  requestedOutcome: boolean;
  decisionSaved: boolean;
}): { close: boolean; tellDecisionLost: boolean } {
  return { close: dismiss, tellDecisionLost: dismiss && requestedOutcome && !decisionSaved };
}
