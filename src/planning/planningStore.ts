import { createQueue } from "@/core/async/queue";
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal } from "@/core/state/signal";
import { toLocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { focusRequestFor, type PlanningFocusRequest } from "@/timer/session/focusStartRequest";
import { ensureNamedFocus } from "./model/namedFocus";
import { EMPTY_PLANNING_DATA, type PlanningData } from "./model/planningData";
import { createPlanningOperations, type PlanningChange } from "./planningOperations";
import {
  requestPlanningReminderPermission,
  subscribePlanningRemindersTrimmed,
  synchronizePlanningReminders,
} from "./reminders/planningReminders";
import { type CategoryIdMap, mergePlanningData } from "./storage/planningBackup";
import type { PlanningRepository } from "./storage/planningRepository";

interface PlanningState {
  data: PlanningData;
  isReady: boolean;
  /** The data hold at least what today and later days show. The past is read once home is there, or before a change. */
  hasToday: boolean;
  /** The load or the last change failed, or was refused. */
  hasStorageError: boolean;
  hasReminderError: boolean;
  remindersTrimmed: boolean;
  /** Waits for the home screen, which takes it once. */
  focusRequest: PlanningFocusRequest | null;
}

export type PlanningStore = ReturnType<typeof createPlanningStore>;
export type Planning = ReturnType<PlanningStore["planning"]["get"]>;

/** Owns the plan: one change after another, each saved before anybody sees it, and one step to undo. */
export function createPlanningStore(
  repository: PlanningRepository,
  onLoadFailure?: (error: unknown) => void,
) {
  const enqueue = createQueue();
  const state = createSignal<PlanningState>({
    data: EMPTY_PLANNING_DATA,
    isReady: false,
    hasToday: false,
    hasStorageError: false,
    hasReminderError: false,
    remindersTrimmed: false,
    focusRequest: null,
  });
  const patch = (change: Partial<PlanningState>) => changeFields(state, change);
  /** The data before the latest change, when that one can be taken back. */
  let undoStep: PlanningData | null = null;
  let synchronizations = 0;

  async function synchronizeReminders(): Promise<void> {
    const { data, isReady } = state.get();
    if (!isReady) return;
    const mine = (synchronizations += 1);
    const hasReminderError = await synchronizePlanningReminders(data).then(
      () => false,
      () => true,
    );
    if (mine === synchronizations) patch({ hasReminderError });
  }

  function publish(data: PlanningData, before: PlanningData | null) {
    undoStep = before;
    patch({ data, isReady: true, hasToday: true, hasStorageError: false });
    void synchronizeReminders();
  }

  /** The flags change only with the outcome: with both false the app would show nothing. */
  async function reading(read: () => Promise<void>) {
    try {
      await repository.initializePlanningRepository();
      await read();
    } catch (error) {
      onLoadFailure?.(error);
      patch({ isReady: false, hasToday: false, hasStorageError: true });
    }
  }

  const readAll = () => reading(async () => publish(await repository.loadPlanningData(), null));

  /** What the start waits for; ten years of plans take several times as long. */
  function loadToday(): Promise<void> {
    return enqueue(() =>
      reading(async () => {
        if (state.get().isReady) return;
        patch({ data: await repository.loadPlanFrom(toLocalDayKey(Date.now())), hasToday: true });
      }),
    );
  }

  /** The rest, unless it is there or a part could not be read. */
  async function completePlan() {
    const { isReady, hasToday } = state.get();
    if (hasToday && !isReady) await readAll();
  }

  /** Without a successful load, anything written would be a difference from data that is not the user's. */
  function inTurn<T>(task: (latest: PlanningData) => T | Promise<T>): Promise<T> {
    return enqueue(async () => {
      await completePlan();
      const { data, isReady } = state.get();
      if (!isReady) throw new Error("Planning storage is not ready");
      try {
        return await task(data);
      } catch (error) {
        patch({ hasStorageError: true });
        throw error;
      }
    });
  }

  async function save(latest: PlanningData, next: PlanningData, isUndoable = false) {
    await repository.savePlanningData(latest, next);
    publish(next, isUndoable ? latest : null);
  }

  function changing(isUndoable: boolean): PlanningChange {
    return (rule) =>
      inTurn(async (latest) => {
        const next = rule(latest, Date.now());
        if (next !== latest) await save(latest, next, isUndoable);
      });
  }

  function prepareFocus(occurrence: PlanningOccurrence) {
    patch({ focusRequest: focusRequestFor(occurrence) });
  }

  const operations = {
    ...createPlanningOperations(changing(true), changing(false)),
    /** For code that has awaited something since it was drawn. */
    getLatestData: () => state.get().data,
    /** False when there is nothing to take back. */
    undoLastMutation: () =>
      inTurn(async (latest) => {
        if (!undoStep) return false;
        await save(latest, undoStep);
        return true;
      }),
    prepareFocus,
    consumeFocusRequest: () => patch({ focusRequest: null }),
    prepareNamedFocus: (key: string, title: string) =>
      inTurn(async (latest) => {
        const { data, occurrence } = ensureNamedFocus(latest, key, title, Date.now());
        await save(latest, data);
        prepareFocus(occurrence);
      }),
    createBackup: () => inTurn((latest) => latest),
    restoreBackup: (restored: PlanningData, categoryIdMap?: CategoryIdMap) =>
      inTurn(async (latest) => {
        const { data, result } = mergePlanningData(latest, restored, categoryIdMap);
        await save(latest, data);
        return result;
      }),
    retryStorage: () => enqueue(readAll),
    /** For whatever needs the past days too. A failure shows in `hasStorageError`. */
    loadWholePlan: () => enqueue(completePlan),
    retryReminders: synchronizeReminders,
    requestReminderPermission: requestPlanningReminderPermission,
  };
  const planning = createSignal({ ...state.get(), ...operations });
  state.subscribe(() => planning.set({ ...state.get(), ...operations }));

  return {
    planning,
    /** Loads what today shows, and keeps the reminders in step until what it answers is called. */
    start(): () => void {
      void loadToday();
      const stops = [
        subscribePlanningRemindersTrimmed((remindersTrimmed) => patch({ remindersTrimmed })),
        onAppReturn(() => void synchronizeReminders()),
      ];
      return () => stops.forEach((stop) => stop());
    },
  };
}
