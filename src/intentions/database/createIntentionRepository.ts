/*
 * Builds the repository that the app calls from plain functions that take a database as their
 * first argument. A table joins each name to its function, and createIntentionRepository wraps
 * every entry so that callers never handle the connection. A call passes through run, which waits
 * for the shared connection, carries out the operation and decides after an error whether that
 * connection can stay. Only the initialization is tried a second time by itself.
 */
import { createIntentionBackupData } from "@/intentions/backup/createIntentionBackupData";
import { restoreIntentionBackupData } from "@/intentions/backup/restoreIntentionBackupData";
import type { Database } from "@/platform/sql";
import * as achievements from "./achievements";
import { insertCalmActivity } from "./calmActivities";
import * as categories from "./categories";
import * as classification from "./classification";
import { importFinalizedExternalFocusSession } from "./externalSessions";
import { intentionsDatabase } from "./openRepository";
import * as paths from "./paths";
import type { IntentionRepository } from "./repository";
import * as sessions from "./sessions";
import { readIntentionRepositorySnapshot, storeClassificationAuthToken } from "./snapshot";
import * as statistics from "./statistics";
import { isBrokenIntentionDatabaseError } from "./storageFailure";
import { dismissRecentIntentionSuggestion, listRecentIntentionTexts } from "./suggestions";

/** Every operation of the repository as a function of the open database. */
type Operations = {
  /**
   * Derives the signatures from the repository interface, with the database put in front. An
   * operation that is missing from the table, or whose types do not fit, fails to compile.
   */
  [Name in keyof IntentionRepository]: (
    database: Database,
    ...args: Parameters<IntentionRepository[Name]>
  ) => ReturnType<IntentionRepository[Name]>;
};

/**
 * The initialization is an ordinary entry that reads the snapshot; the opening itself is done by
 * run, before any operation.
 */
const operations: Operations = {
  initializeIntentionRepository: readIntentionRepositorySnapshot,
  insertIntentionSession: sessions.insertIntentionSession,
  updateIntentionSessionProgress: sessions.updateIntentionSessionProgress,
  updateIntentionSessionText: sessions.updateIntentionSessionText,
  finalizeIntentionSession: sessions.finalizeIntentionSession,
  splitActiveIntentionSession: sessions.splitActiveIntentionSession,
  replayRecoveredIntentionSessions: sessions.replayRecoveredIntentionSessions,
  insertCalmActivity,
  saveRetrospectiveSessionTitle: sessions.saveRetrospectiveSessionTitle,
  getMostRecentFocusIntentionText: sessions.getMostRecentFocusIntentionText,
  importFinalizedExternalFocusSession,
  // Ignores the database, but still goes through run, so it waits for the opening and fails when
  // that fails.
  storeClassificationAuthToken: (_, token) => storeClassificationAuthToken(token),
  storeClassificationNextAttemptAt: classification.storeClassificationNextAttemptAt,
  getPreviouslyClassifiedCategoryId: classification.getPreviouslyClassifiedCategoryId,
  updateStoredSessionCategory: classification.updateStoredSessionCategory,
  updateStoredSessionAnalysisStatus: classification.updateStoredSessionAnalysisStatus,
  listPendingAnalysisSessions: classification.listPendingAnalysisSessions,
  markSessionsPending: classification.markSessionsPending,
  listDeferredAnalysisBatch: classification.listDeferredAnalysisBatch,
  prepareIntentionAnalysisBackfill: classification.prepareIntentionAnalysisBackfill,
  getIntentionBackfillProgress: classification.getIntentionBackfillProgress,
  getCategoryById: categories.getCategoryById,
  createStoredUserCategory: categories.createStoredUserCategory,
  renameStoredCategory: categories.renameStoredCategory,
  deleteStoredCategory: categories.deleteStoredCategory,
  getClassifierCategories: categories.getClassifierCategories,
  listCategoryPage: categories.listCategoryPage,
  updateStoredIntentionPathCategory: classification.updateStoredIntentionPathCategory,
  isPathKeptUntagged: classification.isPathKeptUntagged,
  markStoredIntentionPathCompleted: paths.markStoredIntentionPathCompleted,
  markStoredIntentionPathContinued: paths.markStoredIntentionPathContinued,
  markStoredIntentionPathResumed: paths.markStoredIntentionPathResumed,
  markStoredIntentionPathUndecided: paths.markStoredIntentionPathUndecided,
  markStoredIntentionPathReviewDeferred: paths.markStoredIntentionPathReviewDeferred,
  renameStoredIntentionPath: paths.renameStoredIntentionPath,
  getStoredIntentionPathActivity: paths.getStoredIntentionPathActivity,
  listStoredIntentionPathsForPlanning: paths.listStoredIntentionPathsForPlanning,
  listRecentIntentionTexts,
  dismissRecentIntentionSuggestion,
  getStoredStatistics: statistics.readStatisticsSnapshot,
  getStoredStatisticsJourneyDays: statistics.readStatisticsJourneyDays,
  getStoredStatisticsSessions: statistics.readStatisticsSessionPage,
  getStoredStatisticsExport: statistics.readStatisticsExport,
  getStoredAchievementSnapshot: achievements.getStoredAchievementSnapshot,
  getStoredUnseenAchievementInsightKeys: achievements.getStoredUnseenAchievementInsightKeys,
  markStoredAchievementInsightsSeen: achievements.markStoredAchievementInsightsSeen,
  createIntentionBackupData,
  restoreIntentionBackupData,
};

