import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import { isMinorIntentionRevision } from "@/intentions/records/intentionMatch";
import { createIntentionPathId } from "@/intentions/records/path";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import { closeRound, roundSecondsOf, startedSession } from "./focusRounds";
import { freshClassification, INTENTION_ANALYSIS_MIN_SECONDS, isNamedFocus } from "./sessionAnalysis";

/** Until then a slightly changed text corrects the intention; later it begins a new one. */
const MINOR_REVISION_WINDOW_SECONDS = 300;

interface Circumstances {
  now: number;
  /** For the session that a new intention begins. */
  nextId: string;
  /** The path of an earlier intention that the new text takes up again. */
  resumedPathId: string | null;
  isCloudAnalysisOn: boolean;
}

type Revision =
  /** The same session under another text; `keepsCategory` when that says the same. */
  | { rewritten: IntentionSessionRecord; keepsCategory: boolean }
  /** Focus was spent on the old text and stays with it. */
  | { rewritten: null; keepsCategory: false; ended: IntentionSessionRecord; next: IntentionSessionRecord };

/** What another text makes of a running session. */
export function reviseSession(
  session: IntentionSessionRecord,
  originalText: string,
  elapsedSeconds: number,
  circumstances: Circumstances,
): Revision {
  const { now, nextId, resumedPathId, isCloudAnalysisOn } = circumstances;
  const elapsed = Math.max(0, Math.floor(elapsedSeconds));
  const focusedSeconds = Math.max(
    session.actualDurationSeconds,
    session.completedFocusSeconds + roundSecondsOf(session, elapsed),
  );
  const isCorrection = isMinorIntentionRevision(session.originalText, originalText);
  const isMinor = isCorrection && session.kind === "focus" && focusedSeconds < MINOR_REVISION_WINDOW_SECONDS;
  if (isMinor && session.analysisStatus === "complete" && session.categoryId !== UNCLASSIFIED_CATEGORY_ID) {
    return { rewritten: { ...session, originalText }, keepsCategory: true };
  }

  /** A corrected text stays on its path; another intention must not take over that path's history. */
  const pathFor = (id: string) =>
    (isCorrection && session.intentionPathId) || (resumedPathId ?? createIntentionPathId(id));
  const renamed = {
    ...session,
    ...freshClassification({ kind: session.kind, originalText }, isCloudAnalysisOn, now),
    originalText,
  };
  const isNamed = isNamedFocus(renamed);
  if (isMinor || focusedSeconds === 0) {
    const isLongEnough = isNamed && session.actualDurationSeconds >= INTENTION_ANALYSIS_MIN_SECONDS;
    return {
      rewritten: {
        ...renamed,
        analysisStatus: isLongEnough ? "pending" : renamed.analysisStatus,
        intentionPathId: isNamed ? pathFor(session.id) : null,
      },
      keepsCategory: false,
    };
  }

  const intentionPathId = isNamed ? pathFor(nextId) : null;
  return {
    rewritten: null,
    keepsCategory: false,
    ended: {
      ...closeRound(session, 0),
      actualDurationSeconds: focusedSeconds,
      completedFocusSeconds: focusedSeconds,
      endedAt: now,
      status: "abandoned",
    },
    next: {
      ...startedSession({ ...renamed, id: nextId, intentionPathId, startedAt: now }),
      focusRoundProgressOffsetSeconds: elapsed,
    },
  };
}
