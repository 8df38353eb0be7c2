import { captureError } from "@/core/errors/captureError";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { VERERAZU_LIMITS } from "@/core/preferences/timerSettings";
import { changeFields, createSignal } from "@/core/state/signal";
import { getGrowthSnapshot } from "@/garden/model/growthStore";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import { resolveSummaryWriteFailure } from "@/timer/session/cycleReview";
import {
  clearCycleCompletionSummary,
  type CycleCompletionSummary,
  loadCycleCompletionSummary,
  saveCycleCompletionSummary,
} from "@/timer/session/cycleSummary";
import {
  cycleMomentOnClose,
  endsMarkedCycle,
  type FocusEnding,
  markFullCycle,
  transitionFocusEnding,
} from "@/timer/session/focusEnding";
import {
  answerSummary,
  type CycleDecision,
  getSummaryReview,
  rememberAnswer,
  settleIntention,
} from "./cycleDecision";
import type { LatestHomeApp } from "./homeApp";
import type { IntentionDraft } from "./intentionDraft";

interface CycleSummaryState {
  summary: CycleCompletionSummary | null;
  /** The summary may be shown as soon as the screen allows it. */
  isPresented: boolean;
  isSaving: boolean;
  hasFailed: boolean;
  ending: FocusEnding;
  /** A decision got lost while the summary was closed. */
  isDecisionLost: boolean;
  /** The decision of a summary that was closed; it can be undone for a moment. */
  closed: { decision: "completed" | "kept"; review: PendingIntentionReview } | null;
  /** A cycle that ended while nobody watched. */
  unseen: { completedAt: number; focusMinutes: number } | null;
  /** The summary was closed in favour of the next cycle. */
  isNewCycleReady: boolean;
  /** When the summary of a full cycle was closed: a moment for a campaign. */
  cycleMoment: number | null;
}

const INITIAL: CycleSummaryState = {
  summary: null,
  isPresented: false,
  isSaving: false,
  hasFailed: false,
  ending: "available",
  isDecisionLost: false,
  closed: null,
  unseen: null,
  isNewCycleReady: false,
  cycleMoment: null,
};

/**
 * Keeps the summary of the last cycle until the user has answered and closed it, also over a
 * restart, and carries every answer to the stores that it concerns.
 */
