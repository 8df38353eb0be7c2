import { noteWorkTab } from "@/cards/settings/workTab";
import { createSignal } from "@/core/state/signal";
import { toLocalDayKey } from "@/core/time/days";
import { growthContinuationId, growthRoundId } from "@/garden/model/growthPlant";
import { tagGrowthPlant } from "@/garden/model/growthState";
import { recordGrowthCompletion, recordGrowthPause, updateGrowth } from "@/garden/model/growthStore";
import { recordAnchorFocusStart } from "@/home/anchor/recordAnchorFocusStart";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import { shouldNoteMissedEnd } from "@/timer/alerts/missedEnd";
import type { FocusRoundDestination } from "@/timer/engine/timerState";
import type { FocusRoundObservation, VererazuTimerEvents } from "@/timer/engine/vererazuTimer";
import { resolveIntentionReviewResume } from "@/timer/session/focusEnding";
import { getSummaryReview } from "./cycleDecision";
import type { CycleSummaryStore } from "./cycleSummaryStore";
import type { Finale } from "./finale";
import { createFocusCycle, cycleReview, cycleRounds, cycleSeconds } from "./focusCycle";
import type { LatestHomeApp } from "./homeApp";
import type { IntentionDraft } from "./intentionDraft";

/** A shorter round doesn't count toward the offer of a reminder. */
const COUNTED_ROUND_SECONDS = 60;

type RecordedEvents = Required<Omit<VererazuTimerEvents, "onSoundCueRequested" | "onSoundCueCancelled">>;

/**
 * Turns what the timer tells into records: the session under its intention, the cycle's summary,
 * the day's plan, the garden. Nothing here waits, so the timer never does.
 */
