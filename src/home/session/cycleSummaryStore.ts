import { createQueue } from "@/core/async/queue";
import { captureError } from "@/core/errors/captureError";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { VERERAZU_LIMITS } from "@/core/preferences/timerSettings";
import { changeFields, createSignal } from "@/core/state/signal";
import { waitForSave } from "@/core/storage/waitForSave";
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
  /** A decision is being saved, and holds the next one up. One that is slow to be saved lets it go on. */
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
  const decisions = createQueue();
  /** Changes with every summary, so that a late answer never touches a newer one. */
  let generation = 0;
  /** The last summary with all its answers. It outlives its closing, as a slow save does. */
  let latest: CycleCompletionSummary | null = null;
  /** The generation of a summary that was closed before the storage had taken its answers. */
  let closedUnsaved: number | null = null;
  /** The user has seen the present summary, or been told of it. */
  let isKnown = false;
  let isDisposed = false;
  let closedSeed: number | null = null;
  let fullCycle: ReturnType<typeof markFullCycle> | null = null;

  const change = (next: Partial<CycleSummaryState>) => changeFields(state, next);

  function present(summary: CycleCompletionSummary, isPresented: boolean) {
    generation += 1;
    isKnown = false;
    closedUnsaved = null;
    latest = summary;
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

  function reviewOf(summary: CycleCompletionSummary | null): PendingIntentionReview | null {
    const { intentions } = app.get();
    const activeId = intentions.getActiveSession()?.id ?? null;
    return getSummaryReview(summary, intentions.pendingIntentionReview, activeId);
  }

  async function decide(decision: CycleDecision): Promise<boolean | undefined> {
    if (!state.get().summary || state.get().isSaving || app.get().completion.isBusy()) return undefined;
    change({ isSaving: true, hasFailed: false });
    const own = generation;
    const saving = decisions(() => carryOut(decision, own));
    const isDone = await waitForSave<boolean>(saving).catch(
      () => own === generation && goOnUnsaved(decision),
    );
    change({ isSaving: false });
    return isDone;
  }

  /** The save is slow, and goes on; whatever the user decides next is saved after it. */
  function goOnUnsaved({ dismiss, outcome }: CycleDecision): boolean {
    const review = reviewOf(latest);
    if (!dismiss) {
      const { summary } = state.get();
      // It can be given again, but another one would come too late.
      const isUnderWay = summary && review && outcome;
      change({ hasFailed: true, ...(isUnderWay && { summary: { ...summary, pendingOutcome: outcome } }) });
      return false;
    }
    const own = generation;
    if (review) draft.clearAnswered(review.intention);
    close(latest);
    closedUnsaved = own;
    return true;
  }

  async function carryOut(decision: CycleDecision, own: number): Promise<boolean> {
    const isShown = () => !isDisposed && generation === own;
    const isCurrent = () => isShown() || (!isDisposed && closedUnsaved === own);
    const summary = latest;
    if (!summary || !isCurrent()) return false;
    // Given again because the first save was slow.
    if (decision.outcome && summary.outcome) return true;
    const { intentions, thoughts } = app.get();
    const review = reviewOf(summary);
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
        if (!isCurrent()) throw new Error("The summary has been replaced");
        latest = now;
        if (isShown()) change({ summary: now });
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
      } else {
        code = "summary";
        await saveCycleCompletionSummary(next);
      }
      if (!isCurrent()) return false;
      latest = next;
      if (!isShown()) return true;
      if (isDismissed) close(next);
      else change({ summary: next, hasFailed: false });
      if (review && (outcome || isDismissed)) draft.clearAnswered(review.intention);
      if (outcome === "completed") successFeedback();
      return true;
    } catch (error) {
      report(error, getPhase(decision), code);
      if (isDisposed) return false;
      const { close: closes, tellDecisionLost } = resolveSummaryWriteFailure({
        // Nobody can answer again what has made room for a newer cycle.
        dismiss: isDismissed || !isCurrent(),
        requestedOutcome: outcome !== undefined,
        decisionSaved: isDecisionSaved,
      });
      const wasShown = isShown();
      if (wasShown && closes) close(null);
      else if (wasShown) change({ hasFailed: true, summary: latest });
      if (tellDecisionLost) change({ isDecisionLost: true });
      return wasShown && closes;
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
    /** It is about to be shown, or told of, for the first time. A new cycle would put it away unread. */
    isAwaited() {
      const { summary, isPresented, unseen } = state.get();
      return summary !== null && (isPresented || unseen !== null) && !isKnown;
    },
    noteShown: () => void (isKnown = true),
    show: () => change({ isPresented: true, unseen: null }),
    hide: () => change({ isPresented: false }),
    announceNewCycle: () => change({ isNewCycleReady: true }),
    dismissClosed: () => change({ closed: null }),
    dismissUnseen: () => change({ unseen: null }),
    dismissDecisionLost: () => change({ isDecisionLost: false }),
    /** A fresh cycle begins. */
    startOver() {
      putAway();
      closedUnsaved = null;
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
        draft.clearAnswered(closed.review.intention);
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
