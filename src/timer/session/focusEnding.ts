import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";
import type { CycleCompletionSummary } from "./cycleSummary";

/** Whether the end of a cycle is being celebrated and answered. */
export type FocusEnding = "available" | "ending" | "settled";

export function transitionFocusEnding(state: FocusEnding, event: string): FocusEnding {
  if (event === "finish") return "ending";
  if (event === "dismiss" || event === "start") return "settled";
  return state === "ending" ? "ending" : "available";
}

/** At rest, or in the long break: never in the middle of a cycle. */
export function shouldShowIntentionClosureCard({
  hasReview,
  isCycleCelebrationVisible,
  isFocusExtensionDialogVisible,
  phase,
  status,
}: {
  hasReview: boolean;
  isCycleCelebrationVisible: boolean;
  isFocusExtensionDialogVisible: boolean;
  phase: TimerPhase;
  status: TimerStatus;
}): boolean {
  if (!hasReview || isCycleCelebrationVisible || isFocusExtensionDialogVisible) return false;
  return phase === "focus" ? status === "idle" : phase === "longBreak" && status !== "idle";
}

export function shouldOfferIntentionContinuation({
  hasContinuation,
  isDraft,
  hasReview,
  hasPlanningRequest,
  text,
}: {
  hasContinuation: boolean;
  isDraft: boolean;
  hasReview: boolean;
  hasPlanningRequest: boolean;
  text: string;
}): boolean {
  return hasContinuation && isDraft && !hasReview && !hasPlanningRequest && !text.trim();
}

/** Starting without a new intention takes up the one that is still being asked about. */
export function resolveIntentionReviewResume({
  visibleReview,
  hasPreparedPlanningFocus,
  text,
}: {
  visibleReview: PendingIntentionReview | null;
  hasPreparedPlanningFocus: boolean;
  text: string;
}): PendingIntentionReview | null {
  return !hasPreparedPlanningFocus && !text.trim() && visibleReview?.intention.trim() ? visibleReview : null;
}

/** A cycle that was completed in full; ending it by hand afterwards still counts as one. */
interface FullCycleMark {
  completedAt: number;
  cycleSeed: number | null;
}

export function markFullCycle({ completedAt, cycleSeed }: CycleCompletionSummary): FullCycleMark {
  return { completedAt, cycleSeed: cycleSeed ?? null };
}

export function endsMarkedCycle(mark: FullCycleMark | null, cycleSeed: number | null): boolean {
  return mark !== null && mark.cycleSeed !== null && mark.cycleSeed === cycleSeed;
}

export function cycleMomentOnClose<T>(
  mark: FullCycleMark | null,
  summary: CycleCompletionSummary | null,
  moment: T,
): T | null {
  return mark && summary && mark.completedAt === summary.completedAt ? moment : null;
}
