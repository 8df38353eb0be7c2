/*
 * Carries the running intention session from its start through rounds, renames and breaks to its
 * end. Each operation works out a new record, puts it into the store's memory at once and then
 * writes it in the background, so callers never wait for the database. Work that needs the stored
 * row, such as the search for a category, follows only when the write has succeeded. At most one
 * session is active; one that has to be divided by a new day or a new intention is replaced by its
 * successor in a single step. Two variables outside the store's state remember what is needed to
 * take up a finished round again without counting it twice.
 */
import { appStrings } from "@/core/texts/appStrings";
import {
  addPendingIntentionReview,
  createPendingIntentionReview,
  skipPendingIntentionReview,
  withoutContinuationOf,
} from "@/intentions/closure/closureState";
import { hasMeaningfulSessionAchievementUpdate } from "@/intentions/records/achievementInsights";
import { createIntentionPathId } from "@/intentions/records/path";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import {
  closeRound,
  continueSession,
  handOverSessionToRoundDay,
  recordFocusRoundResult,
  reopenCompletedFocusRoundResult,
  restoreCompletedFocusRoundResult,
  roundSecondsOf,
  startedSession,
} from "./focusRounds";
import type { BeginSessionRequest, SessionOperations } from "./intentions";
import { reviseSession } from "./reviseSession";
import {
  decideAnalysis,
  freshClassification,
  isNamedFocus,
  promoteWhenLongEnough,
  waitingStatus,
} from "./sessionAnalysis";
import type { StoreCore } from "./storeCore";

/** How much focus a killed app may forget at most, when the timer reports every second. */
const SESSION_PROGRESS_SAVE_STEP_SECONDS = 15;

/** The search for a session's category, which begins when the session is stored. */
export interface SessionClassifier {
  /**
   * Called only after the session has been written and while its analysis status is "pending".
   */
  classify(session: IntentionSessionRecord): void;
  /** No answer that is still out may reach the session. */
  release(sessionId: string): void;
}

