import { rememberGrowthCycle } from "@/garden/model/growthState";
import { flushGrowth, updateGrowth } from "@/garden/model/growthStore";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import { answerableCycleReview, resolveCycleReview } from "@/timer/session/cycleReview";
import type { CycleCompletionSummary } from "@/timer/session/cycleSummary";
import type { GrowthOutcome } from "@/timer/session/growthOutcome";
import type { HomeApp } from "./homeApp";

/** One answer to the summary of a cycle. */
export interface CycleDecision {
  outcome?: GrowthOutcome;
  keep?: true;
  title?: string;
  dismiss?: true;
}

/** Gives the review that the summary asks about, unless a newer session has taken over. */
export function getSummaryReview(
  summary: CycleCompletionSummary | null,
  pending: PendingIntentionReview | null,
  activeSessionId: string | null,
): PendingIntentionReview | null {
  return answerableCycleReview(resolveCycleReview(summary, [pending]), {
    activeSessionId,
    pendingSessionId: pending?.sessionId ?? null,
  });
}

/** Ends the cycle of the reviewed session and, when the user has reached it, the intention. */
export async function settleIntention(
  { intentions, completion }: HomeApp,
  review: PendingIntentionReview,
  isReached: boolean,
): Promise<void> {
  const active = intentions.getActiveSession();
  if (active && active.id !== review.sessionId) throw new Error("The active intention has changed");
  if (active) intentions.finalizeActiveFocusCycle();
  if (isReached && !(await completion.complete(review))) throw new Error("Completion not saved");
}

export function answerSummary(
  { pendingOutcome: _done, ...summary }: CycleCompletionSummary,
  review: PendingIntentionReview | null,
  outcome: GrowthOutcome | undefined,
  { title, keep }: CycleDecision,
): CycleCompletionSummary {
  return {
    ...summary,
    ...(review && { review }),
    ...(outcome && { outcome }),
    ...(title !== undefined && { title }),
    ...(keep && { continuationSaved: true }),
  };
}

/** Lets the garden tell how the cycle of a flower went. */
export async function rememberAnswer(
  { cycleSeed, outcome, title }: CycleCompletionSummary,
  isDismissed: boolean,
): Promise<void> {
  if (!cycleSeed) return;
  const memory = {
    ...(outcome && { outcome }),
    ...(title && { title }),
    ...(isDismissed && { summaryDismissed: true }),
  };
  updateGrowth((garden) => rememberGrowthCycle(garden, cycleSeed, memory));
  // The garden tells of its own failure and tries again. A damaged one must not refuse every answer.
  await flushGrowth().catch(() => undefined);
}
