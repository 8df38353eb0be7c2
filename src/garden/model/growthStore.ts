import { createShared } from "@/core/async/shared";
import { createListeners } from "@/core/state/listeners";
import { keepTrying, markSaved } from "@/core/storage/unsaved";
import type { LocalDayKey } from "@/core/time/days";
import type { WeekStartDay } from "@/core/time/weeks";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import { completeGrowth, type GrowthCompletion } from "./completeGrowth";
import { type GardenBackup, gardenBackupOf, mergeGardenBackup } from "./gardenBackup";
import { type GrowthState, initialGrowthState, markGrowthPaused, noteGrowthFocusTotal } from "./growthState";
import { createGrowthStorage, DamagedGrowthError } from "./growthStorage";
import { markMeadowLine, type MeadowLine, type MeadowMemory, presentMeadowWeek } from "./meadowMemory";

export interface GrowthSnapshot {
  /** An empty garden until the stored one has been read. */
  state: GrowthState;
  ready: boolean;
  /** The last reading or writing failed. */
  failed: boolean;
  /** No retry will help: what is stored has to be repaired. */
  isDamaged?: boolean;
}

type GrowthUpdater = (state: GrowthState) => GrowthState;

/** Changes wait until the stored garden has been read, so that a damaged one is never written over. */
export function createGrowthStore(keyValues: KeyValueStore) {
  const storage = createGrowthStorage(keyValues);
  const listeners = createListeners();
  const waiting: GrowthUpdater[] = [];
  let snapshot: GrowthSnapshot = { state: initialGrowthState(), ready: false, failed: false };
  let isDirty = false;
  let running: Promise<void> | null = null;

  function publish(change: Partial<GrowthSnapshot>) {
    snapshot = { ...snapshot, ...change };
    listeners.notify();
  }

  function applyWaiting() {
    for (let updater = waiting.shift(); updater; updater = waiting.shift()) {
      const state = updater(snapshot.state);
      if (state === snapshot.state) continue;
      isDirty = true;
      publish({ state });
    }
  }

  async function run() {
    try {
      if (!snapshot.ready) {
        const { state, isLegacy } = await storage.read();
        isDirty = isLegacy;
        publish({ state, ready: true, failed: false, isDamaged: false });
      }
      applyWaiting();
      while (isDirty) {
        await storage.write(snapshot.state);
        isDirty = false;
        markSaved("garden");
        applyWaiting();
      }
    } catch (error) {
      publish({ failed: true, isDamaged: error instanceof DamagedGrowthError });
      running = null;
      if (isDirty) keepTrying("garden", flushGrowth);
      throw error;
    }
    // Over before the listeners hear of it, so that what they change starts a run of its own.
    running = null;
    publish({ failed: false });
  }

  /** Ends when everything so far is stored. It is also the first reading, and the retry after a failure. */
  function flushGrowth(): Promise<void> {
    if (running) return running;
    if (snapshot.ready && !snapshot.failed && !isDirty && waiting.length === 0) return Promise.resolve();
    running = Promise.resolve().then(run);
    return running;
  }

  /** A failure shows in the snapshot. */
  function updateGrowth(updater: GrowthUpdater): void {
    waiting.push(updater);
    flushGrowth().catch(() => undefined);
  }

  function updateMeadow(change: (memory: MeadowMemory) => MeadowMemory) {
    updateGrowth((state) => {
      const meadow = change(state.meadow);
      return meadow === state.meadow ? state : { ...state, meadow };
    });
  }

  return {
    getGrowthSnapshot: () => snapshot,
    subscribeGrowth: listeners.add,
    flushGrowth,
    updateGrowth,
    /** Only when the user asks: keeps the flowers that can be read, and adds those that have waited. */
    repairGrowth: createShared(async () => {
      await flushGrowth().catch(() => undefined);
      if (!snapshot.isDamaged) return;
      const { salvageGrowth } = await import("./salvageGrowth");
      const { finishRepair, keepCloudBackup } = await import("@/core/storage/finishRepair");
      await keepCloudBackup();
      await storage.write(await salvageGrowth(keyValues, Date.now()));
      await running?.catch(() => undefined);
      await flushGrowth();
      await finishRepair();
    }),
    recordGrowthCompletion: (completion: GrowthCompletion) =>
      updateGrowth((state) => completeGrowth(state, completion)),
    recordGrowthPause: (plantId: string) => updateGrowth((state) => markGrowthPaused(state, plantId)),
    recordGrowthFocusTotal(seconds: number): void {
      if (!Number.isFinite(seconds) || (snapshot.ready && seconds <= snapshot.state.focusSeconds)) return;
      updateGrowth((state) => noteGrowthFocusTotal(state, seconds));
    },
    recordMeadowWeek: (week: LocalDayKey, weekStartDay: WeekStartDay) =>
      updateMeadow((memory) => presentMeadowWeek(memory, week, weekStartDay)),
    recordMeadowLine: (line: MeadowLine) => updateMeadow((memory) => markMeadowLine(memory, line)),
    /** Nothing for a garden that can't be read. */
    async createGardenBackup(): Promise<GardenBackup | undefined> {
      await flushGrowth().catch(() => undefined);
      return snapshot.ready ? gardenBackupOf(snapshot.state) : undefined;
    },
    restoreGardenBackup(backup: GardenBackup): Promise<void> {
      updateGrowth((state) => mergeGardenBackup(state, backup));
      return flushGrowth();
    },
  };
}

/** The app's one garden. */
export const {
  getGrowthSnapshot,
  subscribeGrowth,
  flushGrowth,
  updateGrowth,
  repairGrowth,
  recordGrowthCompletion,
  recordGrowthPause,
  recordGrowthFocusTotal,
  recordMeadowWeek,
  recordMeadowLine,
  createGardenBackup,
  restoreGardenBackup,
} = createGrowthStore(keyValueStore);
