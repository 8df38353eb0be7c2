import { toLocalDayKey } from "@/core/time/days";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { AnalysisStatus, IntentionSessionRecord } from "@/intentions/records/session";

const NO_FOCUS_YET = {
  actualDurationSeconds: 0,
  completedFocusRoundCount: 0,
  completedFocusSeconds: 0,
  currentFocusRoundSeconds: 0,
  focusRoundProgressOffsetSeconds: 0,
  hasSkippedFocusRound: false,
};

/** A session begins running without any focus in it. */
export function startedSession(
  session: Omit<IntentionSessionRecord, keyof typeof NO_FOCUS_YET | "endedAt" | "status">,
): IntentionSessionRecord {
  return { ...session, ...NO_FOCUS_YET, endedAt: null, status: "active" };
}

/** The part of the running round that belongs to this session; it never shrinks. */
export function roundSecondsOf(session: IntentionSessionRecord, elapsedSeconds: number): number {
  const own = elapsedSeconds - session.focusRoundProgressOffsetSeconds;
  return Math.max(session.currentFocusRoundSeconds, own, 0);
}

/** Adds the running round to the finished ones; counting it is the caller's decision. */
export function closeRound(session: IntentionSessionRecord, roundSeconds: number): IntentionSessionRecord {
  const completedFocusSeconds = session.completedFocusSeconds + roundSeconds;
  return {
    ...session,
    actualDurationSeconds: Math.max(session.actualDurationSeconds, completedFocusSeconds),
    completedFocusSeconds,
    currentFocusRoundSeconds: 0,
    focusRoundProgressOffsetSeconds: 0,
  };
}

export function recordFocusRoundResult(
  session: IntentionSessionRecord,
  completed: boolean,
): Pick<IntentionSessionRecord, "completedFocusRoundCount" | "hasSkippedFocusRound"> {
  return {
    completedFocusRoundCount: session.completedFocusRoundCount + (completed ? 1 : 0),
    hasSkippedFocusRound: session.hasSkippedFocusRound || !completed,
  };
}

/** The last completed round becomes the running one again. */
export function reopenCompletedFocusRoundResult(
  session: IntentionSessionRecord,
  elapsedSeconds: number,
): IntentionSessionRecord {
  const elapsed = Math.max(0, Math.round(elapsedSeconds));
  const own = Math.min(elapsed, session.completedFocusSeconds);
  if (own === 0 || session.completedFocusRoundCount === 0) return session;
  return {
    ...session,
    completedFocusRoundCount: session.completedFocusRoundCount - 1,
    completedFocusSeconds: session.completedFocusSeconds - own,
    currentFocusRoundSeconds: own,
    focusRoundProgressOffsetSeconds: elapsed - own,
  };
}

/** Undoes a reopening: what was focused since then is dropped with it. */
export function restoreCompletedFocusRoundResult(
  session: IntentionSessionRecord,
  elapsedSeconds: number,
): IntentionSessionRecord {
  const own = Math.min(Math.max(0, Math.round(elapsedSeconds)), session.currentFocusRoundSeconds);
  if (own === 0) return session;
  return { ...closeRound(session, own), completedFocusRoundCount: session.completedFocusRoundCount + 1 };
}

/**
 * A round that begins on a later day than its session ends that session, so that each day
 * keeps its own focus. Null when the session simply goes on.
 */
export function handOverSessionToRoundDay(
  session: IntentionSessionRecord,
  endedAt: number,
  id: string,
  analysisStatus: AnalysisStatus,
): { finalized: IntentionSessionRecord; next: IntentionSessionRecord } | null {
  if (session.kind !== "focus" || session.status !== "active" || !Number.isFinite(endedAt)) return null;
  if (toLocalDayKey(endedAt) <= toLocalDayKey(session.startedAt)) return null;
  return {
    finalized: {
      ...closeRound(session, Math.max(0, session.currentFocusRoundSeconds)),
      endedAt,
      status: session.hasSkippedFocusRound ? "abandoned" : "completed",
    },
    next: continueSession(session, endedAt, id, analysisStatus),
  };
}

/** The same intention in a new session; a tag that was found stays. */
export function continueSession(
  session: IntentionSessionRecord,
  startedAt: number,
  id: string,
  analysisStatus: AnalysisStatus,
): IntentionSessionRecord {
  const next = startedSession({ ...session, id, startedAt });
  if (session.analysisStatus === "complete") return next;
  return {
    ...next,
    analysisStatus,
    categoryId: UNCLASSIFIED_CATEGORY_ID,
    classificationSource: "none",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: null,
  };
}
