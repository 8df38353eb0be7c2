/*
 * Offers reads and one-off records on top of the repository, many of them as the repository's own
 * functions. Statistics and achievements also hand over the running session, so that its time can
 * count. Where a write changes the shared state, the patch follows only after the repository has
 * succeeded, so a rejected call leaves the state as it was.
 */
import type { IntentionRepository } from "@/intentions/database/repository";
import type { CalmActivity } from "@/intentions/records/session";
import type { RecordOperations } from "./intentions";
import type { StoreCore } from "./storeCore";

/** Reads and single records that only pass through the store's queue. */
export function createRecordOperations(core: StoreCore): RecordOperations {
  const { repository } = core;
  // Looked up at the moment of each call; a session kept from creation time would soon be out of
  // date.
  const active = () => core.activeSession.get();
  // Kept in memory only: after a restart, the first repeat of an old receipt counts as news again.
  const imported = new Set<string>();

  // The activity is dated at the moment of recording, which is taken as its end.
  function recordCalm(kind: CalmActivity["kind"]) {
    return (title: string, durationSeconds: number, id: string) =>
      repository.insertCalmActivity({ id, completedAt: Date.now(), durationSeconds, kind, title });
  }

  return {
    getIntentionPathActivity: repository.getStoredIntentionPathActivity,
    getIntentionPathsForPlanning: repository.listStoredIntentionPathsForPlanning,
    renameIntentionPath: repository.renameStoredIntentionPath,
    getRecentIntentionTexts: () => repository.listRecentIntentionTexts(),
    dismissIntentionSuggestion: repository.dismissRecentIntentionSuggestion,
    getPreviousFocusIntentionText: repository.getMostRecentFocusIntentionText,
    saveSessionTitle: repository.saveRetrospectiveSessionTitle,
    async importExternalFocusSession(receipt) {
      // Repeated receipts go to the repository too, and the caller gets the path id each time. If
      // this rejects, the id is not remembered, so a later successful try still raises the pulse.
      const pathId = await repository.importFinalizedExternalFocusSession(receipt);
      // The watch hands a session over until it hears that it arrived; only the first time is news.
      if (!imported.has(receipt.id)) {
        imported.add(receipt.id);
        core.patch({ achievementProgressPulseId: core.state.get().achievementProgressPulseId + 1 });
      }
      return pathId;
    },
    recordBreathingActivity: recordCalm("breathing"),
    recordMeditationActivity: recordCalm("meditation"),
    getStatistics: (period) =>
      repository.getStoredStatistics(period, active(), core.preferences.weekStartDay),
    getStatisticsJourneyDays: () => repository.getStoredStatisticsJourneyDays(active()),
    getStatisticsSessions: (range, filter, cursor) =>
      repository.getStoredStatisticsSessions(range, filter, cursor, active()),
    getStatisticsExport: (range, filter) => repository.getStoredStatisticsExport(range, filter, active()),
    // The running session counts unless the caller passes `false`; then the repository gets null
    // in its place.
    getAchievementSnapshot: ({ includeActiveSession = true } = {}) =>
      repository.getStoredAchievementSnapshot(includeActiveSession ? active() : null),
    async markAchievementInsightsSeen(keys) {
      // Marking comes before reading, both on the same `storage`, so that the state receives the
      // keys still unseen after the change instead of a list worked out from `keys`.
      const unseenAchievementInsights = await core.inOneStep(async (storage: IntentionRepository) => {
        await storage.markStoredAchievementInsightsSeen(keys);
        return storage.getStoredUnseenAchievementInsightKeys();
      });
      core.patch({ unseenAchievementInsights });
    },
    createIntentionBackup: repository.createIntentionBackupData,
    async restoreIntentionBackup(data, onProgress) {
      const result = await repository.restoreIntentionBackupData(data, onProgress);
      // Read only after the restore has finished: counters taken before the wait could overwrite
      // increases made in the meantime. Both rise, since restored data can change achievements as
      // well as categories.
      const { achievementProgressPulseId, categoryCatalogRevision } = core.state.get();
      core.patch({
        achievementProgressPulseId: achievementProgressPulseId + 1,
        categoryCatalogRevision: categoryCatalogRevision + 1,
      });
      return result;
    },
  };
}
