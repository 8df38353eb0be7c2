/*
 * Decides when sessions go to classification, and lets the user's choice win over automatic
 * answers. The timer, a change of app activity and a change of preferences lead to drain, which
 * passes one batch of deferred sessions to classifyPendingSessions; classify hands over a single
 * session directly. Both routes share one state with the open requests, the manual locks and the
 * time of the next attempt. The timer is set up only when start was called, the store is ready and
 * cloud analysis is allowed, which open, start and followPreferences each test anew.
 */
import type { IntentionRepositorySnapshot } from "@/intentions/database/repository";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { SessionClassifier } from "./activeSession";
import {
  createClassificationState,
  logClassification,
  logClassificationFailure,
} from "./classificationState";
import { classifyPendingSessions } from "./classifyPendingSessions";
import type { CategoryOperations } from "./intentions";
import type { StoreCore } from "./storeCore";

const DRAIN_INTERVAL_MS = 60_000;

interface Classification
  extends
    SessionClassifier,
    Pick<CategoryOperations, "updateSessionCategory" | "updateIntentionPathCategory"> {
  /** Takes over what the storage knows, as soon as it is open. */
  open(snapshot: IntentionRepositorySnapshot): void;
  /**
   * Has to be called when the preferences change, because the timer is set up from the consent
   * found at that moment.
   */
  followPreferences(): void;
  /**
   * Gives the function that ends the timer and the listening. A batch already under way still runs
   * to its end.
   */
  start(): () => void;
}

