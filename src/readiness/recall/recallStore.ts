/*
 * Holds the recall settings as a signal and lets them change only through storage. Changes and
 * requests for a pause share one queue, so a pause is judged by the settings that the changes
 * before it have left. Loading runs outside the queue, and until it succeeds both are refused.
 */
import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { changeFields, createSignal } from "@/core/state/signal";
import type { RecordStorage } from "@/core/storage/blankAsMissing";
import { READINESS_STORAGE_TIMEOUT_MS, waitForReadinessStorage } from "@/readiness/readinessStorage";
import {
  canRunRecall,
  createRecallSettingsRecord,
  DEFAULT_RECALL_SETTINGS,
  type RecallPacing,
  type RecallSettings,
} from "./recallSettings";

/** Its functions never change. */
export interface Recall {
  isReady: boolean;
  hasLoadError: boolean;
  settings: RecallSettings;
  isActive: boolean;
  retryLoad(): void;
  setEnabled(enabled: boolean): Promise<"enabled" | "disabled" | "failed">;
  setPacing(pacing: RecallPacing): Promise<boolean>;
  /** Waits for the changes asked for before it; answers what `run` does, or false when it was not called. */
  runPauseForRound(isStillValid: () => boolean, run: () => boolean): Promise<boolean>;
}

/** A change shows only once it is saved. */
export function createRecallStore(storage: RecordStorage) {
  const record = createRecallSettingsRecord(storage);
  const queue = createQueue();
  const beginLoad = createLatest();
  let isLoaded = false;

  const recall = createSignal<Recall>({
    isReady: false,
    hasLoadError: false,
    settings: DEFAULT_RECALL_SETTINGS,
    isActive: false,
    retryLoad: load,
    async setEnabled(enabled) {
      if (!(await change({ enabled }))) return "failed";
      return enabled ? "enabled" : "disabled";
    },
    setPacing: (pacing) => change({ pacing }),
    runPauseForRound,
  });

  function take(settings: RecallSettings) {
    changeFields(recall, { settings, isActive: canRunRecall(settings), isReady: true, hasLoadError: false });
  }

  function load() {
    const isLatest = beginLoad();
    changeFields(recall, { hasLoadError: false });
    // The result is taken even when the wait below has already given up: a late load then clears
    // the error again, provided no newer load has begun.
    const loading = record.read().then((settings) => {
      if (!isLatest()) return;
      isLoaded = true;
      take(settings);
    });
    waitForReadinessStorage(loading).catch(() => isLatest() && changeFields(recall, { hasLoadError: true }));
  }

  function change(fields: Partial<RecallSettings>): Promise<boolean> {
    const saving = queue(async () => {
      // Without a loaded record, a write would put the defaults over settings that could not be
      // read.
      if (!isLoaded) return false;
      // Merged when the job's turn comes, not when it is asked for, so it includes the changes
      // queued before it.
      const settings = { ...recall.get().settings, ...fields };
      await record.write(settings);
      take(settings);
      return true;
    });
    // False can also mean that the wait ran out; the write goes on, and if it succeeds the change
    // still shows.
    return waitForReadinessStorage(saving).catch(() => false);
  }

  function runPauseForRound(isStillValid: () => boolean, run: () => boolean): Promise<boolean> {
    // A phone's timers stand still in the background, so the clock is asked as well.
    const deadline = Date.now() + READINESS_STORAGE_TIMEOUT_MS;
    // Set when the wait ends in failure, so that a job still stuck behind a slow write doesn't
    // start a pause after its caller was told false.
    let isGivenUp = false;
    const running = queue(
      () =>
        !isGivenUp && isLoaded && Date.now() <= deadline && isStillValid() && recall.get().isActive && run(),
    );
    return waitForReadinessStorage(running).catch(() => {
      isGivenUp = true;
      return false;
    });
  }

  return {
    recall,
    start() {
      load();
      return () => {
        // Makes a load under way outdated, so its result can't mark the stopped store as loaded.
        beginLoad();
        isLoaded = false;
      };
    },
  };
}

export type RecallStore = ReturnType<typeof createRecallStore>;
