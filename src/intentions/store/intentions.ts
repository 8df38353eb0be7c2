import type { ReadonlySignal } from "@/core/state/signal";
import type { IntentionContinuation } from "@/intentions/closure/closureState";
import type { IntentionRepository } from "@/intentions/database/repository";
import type { AchievementInsightKey, AchievementSnapshot } from "@/intentions/records/achievementInsights";
import type {
  CreateCategoryResult,
  IntentionCategoryCursor,
  IntentionCategoryPage,
} from "@/intentions/records/categories";
import type { BackfillScope, IntentionBackfillProgress } from "@/intentions/records/classification";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import type { IntentionSessionRecord, SessionKind } from "@/intentions/records/session";
import type {
  StatisticsCursor,
  StatisticsJourneyDay,
  StatisticsSessionPage,
  StatisticsSessionRow,
  StatisticsSnapshot,
} from "@/intentions/records/statistics";
import type {
  StatisticsFilter,
  StatisticsPeriod,
  StatisticsRange,
} from "@/intentions/records/statisticsPeriod";

export interface IntentionsState {
  isReady: boolean;
  /** The last attempt to open the storage failed; the session operations work all the same. */
  hasStorageError: boolean;
  /** It failed because another tab or window holds the data, or because this one keeps none. */
  closedStorage: "elsewhere" | "unsupported" | null;
  isStorageRetrying: boolean;
  pendingIntentionReview: PendingIntentionReview | null;
  intentionContinuation: IntentionContinuation | null;
  unseenAchievementInsights: AchievementInsightKey[];
  /** Rises with every finished session that counts. */
  achievementProgressPulseId: number;
  /** Rises when categories were created, changed or deleted: lists of them read again. */
  categoryCatalogRevision: number;
  intentionBackfillProgress: IntentionBackfillProgress | null;
}

export interface BeginSessionRequest {
  intentionText: string;
  kind?: SessionKind;
  meditationTitle?: string;
  plannedDurationSeconds: number;
  /** The session goes on with this path instead of beginning one. */
  resumeIntentionPathId?: string | null;
  /** For a round that began while nobody watched. */
  roundStartedAt?: number;
}

/**
 * The running session. Every change holds at once and is written behind it, so that the timer
 * never waits; without a running session all but the first do nothing. Elapsed seconds are those
 * of the timer's round, from its start.
 */
export interface SessionOperations {
  /** Answers the running session where there is one, whatever its text: end a cycle's session first. */
  beginSession(request: BeginSessionRequest): IntentionSessionRecord;
  recordActiveSessionProgress(elapsedSeconds: number, writeNow?: boolean): void;
  /** `keepOpen`: the cycle goes on after this round. */
  finishActiveFocusRound(elapsedSeconds: number, completed: boolean, keepOpen?: boolean): void;
  finishActiveSession(
    status: "completed" | "abandoned",
    elapsedSeconds?: number,
    additionalRounds?: number,
  ): void;
  /**
   * The cycle is over: its session ends, and its intention can be reviewed at once. Also for a
   * session that was restored while the timer was not.
   */
  finalizeActiveFocusCycle(): void;
  /**
   * Focus so far stays with the old text. `resumedPathId` is that of an earlier intention which the new text
   * takes up again. Answers the session that runs now.
   */
  reviseActiveSessionIntention(
    text: string,
    elapsedSeconds?: number,
    resumedPathId?: string | null,
  ): IntentionSessionRecord | null;
  /** The round that had just been completed, with these seconds, runs again. */
  reopenActiveFocusRound(completedSeconds: number): void;
  restoreActiveFocusRound(completedSeconds: number): void;
}

