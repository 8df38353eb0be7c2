import { createQueue } from "@/core/async/queue";
import { captureError } from "@/core/errors/captureError";
import { changeFields, createSignal } from "@/core/state/signal";
import { keepTrying, markSaved } from "@/core/storage/unsaved";
import type { IntentionClosureState } from "@/intentions/closure/closureState";
import { saveIntentionClosureState } from "@/intentions/closure/closureStorage";
import type { IntentionRepository } from "@/intentions/database/repository";
import { isBrokenIntentionDatabaseError } from "@/intentions/database/storageFailure";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { IntentionsPreferences, IntentionsState } from "./intentions";
import { removeRecoveredIntentionSessions, upsertRecoveredIntentionSessions } from "./recoveryJournal";

const INITIAL_STATE: IntentionsState = {
  isReady: false,
  hasStorageError: false,
  closedStorage: null,
  isStorageRetrying: true,
  pendingIntentionReview: null,
  intentionContinuation: null,
  unseenAchievementInsights: [],
  achievementProgressPulseId: 0,
  categoryCatalogRevision: 0,
  intentionBackfillProgress: null,
};

export type StoreCore = ReturnType<typeof createStoreCore>;

/** What the parts of the store share: its state, and the one way to its storage. */
export function createStoreCore(database: IntentionRepository) {
  const state = createSignal(INITIAL_STATE);
  const activeSession = createSignal<IntentionSessionRecord | null>(null);
  const storage = createQueue();
  /** The finished sessions that the database took last. */
  let writtenIds: string[] = [];
  const patch = (change: Partial<IntentionsState>) => changeFields(state, change);

  /**
   * Written sessions must not crowd out those that wait for the next start. The last ones stay: the
   * database may lose its latest seconds when the power fails.
   */
  function clearJournal(justWrittenIds: string[]) {
    if (justWrittenIds.length === 0) return;
    if (writtenIds.length > 0) removeRecoveredIntentionSessions(writtenIds).catch(() => undefined);
    writtenIds = justWrittenIds;
  }

  const core = {
    state,
    patch,
    activeSession,
    /** They rise with every change, so that slow work notices that it was overtaken. */
    sessionRevision: 0,
    closureRevision: 0,
    preferences: { cloudAnalysis: null, weekStartDay: 0 } as IntentionsPreferences,
    /** Every operation waits for those asked for before it. */
    repository: queueOperations(database, storage),
    /** Several operations without another one between them. */
    inOneStep: <T>(job: (repository: IntentionRepository) => Promise<T>) => storage(() => job(database)),

    replaceActiveSession(session: IntentionSessionRecord | null) {
      core.sessionRevision += 1;
      activeSession.set(session);
    },

    closure: (): IntentionClosureState => ({
      continuation: state.get().intentionContinuation,
      pendingReview: state.get().pendingIntentionReview,
    }),
    showClosure({ continuation, pendingReview }: IntentionClosureState) {
      core.closureRevision += 1;
      patch({ intentionContinuation: continuation, pendingIntentionReview: pendingReview });
    },
    replaceClosure(next: IntentionClosureState) {
      core.showClosure(next);
      saveIntentionClosureState(next).catch((error) =>
        captureError(error, {
          operation: "intentions.closure.save",
          safeMessage: "The intention closure could not be saved",
        }),
      );
    },
    /** Saves first; answers false when another change came between. */
    async saveClosure(next: IntentionClosureState): Promise<boolean> {
      const revision = core.closureRevision;
      await saveIntentionClosureState(next);
      if (core.closureRevision !== revision) return false;
      core.showClosure(next);
      return true;
    },

    /**
     * Into the journal and then into the database; the failure of one does not keep the other
     * from being tried. Answers whether the database has it.
     */
    async writeSessions(
      records: readonly IntentionSessionRecord[],
      write: (repository: IntentionRepository) => Promise<void>,
    ): Promise<boolean> {
      const owner = `session ${records.at(-1)!.id}`;
      const journal = () => upsertRecoveredIntentionSessions(records);
      let isJournaled = true;
      const journaled = journal().catch((error: unknown) => {
        isJournaled = false;
        reportFailedWrite(error);
      });
      try {
        await core.inOneStep(async (repository) => {
          await journaled;
          await write(repository).catch((error: unknown) => {
            if (!isBrokenIntentionDatabaseError(error)) throw error;
            // The system took the connection while the app was away; a new one opens by itself.
            return write(repository);
          });
        });
        markSaved(owner);
        clearJournal(records.filter(({ status }) => status !== "active").map(({ id }) => id));
        return true;
      } catch (error) {
        // From the journal it comes into the database at the next start.
        if (isJournaled) markSaved(owner);
        else keepTrying(owner, journal);
        reportFailedWrite(error);
        return false;
      }
    },
  };
  return core;
}

function reportFailedWrite(error: unknown) {
  captureError(error, {
    operation: "intentions.session.write",
    safeMessage: "A focus session could not be written",
  });
}

function queueOperations(
  repository: IntentionRepository,
  storage: ReturnType<typeof createQueue>,
): IntentionRepository {
  const queued = Object.entries(repository).map(([name, operation]) => [
    name,
    (...args: unknown[]) => storage(() => operation(...args)),
  ]);
  return Object.fromEntries(queued) as IntentionRepository;
}
