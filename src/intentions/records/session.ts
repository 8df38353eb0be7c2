export const SESSION_KINDS = ["focus", "meditation"] as const;
export type SessionKind = (typeof SESSION_KINDS)[number];

export const SESSION_STATUSES = ["active", "completed", "abandoned"] as const;
export type SessionStatus = (typeof SESSION_STATUSES)[number];

export const ANALYSIS_STATUSES = ["complete", "deferred", "failed", "pending", "quota", "waiting"] as const;
/** How far the search for a session's category has come. */
export type AnalysisStatus = (typeof ANALYSIS_STATUSES)[number];

export const CLASSIFICATION_SOURCES = ["ai", "fallback", "manual", "none", "reused"] as const;
/** Who chose the category. */
export type ClassificationSource = (typeof CLASSIFICATION_SOURCES)[number];

/** One focus or meditation session; times in epoch milliseconds, durations in whole seconds. */
export interface IntentionSessionRecord {
  id: string;
  /** The intention as it was written; empty for focus without one. */
  originalText: string;
  kind: SessionKind;
  status: SessionStatus;
  /** Decides the session's day and hour in every total. */
  startedAt: number;
  /** Only in a backup, which may be restored in another time zone: the day as it was for the user. */
  localDay?: string;
  endedAt: number | null;
  plannedDurationSeconds: number;
  /** Closed rounds and the round in progress together; never lowered. */
  actualDurationSeconds: number;
  completedFocusSeconds: number;
  currentFocusRoundSeconds: number;
  /** Part of the timer's elapsed time that does not belong to the round in progress. */
  focusRoundProgressOffsetSeconds: number;
  completedFocusRoundCount: number;
  hasSkippedFocusRound: boolean;
  categoryId: string;
  analysisStatus: AnalysisStatus;
  classificationSource: ClassificationSource;
  /** The set of categories that the classifier chose from. */
  classificationTaxonomyKey: string | null;
  classificationUpdatedAt: number | null;
  /** Null for meditation and for focus without a text. */
  intentionPathId: string | null;
}

/** Records of the first versions did not count rounds. */
export function deriveCompletedRoundCount(
  session: Pick<IntentionSessionRecord, "actualDurationSeconds" | "kind" | "status">,
): 0 | 1 {
  return session.kind === "focus" && session.status === "completed" && session.actualDurationSeconds > 0
    ? 1
    : 0;
}

/** A finished breathing or meditation exercise. */
export interface CalmActivity {
  id: string;
  completedAt: number;
  durationSeconds: number;
  kind: "breathing" | "meditation";
  title: string;
}

/** A session that runs on the watch and is handed over when it has ended. */
export interface ExternalFocusReceipt {
  id: string;
  cycleId: string;
  intention: string;
  intentionGroupId?: string | null;
  startedAt: number;
  endedAt: number;
  actualSeconds: number;
  plannedSeconds: number;
  completed: boolean;
  /** An intention of the phone that the session continues. */
  pathId?: string | null;
}