/**
 * Opens the database once, with the first operation; all share that connection. When an
 * opening fails or the connection breaks, the next operation opens it anew.
 */
export function createIntentionRepository(
  open: () => Promise<Database> = intentionsDatabase.take,
): IntentionRepository {
  // Holds the promise rather than the open database, so operations that arrive during the opening
  // wait for the same one.
  let shared: Promise<Database> | null = null;

  async function run<T>(operation: (database: Database) => Promise<T>): Promise<T> {
    // The promise is assigned before the first await, so two calls made together cannot both open.
    // The local constant remembers which connection this call used, since the shared one may be
    // replaced while it runs.
    const opening = (shared ??= open());
    try {
      // A failed opening and a failed operation both end in the catch below.
      return await operation(await opening);
    } catch (error) {
      // Tells the two cases apart without throwing again. After a failed opening the promise is
      // useless and is dropped for any error; after a failed operation it is dropped only if the
      // error means a broken connection. An ordinary error, such as a refused statement, keeps it.
      const opened = await opening.then(
        () => true,
        () => false,
      );
      // A late failure of an earlier connection leaves the newer one in use.
      if (shared === opening && (!opened || isBrokenIntentionDatabaseError(error))) shared = null;
      // The caller gets the original error. The operation is not repeated here; dropping the
      // promise only makes the next call open anew.
      throw error;
    }
  }

  // Object.entries loses the link between a name and its types, hence the casts. The type of the
  // table has already checked each function.
  const bound = Object.entries(operations).map(([name, operation]) => [
    name,
    (...args: unknown[]) =>
      run((database) => (operation as (...all: unknown[]) => Promise<unknown>)(database, ...args)),
  ]);
  const repository = Object.fromEntries(bound) as IntentionRepository;
  // The later property replaces the wrapped initialization of the same name, so it has to stand
  // after the spread.
  return {
    ...repository,
    // The app may have been away for so long that the system took the connection.
    initializeIntentionRepository: () =>
      repository.initializeIntentionRepository().catch((error: unknown) => {
        // By the time the error arrives here, run has let go of the broken connection, so the
        // second call opens a new one. Other errors are passed on at once.
        if (!isBrokenIntentionDatabaseError(error)) throw error;
        // There is no catch around this second attempt: if it fails too, the caller receives that
        // error.
        return repository.initializeIntentionRepository();
      }),
  };
}