export function createCycleSummaryStore(app: LatestHomeApp, draft: IntentionDraft) {
  const state = createSignal(INITIAL);
  /** Changes with every summary, so that a late answer never touches a newer one. */
  let generation = 0;
  let isDisposed = false;
  let closedSeed: number | null = null;
  let fullCycle: ReturnType<typeof markFullCycle> | null = null;

  const change = (next: Partial<CycleSummaryState>) => changeFields(state, next);

  function present(summary: CycleCompletionSummary, isPresented: boolean) {
    generation += 1;
    fullCycle = summary.isFull ? markFullCycle(summary) : null;
    change({
      summary,
      isPresented,
      hasFailed: false,
      isNewCycleReady: false,
      closed: null,
      ending: transitionFocusEnding(state.get().ending, isPresented ? "finish" : "complete"),
    });
  }

  function putAway() {
    generation += 1;
    closedSeed = state.get().summary?.cycleSeed ?? closedSeed;
    change({ summary: null, isPresented: false, hasFailed: false, unseen: null });
  }

  /** `isFull`: its last round ran to the end. */
  function complete(summary: CycleCompletionSummary, isSeen: boolean, isFull: boolean) {
    const { summary: current } = state.get();
    const isSameCycle = summary.cycleSeed !== undefined && summary.cycleSeed === current?.cycleSeed;
    // Ended by hand in its last break, the cycle is known already, with its answers.
    if (isSameCycle && summary.focusSeconds <= current.focusSeconds) {
      change({ isPresented: true });
      return;
    }
    const wasFull = isFull || endsMarkedCycle(fullCycle, summary.cycleSeed ?? null);
    const kept: CycleCompletionSummary = {
      ...summary,
      ...(wasFull && { isFull: true }),
      rounds: Math.min(VERERAZU_LIMITS.roundsBeforeLongBreak.max, Math.max(0, summary.rounds)),
      suggestedThoughtKeys: app
        .get()
        .thoughts.getSuggestions(summary.completedAt)
        .map(({ key }) => key),
    };
    present(kept, isSeen);
    if (!isSeen) {
      const focusMinutes = Math.round(kept.focusSeconds / 60);
      change({ unseen: { completedAt: kept.completedAt, focusMinutes } });
    }
    saveCycleCompletionSummary(kept).catch((error: unknown) => report(error, "complete", "summary"));
  }

  /** Brings back what was not closed before the app ended. */
  async function restore() {
    const before = generation;
    const summary = await loadCycleCompletionSummary().catch(() => null);
    const hasNewer = before !== generation || state.get().summary !== null;
    if (summary && !isDisposed && !hasNewer) present(summary, true);
  }

  async function decide(decision: CycleDecision): Promise<boolean | undefined> {
    const { summary } = state.get();
    if (!summary || state.get().isSaving || app.get().completion.isBusy()) return undefined;
    change({ isSaving: true, hasFailed: false });
    const current = generation;
    const isCurrent = () => !isDisposed && generation === current;
    try {
      return await carryOut(summary, decision, isCurrent);
    } finally {
      change({ isSaving: false });
    }
  }

  async function carryOut(
    summary: CycleCompletionSummary,
    decision: CycleDecision,
    isCurrent: () => boolean,
  ): Promise<boolean> {
    const { intentions, thoughts } = app.get();
    const activeId = intentions.getActiveSession()?.id ?? null;
    const review = getSummaryReview(summary, intentions.pendingIntentionReview, activeId);
    const outcome = review ? (summary.pendingOutcome ?? decision.outcome) : undefined;
    const isDismissed = decision.dismiss === true;
    let isDecisionSaved = false;
    let code = "summary";
    let now = summary;

    try {
      if (review && outcome && !summary.outcome && !summary.pendingOutcome) {
        // Written ahead: a failure half-way is taken up again with the same answer.
        now = { ...summary, review, pendingOutcome: outcome };
        await saveCycleCompletionSummary(now);
        if (!isCurrent()) return false;
        change({ summary: now });
      }
      if (decision.title !== undefined && now.sessionId) {
        code = "title";
        await intentions.saveSessionTitle(now.sessionId, decision.title);
      }
      if (review && !now.outcome) {
        code = "intention";
        await settleIntention(app.get(), review, outcome === "completed");
        isDecisionSaved = outcome === "completed";
      }
      const next = answerSummary(now, review, outcome, decision);
      await rememberAnswer(next, isDismissed);
      // A dismissal asks no more once an answer is saved.
      const needsReview = decision.keep || (!now.outcome && (outcome || isDismissed));
      if (review && outcome !== "completed" && needsReview) {
        code = "review";
        if (!(await intentions.resolveIntentionReview(review, decision.keep === true))) {
          throw new Error("Review not saved");
        }
        isDecisionSaved = true;
      }
      if (!isCurrent()) return false;

      if (isDismissed) {
        code = "thoughts";
        const keys = next.suggestedThoughtKeys ?? [];
        if (!(await thoughts.dismissSuggestions(keys))) {
          throw new Error("Thought suggestions not saved");
        }
        code = "clear";
        await clearCycleCompletionSummary();
        if (!isCurrent()) return false;
        close(next);
      } else {
        code = "summary";
        await saveCycleCompletionSummary(next);
        if (!isCurrent()) return false;
        change({ summary: next });
      }
      if (review && (outcome || isDismissed)) draft.clear();
      if (outcome === "completed") successFeedback();
      return true;
    } catch (error) {
      report(error, getPhase(decision), code);
      if (!isCurrent()) return false;
      const { close: closes, tellDecisionLost } = resolveSummaryWriteFailure({
        dismiss: isDismissed,
        requestedOutcome: outcome !== undefined,
        decisionSaved: isDecisionSaved,
      });
      if (!closes) {
        change({ hasFailed: true });
        return false;
      }
      close(null);
      change({ isDecisionLost: tellDecisionLost });
      return true;
    }
  }

  function close(answered: CycleCompletionSummary | null) {
    const cycleMoment = cycleMomentOnClose(fullCycle, state.get().summary, Date.now());
    app.get().thoughts.dismissReview();
    putAway();
    const review = answered?.review;
    const decision =
      answered?.outcome === "completed" ? "completed" : answered?.continuationSaved ? "kept" : null;
    change({
      cycleMoment,
      closed: review && decision ? { decision, review } : null,
      ending: transitionFocusEnding(state.get().ending, "dismiss"),
    });
  }

  return {
    state,
    complete,
    restore,
    decide,
    /** Whether an ended cycle was summed up and closed already. */
    wasClosed: (cycleSeed: number | null) =>
      cycleSeed !== null &&
      (cycleSeed === closedSeed || getGrowthSnapshot().state.cycles[cycleSeed]?.summaryDismissed === true),
    show: () => change({ isPresented: true, unseen: null }),
    hide: () => change({ isPresented: false }),
    announceNewCycle: () => change({ isNewCycleReady: true }),
    dismissClosed: () => change({ closed: null }),
    dismissUnseen: () => change({ unseen: null }),
    dismissDecisionLost: () => change({ isDecisionLost: false }),
    /** A fresh cycle begins. */
    startOver() {
      putAway();
      change({ ...INITIAL, ending: transitionFocusEnding(state.get().ending, "start") });
      clearCycleCompletionSummary().catch(() => undefined);
    },
    async undoClosed() {
      const { closed } = state.get();
      if (!closed) return;
      change({ closed: null });
      const { intentions, planningSync } = app.get();
      if (closed.decision === "completed") {
        await planningSync.reopenLinkedIntention(closed.review.pathId).catch(() => undefined);
      } else {
        draft.clear();
      }
      await intentions.restorePendingIntentionReview(closed.review);
    },
    dispose: () => void (isDisposed = true),
  };
}

export type CycleSummaryStore = ReturnType<typeof createCycleSummaryStore>;

function getPhase({ dismiss, outcome, keep }: CycleDecision): string {
  if (dismiss) return "dismiss";
  if (outcome) return "outcome";
  return keep ? "keep" : "title";
}

function report(error: unknown, phase: string, code: string) {
  captureError(error, {
    operation: "vererazu.cycleSummary.save",
    safeMessage: "Focus summary save failed",
    diagnostics: { phase, code },
  });
}
