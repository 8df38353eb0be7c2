/*
 * Picks the summary that still concerns the lake and reduces it to what presence needs: whether it
 * is answered, its outcome and the focused seconds. The last cycle seed and the last summary are
 * kept in state, both updated during render, because their sources may drop them first.
 */
import { useState } from "react";
import { useSignal } from "@/core/state/signal";
import { getSummaryReview } from "@/home/session/cycleDecision";
import { useHome } from "@/home/session/useHome";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import type { PresenceCompletion } from "@/rooms/presence/lakePresence";
import type { CycleCompletionSummary } from "@/timer/session/cycleSummary";

const OUTCOMES = { completed: "done", progressed: "progress", unable: null };

/** The summary of the cycle that has just ended, as the lake needs it. It outlasts the summary's closing. */
export function useCycleCompletion(isRunning: boolean): {
  summary: CycleCompletionSummary | null;
  completion: PresenceCompletion | null;
} {
  const { timer, summaries } = useHome();
  const latest = useSignal(summaries.state, (state) => state.summary);
  const pendingReview = useIntentions((intentions) => intentions.pendingIntentionReview);
  const activeSessionId = useActiveIntentionSession((session) => session?.id ?? null);
  const [cycle, setCycle] = useState(timer.cycleSeed);
  // A null seed is ignored, so the last known cycle can still be matched with its summary after
  // the timer has cleared it.
  if (timer.cycleSeed !== null && timer.cycleSeed !== cycle) setCycle(timer.cycleSeed);

  // After a restart the timer no longer knows the cycle that the summary is about.
  const current = cycle === null || latest?.cycleSeed === cycle ? latest : null;
  const [kept, setKept] = useState(current);
  // The kept copy stands in only while no session runs; a new one clears it.
  const summary = current ?? (isRunning ? null : kept);
  if (summary !== kept) setKept(summary);
  if (!summary) return { summary, completion: null };

  // A pending outcome counts only once the summary is no longer current. Until then the outcome
  // stays undefined, unlike the null that stands for "unable".
  const outcome = summary.outcome ?? (current ? undefined : summary.pendingOutcome);
  const isAsking =
    current !== null && !outcome && getSummaryReview(summary, pendingReview, activeSessionId) !== null;
  return {
    summary,
    completion: {
      answered: !isAsking,
      outcome: outcome && OUTCOMES[outcome],
      focusSeconds: Math.round(summary.focusSeconds),
    },
  };
}
