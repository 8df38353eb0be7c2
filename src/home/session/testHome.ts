import type { FocusCompanionHandle } from "@/companion/focus/useFocusCompanion";
import { createVererazuSettings, type VererazuSettings } from "@/core/preferences/timerSettings";
import { createGrowthStore, flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import { createIntentionsStore } from "@/intentions/store/intentionsStore";
import { planningForFocus } from "@/planning/planningForFocus";
import { createPlanningStore } from "@/planning/planningStore";
import { createPlanningRepository } from "@/planning/storage/planningRepository";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createThoughtVaultStore } from "@/readiness/vault/thoughtVaultStore";
import { createPhone, MINUTE } from "@/timer/engine/testTimer";
import { createFocusPlanningSync } from "@/timer/session/focusPlanningSync";
import { createCycleSummaryStore } from "./cycleSummaryStore";
import { createFinale } from "./finale";
import { createFocusRecords } from "./focusRecords";
import { createFocusStart } from "./focusStart";
import type { HomeApp } from "./homeApp";
import { createIntentionDraft } from "./intentionDraft";
import { createMissedEndOffer } from "./missedEnd";
import { createSessionControl } from "./sessionControl";

export { MINUTE };

let stopStore = () => {};

beforeEach(() => {
  jest.useFakeTimers({ now: new Date("2026-03-02T09:00") });
  jest.spyOn(console, "warn").mockImplementation(() => undefined);
});
afterEach(async () => {
  stopStore();
  jest.useRealTimers();
  // The last writes have to arrive.
  await new Promise((resolve) => setTimeout(resolve, 10));
  resetDatabases();
  keyValueStore.reset();
});

/** The home screen without its drawing: the real timer, the real records, and what ties them together. */
export async function openHome(settings: Partial<VererazuSettings> = {}) {
  await readGarden();
  let store = openStore();
  const plan = createPlanningStore(createPlanningRepository()).planning;
  await plan.get().retryStorage();
  const planning = planningForFocus(true, plan.get());
  const planningSync = createFocusPlanningSync();
  planningSync.setPlanning(planning);
  const vault = createThoughtVaultStore({
    storage: keyValueStore,
    notification: { schedule: async () => false, cancel: async () => true },
    now: () => Date.now(),
    getPlanning: () => null,
  });
  vault.actions.retryLoad();
  const overrides: Partial<HomeApp["intentions"]> = {};

  const app: HomeApp = {
    isFocused: true,
    get timer() {
      return { ...phone.view, ...phone.timer, time: phone.engine.time, view: phone.engine.view };
    },
    get intentions() {
      return { ...store.intentions.get(), ...overrides };
    },
    preferences: {
      timerAlertMode: "standard",
      timerAlertsConfigured: true,
      configureTimerAlerts: jest.fn(async () => ({
        alarmAudioAudible: null,
        focusAlertPermission: "granted" as const,
        notificationPermission: "granted" as const,
      })),
      prepareTimerNotificationsForStart: jest.fn(async () => "skipped" as const),
      recordCompletedFocusRoundForReminder: jest.fn(),
    },
    alertRepair: { reason: null, repair: jest.fn(async () => "settled" as const) },
    completion: {
      isBusy: () => false,
      async complete(review) {
        await planningSync.flushIfOpen();
        await planningSync.completeLinkedIntention(review.pathId);
        return app.intentions.completePendingIntentionReview(review);
      },
    },
    planning,
    planningSync,
    thoughts: vault.actions,
    focusDisplay: { isFocusSessionMinimized: false, minimizeFocusSession: jest.fn() },
    noteProtectedFocusRoundCompleted: jest.fn(),
    companion: { current: null as FocusCompanionHandle | null },
  };
  const latest = { get: () => app };
  function createStores() {
    const draft = createIntentionDraft(store.activeSession.get()?.originalText ?? "");
    const summaries = createCycleSummaryStore(latest, draft);
    const control = createSessionControl(latest, summaries);
    const missedEnd = createMissedEndOffer(latest);
    const notices = { noteMissedEnd: missedEnd.note, closeSkip: control.closeSkip };
    return {
      draft,
      missedEnd,
      summaries,
      records: createFocusRecords(latest, draft, summaries, notices, createFinale()),
      starting: createFocusStart(latest, summaries),
      control,
    };
  }
  const stores = createStores();
  const phone = createPhone(
    {
      settings: { ...createVererazuSettings("balanced"), ...settings },
      ...stores.records.events,
      beforeSessionPersist: flushGrowth,
    },
    undefined,
    keyValueStore,
  );
  await phone.open();
  await phone.pass(100);

  const home = {
    vault,
    ...stores,
    app,
    /** Operations of the records that behave otherwise. */
    overrides,
    phone,
    plan,
    flowers: () => getGrowthSnapshot().state.plants,
    summary: () => home.summaries.state.get().summary,
    async close() {
      phone.kill();
      stopStore();
      await phone.pass(50);
    },
    /** The app ends without a word and is opened again after a while. */
    async reopenAfter(ms: number, meanwhile?: () => void) {
      await home.close();
      meanwhile?.();
      phone.sleep(ms);
      await readGarden();
      store = openStore();
      await phone.pass(100);
      Object.assign(home, createStores());
      phone.setOptions(home.records.events);
      while (!home.records.cycle.isReady.get()) await phone.pass(1);
      await phone.open();
      await home.summaries.restore();
    },
    /** Focuses under this intention from now on. */
    async start(text: string) {
      home.draft.write(text);
      phone.timer.toggleTimer();
      await phone.pass(0);
    },
    async readSessions(
      columns = "original_text AS text, actual_duration_seconds AS seconds, status",
    ): Promise<unknown[]> {
      await phone.pass(50);
      const database = await openDatabase("intentions-v1.db");
      return database.all(`SELECT ${columns} FROM sessions ORDER BY started_at`);
    },
  };
  return home;
}

/** The app's one garden outlives a test and a restart: it is given what a new start would read. */
async function readGarden() {
  const fresh = createGrowthStore(keyValueStore);
  await fresh.flushGrowth();
  updateGrowth(() => fresh.getGrowthSnapshot().state);
  await flushGrowth();
}

function openStore() {
  const store = createIntentionsStore(createIntentionRepository());
  store.setPreferences({ cloudAnalysis: null, weekStartDay: 0 });
  stopStore = store.start();
  return store;
}

export type TestHome = Awaited<ReturnType<typeof openHome>>;
