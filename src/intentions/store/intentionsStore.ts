/*
 * Builds the store by joining separately created groups of operations that share one core. The
 * core holds the state, the running session and the preferences; classification is created before
 * the start-up and the session operations, because both are handed parts of it. State and
 * operations are published together as one signal.
 */
import { createSignal } from "@/core/state/signal";
import type { IntentionRepository } from "@/intentions/database/repository";
import { createSessionOperations } from "./activeSession";
import { createCatalogOperations } from "./categories";
import { createClassification } from "./classification";
import type { Intentions, IntentionsOperations, IntentionsStore } from "./intentions";
import { createRecordOperations } from "./records";
import { createReviewOperations } from "./reviews";
import { createStartUp } from "./startUp";
import { createStoreCore } from "./storeCore";

/** Owns the focus sessions and everything around them; the only one that uses their database. */
export function createIntentionsStore(database: IntentionRepository): IntentionsStore {
  const core = createStoreCore(database);
  const classification = createClassification(core);
  const startUp = createStartUp(core, classification.open);
  // Put together once, so each operation remains the same function however often the state
  // changes.
  const operations: IntentionsOperations = {
    ...createSessionOperations(core, classification),
    ...createReviewOperations(core),
    ...createCatalogOperations(core),
    ...createRecordOperations(core),
    updateSessionCategory: classification.updateSessionCategory,
    updateIntentionPathCategory: classification.updateIntentionPathCategory,
    retryStorageInitialization: startUp.attempt,
    getActiveSession: core.activeSession.get,
  };
  const intentions = createSignal<Intentions>({ ...core.state.get(), ...operations });
  // Each change of the core state publishes a new object; the running session has its own signal
  // and is not copied into this one.
  core.state.subscribe(() => intentions.set({ ...core.state.get(), ...operations }));

  return {
    intentions,
    activeSession: core.activeSession,
    setPreferences(preferences) {
      // Has to come first: `followPreferences` is handed nothing, so the core must already hold
      // the new values.
      core.preferences = preferences;
      classification.followPreferences();
    },
    start() {
      startUp.attempt();
      const stopClassification = classification.start();
      return () => {
        startUp.stop();
        stopClassification();
      };
    },
  };
}