export interface ReviewOperations {
  /** Each answers false when the review no longer applies, and rejects when it could not be saved. */
  completePendingIntentionReview(review: PendingIntentionReview): Promise<boolean>;
  resolveIntentionReview(review: PendingIntentionReview, keep: boolean): Promise<boolean>;
  /** Undoes an answer. */
  restorePendingIntentionReview(review: PendingIntentionReview): Promise<void>;
  dismissIntentionContinuation(): void;
  updateIntentionPathStatus(change: {
    pathId: string;
    status: "completed" | "ongoing";
    nextStep: string | null;
  }): Promise<void>;
}

export interface CategoryOperations {
  /** The user's choice, which no automatic answer changes. False when it could not be applied. */
  updateSessionCategory(sessionId: string, categoryId: string): Promise<boolean>;
  updateIntentionPathCategory(pathId: string, categoryId: string): Promise<boolean>;
  createCategory(name: string, color: string): Promise<CreateCategoryResult>;
  renameCategory: IntentionRepository["renameStoredCategory"];
  deleteCategory: IntentionRepository["deleteStoredCategory"];
  getCategoryPage(
    query: string,
    cursor: IntentionCategoryCursor | null,
    includeUsage?: boolean,
  ): Promise<IntentionCategoryPage>;
  getCategory: IntentionRepository["getCategoryById"];
}

/** Reads count the running session's time. */
export interface RecordOperations {
  getIntentionPathActivity: IntentionRepository["getStoredIntentionPathActivity"];
  getIntentionPathsForPlanning: IntentionRepository["listStoredIntentionPathsForPlanning"];
  renameIntentionPath: IntentionRepository["renameStoredIntentionPath"];
  getRecentIntentionTexts(): Promise<string[]>;
  dismissIntentionSuggestion: IntentionRepository["dismissRecentIntentionSuggestion"];
  getPreviousFocusIntentionText: IntentionRepository["getMostRecentFocusIntentionText"];
  /** A title for a finished session that had no intention. */
  saveSessionTitle: IntentionRepository["saveRetrospectiveSessionTitle"];
  importExternalFocusSession: IntentionRepository["importFinalizedExternalFocusSession"];
  recordBreathingActivity(title: string, durationSeconds: number, id: string): Promise<void>;
  recordMeditationActivity(title: string, durationSeconds: number, id: string): Promise<void>;
  getStatistics(period: StatisticsPeriod): Promise<StatisticsSnapshot>;
  getStatisticsJourneyDays(): Promise<StatisticsJourneyDay[]>;
  getStatisticsSessions(
    range: StatisticsRange,
    filter: StatisticsFilter,
    cursor: StatisticsCursor | null,
  ): Promise<StatisticsSessionPage>;
  getStatisticsExport(range: StatisticsRange, filter: StatisticsFilter): Promise<StatisticsSessionRow[]>;
  getAchievementSnapshot(options?: { includeActiveSession?: boolean }): Promise<AchievementSnapshot>;
  markAchievementInsightsSeen(keys: readonly AchievementInsightKey[]): Promise<void>;
  createIntentionBackup: IntentionRepository["createIntentionBackupData"];
  restoreIntentionBackup: IntentionRepository["restoreIntentionBackupData"];
}

export interface IntentionsOperations
  extends SessionOperations, ReviewOperations, CategoryOperations, RecordOperations {
  retryStorageInitialization(): void;
  /** The running session as it is now, for callbacks that outlive a drawing. */
  getActiveSession(): IntentionSessionRecord | null;
}

/** What `useIntentions` gives the screens. */
export type Intentions = IntentionsState & IntentionsOperations;

/** The preferences that the store follows. */
export interface IntentionsPreferences {
  /** Null while the user does not allow intentions to be sent. */
  cloudAnalysis: { enabledAt: number; historyScope: BackfillScope } | null;
  weekStartDay: number;
}

export interface IntentionsStore {
  intentions: ReadonlySignal<Intentions>;
  /** Apart from the rest, because it changes with the timer. */
  activeSession: ReadonlySignal<IntentionSessionRecord | null>;
  setPreferences(preferences: IntentionsPreferences): void;
  /** Opens the storage; answers how to stop. */
  start(): () => void;
}