/** Gives intentions their categories, by themselves or as the user chooses. */
export function createClassification(core: StoreCore): Classification {
  const { repository } = core;
  const state = createClassificationState(core);
  let isStarted = false;
  let isDraining = false;
  let drainTimer: ReturnType<typeof setInterval> | undefined;
  /** The consent for which the history was looked through. */
  let prepared = "";

  async function refreshProgress() {
    core.patch({ intentionBackfillProgress: await repository.getIntentionBackfillProgress() });
  }

  // Handles at most one batch per call; what is left waits for the next tick or activity change.
  async function drainDeferredAnalysis() {
    const { cloudAnalysis } = core.preferences;
    // A drain that starts during another returns at once, so two of them can't list the same
    // deferred sessions.
    if (!cloudAnalysis || !core.state.get().isReady || isDraining) return;
    if (Date.now() < state.nextAttemptAt) {
      logClassification("waiting", { nextAttemptAt: state.nextAttemptAt });
      return;
    }
    isDraining = true;
    try {
      const batch = await repository.listDeferredAnalysisBatch(cloudAnalysis.enabledAt);
      // Sessions with an open request are left out, since the run that holds them will settle
      // them.
      const sessions = batch.sessions.filter(({ id }) => !state.requests.has(id));
      if (sessions.length === 0) {
        const pendingCount = core.state.get().intentionBackfillProgress?.pendingCount ?? 0;
        if (pendingCount > 0) logClassification("queue empty", { pendingCount });
        return;
      }
      logClassification("batch", { count: sessions.length, mode: batch.mode });
      // The status changes in the database and in the copies alike: classifyPendingSessions takes
      // only copies that are "pending", and later reads the stored rows again.
      await repository.markSessionsPending(sessions.map(({ id }) => id));
      const pending = sessions.map((session) => ({ ...session, analysisStatus: "pending" as const }));
      await classifyPendingSessions(core, state, pending, batch.mode);
      await refreshProgress();
    } finally {
      isDraining = false;
    }
  }

  const drain = () => {
    // Tested here for the timer as well, so ticks do nothing while the app is not active.
    if (getAppActivity() !== "active") return;
    drainDeferredAnalysis().catch((error) => logClassificationFailure("queue", error));
  };

  /** Works while the app is open, its storage too, and the user allows it. */
  function schedule() {
    // Cleared before the conditions are tested: repeated calls never leave two timers, and
    // withdrawn consent leaves none.
    clearInterval(drainTimer);
    const { cloudAnalysis } = core.preferences;
    if (!isStarted || !cloudAnalysis || !core.state.get().isReady) return;
    drainTimer = setInterval(drain, DRAIN_INTERVAL_MS);
    // The first drain follows the backfill instead of waiting a minute for the timer.
    // prepareBackfill catches its own errors, so the drain comes even when it fails.
    void prepareBackfill(cloudAnalysis).then(drain);
  }

  async function prepareBackfill({ enabledAt, historyScope }: { enabledAt: number; historyScope: string }) {
    // The same time and scope return early; consent given at another time or with another scope
    // makes a different string, and the history is prepared again.
    const consent = `${enabledAt} ${historyScope}`;
    if (consent === prepared) return;
    try {
      const progress = await repository.prepareIntentionAnalysisBackfill(historyScope, enabledAt);
      // Set only after success, so a failed preparation is tried again at the next schedule.
      prepared = consent;
      core.patch({ intentionBackfillProgress: progress });
    } catch (error) {
      logClassificationFailure("queue", error);
    }
  }

  /** The choice shows at once on the running session, and is taken back when it can't be stored. */
  async function chooseCategory(
    sessionId: string | null,
    categoryId: string,
    store: () => Promise<boolean>,
  ): Promise<boolean> {
    const before = core.activeSession.get();
    const isActive = before !== null && before.id === sessionId;
    const chosen: Partial<IntentionSessionRecord> = {
      analysisStatus: "complete",
      categoryId,
      classificationSource: "manual",
      classificationTaxonomyKey: null,
      classificationUpdatedAt: Date.now(),
    };
    // Locked before anything is stored, so an automatic answer that arrives while store is running
    // no longer counts as current.
    if (sessionId !== null) {
      state.manualLocks.add(sessionId);
      state.requests.delete(sessionId);
    }
    if (isActive) core.replaceActiveSession({ ...before, ...chosen });

    let isStored = false;
    try {
      isStored = await store();
    } finally {
      if (!isStored && sessionId !== null) {
        const now = core.activeSession.get();
        // Takes the choice back only while the session still carries its timestamp. A later choice
        // with its own time, or another running session, is left alone.
        if (
          isActive &&
          now?.id === sessionId &&
          now.classificationUpdatedAt === chosen.classificationUpdatedAt
        ) {
          // Spreading now first keeps time and text that changed meanwhile; only the
          // classification fields return to their earlier values.
          core.replaceActiveSession({ ...now, ...classificationOf(before) });
        }
        // A refused choice opens the session to automatic answers again. A stored one keeps its
        // lock until release.
        state.manualLocks.delete(sessionId);
      }
    }
    if (isStored) refreshProgress().catch(() => undefined);
    return isStored;
  }

  return {
    classify(session) {
      classifyPendingSessions(core, state, [session], "realtime").catch((error) =>
        logClassificationFailure("request", error),
      );
    },
    release(sessionId) {
      state.requests.delete(sessionId);
      state.manualLocks.delete(sessionId);
    },
    updateSessionCategory: (sessionId, categoryId) =>
      chooseCategory(sessionId, categoryId, () =>
        repository.updateStoredSessionCategory(sessionId, null, categoryId, "manual", null),
      ),
    updateIntentionPathCategory(pathId, categoryId) {
      const active = core.activeSession.get();
      // When the running session is not on this path, null means that there is nothing to lock,
      // show or take back, and only the database changes.
      return chooseCategory(active?.intentionPathId === pathId ? active.id : null, categoryId, () =>
        repository.updateStoredIntentionPathCategory(pathId, categoryId),
      );
    },
    open(snapshot) {
      state.clientId = snapshot.classificationClientId;
      state.authToken = snapshot.classificationAuthToken;
      // Has to be set before schedule, or the first drain could ask before the stored wait is
      // over.
      state.nextAttemptAt = snapshot.classificationNextAttemptAt;
      schedule();
    },
    followPreferences: schedule,
    start() {
      isStarted = true;
      const unsubscribe = onAppActivityChange(drain);
      schedule();
      return () => {
        isStarted = false;
        unsubscribe();
        clearInterval(drainTimer);
      };
    },
  };
}

function classificationOf(session: IntentionSessionRecord): Partial<IntentionSessionRecord> {
  const {
    analysisStatus,
    categoryId,
    classificationSource,
    classificationTaxonomyKey,
    classificationUpdatedAt,
  } = session;
  return {
    analysisStatus,
    categoryId,
    classificationSource,
    classificationTaxonomyKey,
    classificationUpdatedAt,
  };
}
