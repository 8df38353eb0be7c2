import type { AchievementInsightKey, AchievementSnapshot } from "@/intentions/records/achievementInsights";
import type {
  IntentionBackupData,
  IntentionBackupProgress,
  IntentionBackupRestoreResult,
  IntentionRestoreProgress,
} from "@/intentions/records/backup";
import type {
  CreateCategoryResult,
  DeleteCategoryResult,
  IntentionCategory,
  IntentionCategoryCursor,
  IntentionCategoryPage,
  RenameCategoryResult,
} from "@/intentions/records/categories";
import type { IntentionBackfillProgress } from "@/intentions/records/classification";
import type { IntentionPathActivity, PlanningIntentionPath } from "@/intentions/records/path";
import type {
  AnalysisStatus,
  CalmActivity,
  ClassificationSource,
  ExternalFocusReceipt,
  IntentionSessionRecord,
} from "@/intentions/records/session";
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

/** What the app needs of the database when it starts. */
export interface IntentionRepositorySnapshot {
  activeSession: IntentionSessionRecord | null;
  classificationAuthToken: string | null;
  classificationClientId: string;
  /** 0 when nothing has to be waited for. */
  classificationNextAttemptAt: number;
  unseenAchievementInsights: AchievementInsightKey[];
}

/**
 * The only way into the sessions database, which opens with the first call. Refusals that
 * a user can cause are answers; a rejection means that the database failed and that
 * nothing of the operation was written.
 */
export interface IntentionRepository {
  initializeIntentionRepository(): Promise<IntentionRepositorySnapshot>;

  /** A new session, normally a running one. */
  insertIntentionSession(record: IntentionSessionRecord): Promise<void>;
  updateIntentionSessionProgress(record: IntentionSessionRecord): Promise<void>;
  updateIntentionSessionText(record: IntentionSessionRecord): Promise<void>;
  /** Safe to repeat: a session is finished and counted once. */
  finalizeIntentionSession(record: IntentionSessionRecord): Promise<void>;
  /** Ends the running session and begins its continuation; safe to repeat. */
  splitActiveIntentionSession(finalized: IntentionSessionRecord, next: IntentionSessionRecord): Promise<void>;
  /**
   * Brings in the sessions that were kept aside while the database could not be written.
   * A record that the database refuses is put away in it and never stops the others;
   * answers the ids of those.
   */
  replayRecoveredIntentionSessions(records: readonly IntentionSessionRecord[]): Promise<string[]>;
  insertCalmActivity(activity: CalmActivity): Promise<void>;
  /** Rejects when the session has a text or no time was spent in it. */
  saveRetrospectiveSessionTitle(sessionId: string, title: string): Promise<void>;
  getMostRecentFocusIntentionText(): Promise<string | null>;
  /** Answers the path that the session belongs to; rejects an invalid receipt. */
  importFinalizedExternalFocusSession(receipt: ExternalFocusReceipt): Promise<string | null>;

  storeClassificationAuthToken(token: string): Promise<void>;
  storeClassificationNextAttemptAt(time: number): Promise<void>;
  /** The category given earlier to the same intention text. */
  getPreviouslyClassifiedCategoryId(
    text: string,
    excludedSessionId: string,
    taxonomyKey: string,
  ): Promise<string | null>;
  /** With an expected text only while the session still waits for an answer to that text. */
  updateStoredSessionCategory(
    sessionId: string,
    expectedText: string | null,
    categoryId: string,
    source: ClassificationSource,
    taxonomyKey: string | null,
  ): Promise<boolean>;
  updateStoredSessionAnalysisStatus(
    sessionId: string,
    originalText: string,
    status: AnalysisStatus,
  ): Promise<boolean>;
  listPendingAnalysisSessions(ids: readonly string[]): Promise<IntentionSessionRecord[]>;
  markSessionsPending(ids: readonly string[]): Promise<void>;
  listDeferredAnalysisBatch(
    activationStartedAt: number,
    realtimeLimit?: number,
    bootstrapLimit?: number,
  ): Promise<{ mode: "realtime" | "bootstrap"; sessions: IntentionSessionRecord[] }>;
  prepareIntentionAnalysisBackfill(
    scope: string,
    activationStartedAt: number,
  ): Promise<IntentionBackfillProgress>;
  getIntentionBackfillProgress(): Promise<IntentionBackfillProgress | null>;

  getCategoryById(id: string): Promise<IntentionCategory | null>;
  createStoredUserCategory(id: string, name: string, color: string): Promise<CreateCategoryResult>;
  renameStoredCategory(id: string, name: string, color: string): Promise<RenameCategoryResult>;
  deleteStoredCategory(id: string): Promise<DeleteCategoryResult>;
  getClassifierCategories(): Promise<IntentionCategory[]>;
  listCategoryPage(
    query: string,
    cursor: IntentionCategoryCursor | null,
    includeUsage?: boolean,
    pageSize?: number,
  ): Promise<IntentionCategoryPage>;

  /** The user's choice for a path and all its sessions. */
  updateStoredIntentionPathCategory(pathId: string, categoryId: string): Promise<boolean>;
  isPathKeptUntagged(pathId: string): Promise<boolean>;
  markStoredIntentionPathCompleted(pathId: string, at: number): Promise<void>;
  markStoredIntentionPathContinued(pathId: string, nextStep: string | null, at: number): Promise<void>;
  markStoredIntentionPathResumed(pathId: string, at: number): Promise<void>;
  markStoredIntentionPathUndecided(pathId: string, at: number): Promise<void>;
  markStoredIntentionPathReviewDeferred(pathId: string, at: number): Promise<void>;
  /** False for a blank or long title, an unknown path and one with a running session. */
  renameStoredIntentionPath(pathId: string, title: string): Promise<boolean>;
  getStoredIntentionPathActivity(pathId: string): Promise<IntentionPathActivity | null>;
  listStoredIntentionPathsForPlanning(): Promise<PlanningIntentionPath[]>;
  listRecentIntentionTexts(count?: number): Promise<string[]>;
  dismissRecentIntentionSuggestion(text: string): Promise<void>;

  /** The running session is given to every read, so that its time counts at once. */
  getStoredStatistics(
    period: StatisticsPeriod,
    activeSession: IntentionSessionRecord | null,
    weekStartDay: number,
  ): Promise<StatisticsSnapshot>;
  getStoredStatisticsJourneyDays(
    activeSession: IntentionSessionRecord | null,
  ): Promise<StatisticsJourneyDay[]>;
  getStoredStatisticsSessions(
    range: StatisticsRange,
    filter: StatisticsFilter,
    cursor: StatisticsCursor | null,
    activeSession: IntentionSessionRecord | null,
  ): Promise<StatisticsSessionPage>;
  getStoredStatisticsExport(
    range: StatisticsRange,
    filter: StatisticsFilter,
    activeSession: IntentionSessionRecord | null,
  ): Promise<StatisticsSessionRow[]>;
  getStoredAchievementSnapshot(activeSession: IntentionSessionRecord | null): Promise<AchievementSnapshot>;
  getStoredUnseenAchievementInsightKeys(): Promise<AchievementInsightKey[]>;
  markStoredAchievementInsightsSeen(keys: readonly string[]): Promise<void>;

  createIntentionBackupData(
    onProgress?: (progress: IntentionBackupProgress) => void,
  ): Promise<IntentionBackupData>;
  restoreIntentionBackupData(
    data: IntentionBackupData,
    onProgress?: (progress: IntentionRestoreProgress) => void,
  ): Promise<IntentionBackupRestoreResult>;
}