export function createSessionOperations(core: StoreCore, classifier: SessionClassifier): SessionOperations {
  const isCloudAnalysisOn = () => core.preferences.cloudAnalysis !== null;
  /** What a round that is taken up again belongs to, when its session has ended meanwhile. */
  let lastFinished: IntentionSessionRecord | null = null;
  /** The running session whose round an earlier session has counted already. */
  let recountedId: string | null = null;

  function beginSession(request: BeginSessionRequest): IntentionSessionRecord {
    const active = core.activeSession.get();
    const now = Date.now();
    // A running session takes in the new round and the request's text is ignored. The day is
    // judged by when the round started, if that is given, and not by when this call arrives.
    if (active) return handOverToDay(active, request.roundStartedAt ?? now);

    const { kind = "focus", resumeIntentionPathId = null } = request;
    const text = request.intentionText.trim();
    // A focus session may stay without a text; other kinds take a title instead.
    const originalText = kind === "focus" ? text : text || meditationName(request.meditationTitle);
    const id = createSessionId(now);
    const isNamed = isNamedFocus({ kind, originalText });
    // An unnamed focus session belongs to no path, and a path to resume is then ignored.
    const session = startedSession({
      ...freshClassification({ kind, originalText }, isCloudAnalysisOn(), now),
      id,
      intentionPathId: isNamed ? (resumeIntentionPathId ?? createIntentionPathId(id)) : null,
      kind,
      originalText,
      plannedDurationSeconds: Math.max(1, Math.round(request.plannedDurationSeconds)),
      startedAt: now,
    });
    // Memory changes before the write is begun, so a call that follows at once already finds this
    // session.
    core.replaceActiveSession(session);
    if (kind === "focus") {
      // Starting to focus passes over a review that still waits. When a path is resumed, the offer
      // to continue it goes as well.
      const closure = skipPendingIntentionReview(core.closure());
      core.replaceClosure(
        isNamed && resumeIntentionPathId ? withoutContinuationOf(closure, resumeIntentionPathId) : closure,
      );
    }
    void core.writeSessions([session], (repository) => repository.insertIntentionSession(session));
    if (isNamed && resumeIntentionPathId) {
      // The session is under way either way; only the path's mark would be missing.
      core.repository.markStoredIntentionPathResumed(resumeIntentionPathId, now).catch(() => undefined);
    }
    return session;
  }

  function handOverToDay(session: IntentionSessionRecord, roundStartedAt: number): IntentionSessionRecord {
    const split = handOverSessionToRoundDay(
      session,
      roundStartedAt,
      createSessionId(Date.now()),
      waitingStatus(isCloudAnalysisOn()),
    );
    // Without a split the round belongs to the session's own day and the session goes on
    // unchanged.
    return split ? replaceWithSplit(split.finalized, split.next) : session;
  }

  function replaceWithSplit(ended: IntentionSessionRecord, next: IntentionSessionRecord) {
    // The ended half gets its analysis decision here, because it doesn't pass through
    // finishActiveSession.
    const finalized = decideAnalysis(ended, Date.now());
    core.replaceActiveSession(next);
    void core
      .writeSessions([finalized, next], (repository) =>
        repository.splitActiveIntentionSession(finalized, next),
      )
      .then((isWritten) => followFinished(finalized, isWritten));
    return next;
  }

  function followFinished(session: IntentionSessionRecord, isWritten: boolean) {
    if (hasMeaningfulSessionAchievementUpdate(session)) {
      // The pulse rises even if the write failed, but the insights are read from the repository
      // and so need the stored session.
      core.patch({ achievementProgressPulseId: core.state.get().achievementProgressPulseId + 1 });
      if (isWritten) void refreshInsights();
    }
    if (isWritten && session.analysisStatus === "pending") classifier.classify(session);
  }

  async function refreshInsights() {
    try {
      const unseenAchievementInsights = await core.repository.getStoredUnseenAchievementInsightKeys();
      core.patch({ unseenAchievementInsights });
    } catch {
      // The next finished session reads them again.
    }
  }

  /** Time was added: the session may now be long enough to be classified. */
  function changeActive(before: IntentionSessionRecord, changed: IntentionSessionRecord) {
    // The status may turn to "pending" here; writeProgress compares before and after to notice it.
    const session = promoteWhenLongEnough(before, changed);
    core.replaceActiveSession(session);
    return session;
  }

  function writeProgress(before: IntentionSessionRecord, session: IntentionSessionRecord) {
    // True only for the write in which the status turns to "pending", so later progress doesn't
    // start the search again.
    const isPromoted = before.analysisStatus !== "pending" && session.analysisStatus === "pending";
    void core
      .writeSessions([session], (repository) => repository.updateIntentionSessionProgress(session))
      .then((isWritten) => isWritten && isPromoted && classifier.classify(session));
  }

  function recordActiveSessionProgress(elapsedSeconds: number, writeNow = false) {
    const before = core.activeSession.get();
    if (!before) return;
    // Rounded down, so a second counts only when it is over; finishing rounds to the nearest
    // instead.
    const currentFocusRoundSeconds = roundSecondsOf(before, Math.floor(elapsedSeconds));
    if (currentFocusRoundSeconds === before.currentFocusRoundSeconds) {
      // Seconds since the last saved step may exist in memory only, so a forced write is made even
      // without a change.
      if (writeNow) writeProgress(before, before);
      return;
    }
    const session = changeActive(before, {
      ...before,
      actualDurationSeconds: before.completedFocusSeconds + currentFocusRoundSeconds,
      currentFocusRoundSeconds,
    });
    // Going from 14 to 15 seconds enters a new step and is saved; from 15 to 29 nothing is due.
    const isNewStep = saveStep(session) > saveStep(before);
    // A changed status is written without waiting for the next step, since the search for a
    // category hangs on that write.
    if (writeNow || isNewStep || session.analysisStatus !== before.analysisStatus) {
      writeProgress(before, session);
    }
  }

  function finishActiveFocusRound(elapsedSeconds: number, completed: boolean, keepOpen = false) {
    const before = core.activeSession.get();
    if (!before) return;
    const result = recordFocusRoundResult(before, completed);
    // An earlier session has counted this round, so the count is put back. The difference passed
    // on below is then 0, and a session kept open doesn't grow by a round either.
    if (recountedId === before.id) result.completedFocusRoundCount = before.completedFocusRoundCount;
    recountedId = null;
    // Only focus sessions can stay open over a break; other kinds end with their round.
    if (!keepOpen || before.kind !== "focus") {
      // One skipped round is enough to make the whole session "abandoned", even if this one was
      // completed.
      finishActiveSession(
        result.hasSkippedFocusRound ? "abandoned" : "completed",
        elapsedSeconds,
        result.completedFocusRoundCount - before.completedFocusRoundCount,
      );
      return;
    }
    const closed = closeRound(before, roundSecondsOf(before, Math.round(elapsedSeconds)));
    // The new counts are laid over the closed round, so they win wherever both hold the same
    // field.
    writeProgress(before, changeActive(before, { ...closed, ...result }));
  }

  function finishActiveSession(status: "completed" | "abandoned", elapsedSeconds = 0, additionalRounds = 0) {
    const before = core.activeSession.get();
    if (!before) return;
    const now = Date.now();
    // The time of the round under way has to be closed into the session before its analysis is
    // decided, as the decision is made on the finished record.
    const closed = closeRound(before, roundSecondsOf(before, Math.round(elapsedSeconds)));
    const finished = decideAnalysis(
      {
        ...closed,
        completedFocusRoundCount: closed.completedFocusRoundCount + additionalRounds,
        endedAt: now,
        status,
      },
      now,
    );
    // Kept so that reopenActiveFocusRound can go on from this session after the active one is
    // gone.
    lastFinished = finished;
    core.replaceActiveSession(null);
    const review = createPendingIntentionReview(finished);
    // The review is offered at once and doesn't wait for the session to be written.
    if (review) core.replaceClosure(addPendingIntentionReview(core.closure(), review));
    void core
      .writeSessions([finished], (repository) => repository.finalizeIntentionSession(finished))
      .then((isWritten) => followFinished(finished, isWritten));
  }

  function finalizeActiveFocusCycle() {
    // Rounds that were finished but kept open are counted already, so no seconds and no additional
    // round are passed.
    finishActiveSession(core.activeSession.get()?.hasSkippedFocusRound ? "abandoned" : "completed");
  }

  function reviseActiveSessionIntention(
    text: string,
    elapsedSeconds = 0,
    resumedPathId: string | null = null,
  ): IntentionSessionRecord | null {
    const before = core.activeSession.get();
    const originalText = text.trim();
    // Compared after trimming, so added blanks at the ends change nothing. Without a running
    // session the result is null.
    if (!before || originalText === before.originalText) return before;
    const now = Date.now();
    const revision = reviseSession(before, originalText, elapsedSeconds, {
      now,
      nextId: createSessionId(now),
      resumedPathId,
      isCloudAnalysisOn: isCloudAnalysisOn(),
    });
    // Comes before the new record is in place, so that an answer meant for the old text can't
    // settle on it.
    if (!revision.keepsCategory) classifier.release(before.id);
    // The revision is either one rewritten record or a pair. With a pair the old text keeps the
    // time spent so far and a successor takes over.
    if (!revision.rewritten) return replaceWithSplit(revision.ended, revision.next);
    const session = revision.rewritten;
    core.replaceActiveSession(session);
    void core
      .writeSessions([session], (repository) => repository.updateIntentionSessionText(session))
      .then((isWritten) => isWritten && session.analysisStatus === "pending" && classifier.classify(session));
    return session;
  }

  function reopenActiveFocusRound(completedSeconds: number) {
    const before = core.activeSession.get() ?? resumeLastFinished();
    if (!before) return;
    // Gives back the very same object when this session holds no such round; the comparisons below
    // rely on that identity.
    const reopened = reopenCompletedFocusRoundResult(before, completedSeconds);
    const elsewhere = Math.max(0, Math.round(completedSeconds));
    // The round was counted in an earlier session, so only what comes now belongs here.
    const session =
      reopened === before ? { ...before, focusRoundProgressOffsetSeconds: elsewhere } : reopened;
    // Remembered until the round is finished or restored, so that finishing it doesn't count it a
    // second time.
    recountedId = reopened === before ? before.id : null;
    core.replaceActiveSession(session);
    // The offset is saved with the session. With 1500 seconds counted elsewhere, a finish at 1800
    // adds only 300 here.
    writeProgress(before, session);
  }

  /** The cycle's session had ended, but the user goes on with its last round. */
  function resumeLastFinished(): IntentionSessionRecord | null {
    // Also covers the case that nothing has been finished yet.
    if (lastFinished?.kind !== "focus") return null;
    const now = Date.now();
    const status = waitingStatus(isCloudAnalysisOn());
    // The finished record stays as it is; the round goes on in a session with an id of its own.
    const session = continueSession(lastFinished, now, createSessionId(now), status);
    // Inserted here because the caller goes on to update this row. Making the session the active
    // one is also left to the caller.
    void core.writeSessions([session], (repository) => repository.insertIntentionSession(session));
    return session;
  }

  function restoreActiveFocusRound(completedSeconds: number) {
    const before = core.activeSession.get();
    if (!before) return;
    // An offset that covers the whole round means that another session holds it, as after
    // reopening at 1500 with an offset of 1500. Then only the traces of the reopening are removed;
    // otherwise the round is put back into this session.
    const isElsewhere = before.focusRoundProgressOffsetSeconds >= Math.round(completedSeconds);
    const session = isElsewhere
      ? { ...before, currentFocusRoundSeconds: 0, focusRoundProgressOffsetSeconds: 0 }
      : restoreCompletedFocusRoundResult(before, completedSeconds);
    // The reopened round is settled again, so the next one must be counted as usual.
    recountedId = null;
    core.replaceActiveSession(session);
    writeProgress(before, session);
  }

  return {
    beginSession,
    recordActiveSessionProgress,
    finishActiveFocusRound,
    finishActiveSession,
    finalizeActiveFocusCycle,
    reviseActiveSessionIntention,
    reopenActiveFocusRound,
    restoreActiveFocusRound,
  };
}

function meditationName(title: string | undefined): string {
  // A title of blanks counts as missing and gives way to the general name.
  return title?.trim() || appStrings.intentions.categories.meditation;
}

function saveStep({ actualDurationSeconds }: IntentionSessionRecord): number {
  // Whole steps of 15 seconds: 14 gives 0, 15 gives 1 and 1500 gives 100. It goes by the session's
  // total, so the steps run on over several rounds.
  return Math.floor(actualDurationSeconds / SESSION_PROGRESS_SAVE_STEP_SECONDS);
}

function createSessionId(now: number): string {
  // The random part keeps ids apart that are made in the same millisecond; the slice drops the
  // leading "0." of the number.
  return `intention-${now}-${Math.random().toString(36).slice(2, 9)}`;
}
