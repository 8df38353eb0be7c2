/*
 * Brings the stored state into the running store. An attempt reads the closure and the journal,
 * opens the database, replays journaled sessions and restores the continuation, all as one step of
 * the storage queue. `open` turns a database failure into a result without a snapshot, so
 * `attempt` can still show the closure and a running session from the journal. Counters and
 * revisions decide which results may still be applied.
 */
import { captureError } from "@/core/errors/captureError";
import { loadIntentionClosureState } from "@/intentions/closure/closureStorage";
import type { IntentionRepository, IntentionRepositorySnapshot } from "@/intentions/database/repository";
import {
  getIntentionStorageDiagnostics,
  type IntentionStorageStep,
} from "@/intentions/database/storageFailure";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import { DatabaseError } from "@/platform/sql";
import type { IntentionsState } from "./intentions";
import { loadRecoveredIntentionSessions, removeRecoveredIntentionSessions } from "./recoveryJournal";
import type { StoreCore } from "./storeCore";

/**
 * Opens the storage, as often as it is asked to. What the user did while an attempt ran is newer
 * than what the attempt read, and stays.
 */
export function createStartUp(core: StoreCore, onOpened: (snapshot: IntentionRepositorySnapshot) => void) {
  // Each attempt remembers its own number; a newer attempt or a stop raises the count and so
  // outdates it.
  let attempts = 0;
  let isFailureReported = false;

  function reportOnce(error: unknown, step: IntentionStorageStep) {
    // Repeated failures give one report until an opening succeeds. Storage closed for a known
    // reason is shown through `closedStorage` and not reported.
    if (isFailureReported || whyClosed(error)) return;
    isFailureReported = true;
    captureError(error, {
      operation: "intentions.storage.initialize",
      safeMessage: "Intention storage initialization failed",
      diagnostics: getIntentionStorageDiagnostics(error, step),
    });
  }

  // Must use the repository it is given: an operation of `core.repository` would queue behind this
  // very step and never run.
  async function open(repository: IntentionRepository) {
    const [closure, journal] = await Promise.all([
      loadIntentionClosureState(),
      loadRecoveredIntentionSessions().catch((): IntentionSessionRecord[] => []),
    ]);
    // Kept up to date so that a failure report can say how far the opening came.
    let step: IntentionStorageStep = "initialize";
    try {
      let snapshot = await repository.initializeIntentionRepository();
      if (journal.length > 0) {
        step = "replay_sessions";
        const refused = await repository.replayRecoveredIntentionSessions(journal);
        step = "remove_recovered_sessions";
        // A running session that was accepted stays in the journal, as it is still changing. With
        // a completed, b active and c active but refused, a and c are removed and b stays.
        const settled = journal.filter(({ id, status }) => status !== "active" || refused.includes(id));
        if (settled.length > 0) await removeRecoveredIntentionSessions(settled.map(({ id }) => id));
        step = "initialize";
        // The first snapshot was read before the replay and lacks the sessions it brought in.
        snapshot = await repository.initializeIntentionRepository();
      }
      if (closure.continuation) {
        step = "restore_continuation";
        const { nextStep, pathId, savedAt } = closure.continuation;
        // Uses the time of saving, so that repeated starts do not make the continuation look
        // newer.
        await repository.markStoredIntentionPathContinued(pathId, nextStep, savedAt);
      }
      isFailureReported = false;
      return { closure, journal, snapshot, closedStorage: null };
    } catch (error) {
      reportOnce(error, step);
      return { closure, journal, snapshot: null, closedStorage: whyClosed(error) };
    }
  }

  async function attempt() {
    const current = (attempts += 1);
    // Copied before the wait, to tell afterwards whether the user began or changed a session
    // meanwhile.
    const { sessionRevision } = core;
    core.patch({ isStorageRetrying: true });
    const { closure, journal, snapshot, closedStorage } = await core.inOneStep(open);
    // An outdated attempt changes nothing, not even `isStorageRetrying`.
    if (current !== attempts) return;

    // The stored closure is shown only if none has been shown or changed since the store was
    // created; a retry does not bring it back.
    if (core.closureRevision === 0) core.showClosure(closure);
    if (snapshot) {
      if (core.sessionRevision === sessionRevision) core.replaceActiveSession(snapshot.activeSession);
    } else if (!core.activeSession.get()) {
      // The last entry wins if the journal holds several running sessions.
      const running = journal.findLast((session) => session.status === "active");
      if (running) core.replaceActiveSession(running);
    }
    core.patch({
      hasStorageError: snapshot === null,
      closedStorage,
      isReady: snapshot !== null,
      isStorageRetrying: false,
      ...(snapshot && { unseenAchievementInsights: snapshot.unseenAchievementInsights }),
    });
    // Called last, when the state already says that the store is ready.
    if (snapshot) onOpened(snapshot);
  }

  return {
    // Returns nothing to wait for; `isStorageRetrying` tells when the attempt is over.
    attempt: () => void attempt(),
    /** The result of an attempt that still runs is dropped. */
    stop: () => void (attempts += 1),
  };
}

/**
 * Any other error gives null and counts as an ordinary failure, which is reported.
 */
function whyClosed(error: unknown): IntentionsState["closedStorage"] {
  const code = error instanceof DatabaseError ? error.code : null;
  return code === "elsewhere" || code === "unsupported" ? code : null;
}