export function createFocusRecords(
  app: LatestHomeApp,
  draft: IntentionDraft,
  summaries: CycleSummaryStore,
  notices: { noteMissedEnd(completedAt: number): void; closeSkip(): void },
  finale: Finale,
) {
  /** Rises with each completed round, for the strip of rounds. */
  const completions = createSignal(0);
  /** Rises with each round that ends before the user's eyes, for the store's review. */
  const reviewOpportunities = createSignal(0);
  /** Suggested for the current break. */
  const thoughtKeys = createSignal<readonly string[]>([]);
  const cycle = createFocusCycle();
  /** The cycle's session as it last was, also after it has ended. */
  let session: IntentionSessionRecord | null = null;
  /** What stood before the last round was taken up again, when its session had ended by then. */
  let answered: { session: IntentionSessionRecord; text: string } | null = null;
  let cycleSeed: number | null = null;
  let lastRound = 0;
  let starts = 0;

  function follow() {
    const active = app.get().intentions.getActiveSession();
    if (!active) return;
    session = active;
    cycle.note(active);
  }

  /** What the timer has counted of the round under way; 0 between rounds. */
  function getRoundSeconds(): number {
    const { timer } = app.get();
    const { phase, status, elapsedSeconds, remainingSeconds, phaseDurationSeconds } = timer.time.get();
    if (phase !== "focus" || status === "idle") return 0;
    return timer.runtimeSettings.timerKind === "open"
      ? elapsedSeconds
      : phaseDurationSeconds - remainingSeconds;
  }

  /** Hands an intention that was changed in the field to the running session. */
  function commitIntention(elapsedSeconds = getRoundSeconds()) {
    const { text, isEdited } = draft.state.get();
    const { intentions, planning, planningSync } = app.get();
    if (!isEdited || !intentions.getActiveSession()) return;
    // What the old text had so far stays with it.
    intentions.recordActiveSessionProgress(elapsedSeconds);
    follow();
    const planned = planning.findOccurrence(text, toLocalDayKey(Date.now()));
    const path = session?.intentionPathId;
    intentions.reviseActiveSessionIntention(text, elapsedSeconds, planned?.linkedPathId);
    follow();
    draft.change({ isEdited: false });
    // A corrected text stays with the intention that it corrects.
    const isAnother = session?.intentionPathId !== path;
    planningSync.synchronize(session, (isAnother && planned) || undefined);
  }

  function beginSession(text: string, plannedDurationSeconds: number, resumedPathId: string | null) {
    const { intentions, planning, planningSync } = app.get();
    const { planned } = draft.state.get();
    const prepared = planned && planning.findAgain(planned);
    const request =
      prepared ?? (resumedPathId ? null : planning.findOccurrence(text, toLocalDayKey(Date.now())));
    session = intentions.beginSession({
      intentionText: text,
      plannedDurationSeconds,
      resumeIntentionPathId: resumedPathId ?? request?.linkedPathId ?? null,
    });
    planningSync.synchronize(session, request ?? undefined);
    const categoryId = request?.occurrence.categoryId;
    if (categoryId && session.intentionPathId) {
      intentions.updateIntentionPathCategory(session.intentionPathId, categoryId).catch(() => undefined);
    }
  }

  function beginMeditation(text: string, title: string, plannedDurationSeconds: number) {
    session = app.get().intentions.beginSession({
      kind: "meditation",
      intentionText: text,
      meditationTitle: title,
      plannedDurationSeconds,
    });
  }

  /** Once they count as seen, the break offers them no more. */
  async function dismissOfferedThoughts() {
    const { thoughts } = app.get();
    const offered = thoughtKeys.get();
    const keys = thoughts.getSuggestions(Date.now()).flatMap(({ key }) => (offered.includes(key) ? key : []));
    if ((await thoughts.dismissSuggestions(keys)) && thoughtKeys.get() === offered) thoughtKeys.set([]);
  }

  function startCycle(plannedSeconds: number) {
    const { intentions, thoughts } = app.get();
    const { text, continuation, planned, meditation } = draft.state.get();
    const { summary } = summaries.state.get();
    const review = resolveIntentionReviewResume({
      hasPreparedPlanningFocus: planned !== null,
      text,
      visibleReview: getSummaryReview(summary, intentions.pendingIntentionReview, null),
    });
    // A session whose timer is gone must not swallow the focus of this cycle.
    intentions.finalizeActiveFocusCycle();
    cycle.startOver();
    if (meditation !== null) beginMeditation(text, meditation, plannedSeconds);
    else beginSession(review?.intention ?? text, plannedSeconds, (continuation ?? review)?.pathId ?? null);
    thoughts.dismissReview();
    summaries.startOver();
    void recordAnchorFocusStart();
  }

  /** The next round of a cycle goes on with its session, which begins anew only on another day. */
  function continueCycle(plannedSeconds: number, completedAt: number | undefined) {
    const { intentions, planningSync } = app.get();
    commitIntention(0);
    session = intentions.beginSession({
      intentionText: intentions.getActiveSession()?.originalText ?? draft.state.get().text,
      plannedDurationSeconds: plannedSeconds,
      ...(completedAt !== undefined && { roundStartedAt: completedAt - plannedSeconds * 1000 }),
    });
    planningSync.synchronize(session);
  }

  async function recallIntention(start: number) {
    const text = await app.get().intentions.getPreviousFocusIntentionText();
    if (!text || start !== starts || draft.state.get().isEdited) return;
    draft.change({ text, isEdited: true });
    commitIntention(0);
  }

  /** `isSeen`: it ended before the user's eyes, or by the user's hand. */
  function finishCycle(completedAt: number, isSeen: boolean, rounds: number, isFull = false) {
    const parts = cycle.parts.get();
    const review = cycleReview(parts, completedAt);
    const sessionId = review?.sessionId ?? session?.id;
    // An intention that came last, and had no time to speak of, must not stand in the way of the answer.
    if (sessionId !== session?.id) app.get().intentions.finalizeActiveFocusCycle();
    summaries.complete(
      {
        completedAt,
        focusSeconds: cycleSeconds(parts),
        intention: review?.intention ?? (session?.originalText ?? draft.state.get().text).trim(),
        rounds,
        ...(cycleSeed && { cycleSeed }),
        ...(sessionId && { sessionId }),
        ...(review && { review }),
      },
      isSeen,
      isFull,
    );
  }

  function finishRound(
    durationSeconds: number,
    destination: FocusRoundDestination,
    isSeen: boolean,
    completedAt: number,
    reopened = false,
  ) {
    const { intentions, preferences, timer } = app.get();
    const { timerAlertMode } = preferences;
    if (!reopened && shouldNoteMissedEnd({ completedInForeground: isSeen, timerAlertMode }))
      notices.noteMissedEnd(completedAt);
    commitIntention(durationSeconds);
    intentions.finishActiveFocusRound(durationSeconds, true, true);
    follow();
    completions.update((count) => count + 1);
    if (!reopened && durationSeconds >= COUNTED_ROUND_SECONDS) {
      preferences.recordCompletedFocusRoundForReminder();
    }
    if (destination === "shortBreak") return;
    finishCycle(completedAt, isSeen, timer.runtimeSettings.roundsBeforeLongBreak, true);
  }

  const events: RecordedEvents = {
    onFocusSessionStarted(plannedSeconds, continuing, destination, completedAt) {
      starts += 1;
      finale.end();
      void dismissOfferedThoughts();
      thoughtKeys.set([]);
      if (completedAt === undefined) noteWorkTab("focus");
      const isKnown = app.get().intentions.getActiveSession() !== null || draft.state.get().text !== "";
      if (continuing) continueCycle(plannedSeconds, completedAt);
      else startCycle(plannedSeconds);
      draft.change({
        text: session?.originalText ?? "",
        isEdited: false,
        continuation: null,
        planned: null,
        focusPlan: null,
        meditation: null,
        isShortCycle: false,
        replacement: null,
      });
      if (destination) finishRound(plannedSeconds, destination, false, completedAt ?? Date.now());
      else if (continuing && !isKnown) recallIntention(starts).catch(() => undefined);
    },

    onFocusSessionProgress(seconds, saveNow) {
      app.get().intentions.recordActiveSessionProgress(seconds, saveNow);
      follow();
    },

    onFocusPaused({ cycleSeed: seed, round, reopened }) {
      if (seed === null) return;
      const id = growthRoundId(seed, round);
      recordGrowthPause(reopened ? growthContinuationId(id) : id);
    },

    onFocusRoundObserved(observation) {
      cycleSeed = observation.cycleSeed;
      lastRound = observation.round;
      const text = session?.originalText ?? draft.state.get().text;
      recordGrowthCompletion({ ...observation, intentionText: text });
      if (text.trim() && !observation.reopened) tagFlower(observation).catch(() => undefined);
      if (observation.kind === "structured" && !observation.reopened) {
        const { companion, isFocused } = app.get();
        const isSeen = observation.foreground && isFocused;
        companion.current?.completed(cycleSeed, observation.round, observation.final, isSeen);
      }
    },

    onFocusRoundCompleted(durationSeconds, destination, isSeen, completedAt, reopened) {
      finishRound(durationSeconds, destination, isSeen, completedAt, reopened);
      if (reopened) return;
      const { thoughts, isFocused, timer } = app.get();
      if (isSeen && destination !== "shortBreak") finale.begin(timer);
      if (isSeen && destination === "cycleComplete" && cycleSeed !== null)
        finale.untold.set(growthRoundId(cycleSeed, lastRound));
      if (isSeen && isFocused) reviewOpportunities.update((count) => count + 1);
      app.get().noteProtectedFocusRoundCompleted();
      thoughtKeys.set(thoughts.getSuggestions(completedAt).map(({ key }) => key));
    },

    onFocusRoundReopened(completedSeconds) {
      const { intentions } = app.get();
      const ended = intentions.getActiveSession() ? null : session;
      answered = ended && { session: ended, text: draft.state.get().text };
      intentions.reopenActiveFocusRound(completedSeconds);
      follow();
      // An answer had emptied the field.
      if (answered) draft.change({ text: session?.originalText ?? "", isEdited: false });
      summaries.hide();
    },

    onFocusRoundReopenUndone(completedSeconds) {
      const { intentions } = app.get();
      intentions.restoreActiveFocusRound(completedSeconds);
      follow();
      if (answered) {
        if (session) cycle.forget(session.id);
        // Left open, it would stand in the way of backups and of another answer.
        intentions.finalizeActiveFocusCycle();
        session = answered.session;
        draft.change({ text: answered.text, isEdited: false });
      }
      if (summaries.state.get().summary) summaries.show();
    },

    onFocusRoundSkipped({ focusedSeconds, cycleSeed: seed }) {
      cycleSeed = seed;
      app.get().intentions.finishActiveFocusRound(focusedSeconds, false, true);
      follow();
    },

    onPhaseSkipCommitted({ phase, nextPhase, endedCycle }) {
      notices.closeSkip();
      const isLastRound = phase === "focus" && (endedCycle || nextPhase === "longBreak");
      if (isLastRound) finishCycle(Date.now(), true, cycleRounds(cycle.parts.get()));
    },

    onFocusSessionAbandoned(focusedSeconds) {
      const { intentions } = app.get();
      commitIntention(focusedSeconds);
      intentions.recordActiveSessionProgress(focusedSeconds);
      follow();
      intentions.finishActiveSession("abandoned", focusedSeconds);
    },

    onFocusCycleCompleted() {
      const { intentions } = app.get();
      follow();
      const hadNoTime = intentions.getActiveSession()?.actualDurationSeconds === 0;
      intentions.finalizeActiveFocusCycle();
      // Written in the long break, the intention is for the next cycle, and no session keeps it until then.
      if (hadNoTime) draft.change({ isEdited: true });
    },

    onManualCycleEnded({ cycleSeed: seed, completedAt, cancelledStart }) {
      if (cancelledStart || summaries.wasClosed(seed)) return;
      cycleSeed = seed;
      const parts = cycle.parts.get();
      if (cycleSeconds(parts) > 0) finishCycle(completedAt, true, cycleRounds(parts));
    },
  };

  async function tagFlower({ cycleSeed: seed, round }: FocusRoundObservation) {
    if (!session || seed === null) return;
    const category = await app.get().intentions.getCategory(session.categoryId);
    if (!category) return;
    // "No tag" is not a name to put on a flower's card.
    const tag = {
      color: category.color,
      name: category.id === UNCLASSIFIED_CATEGORY_ID ? "" : category.name,
    };
    updateGrowth((garden) => tagGrowthPlant(garden, growthRoundId(seed, round), tag));
  }

  return {
    events,
    cycle,
    completions,
    reviewOpportunities,
    thoughtKeys,
    dismissOfferedThoughts,
    commitIntention,
    /** The session of a timer that no longer runs was left open when the app ended. */
    closeLeftoverSession() {
      const { intentions, timer } = app.get();
      if (timer.isReady && !timer.isCycleInProgress) intentions.finalizeActiveFocusCycle();
    },
  };
}
