/** Devices for unit tests: each keeps its own storage, and every start loads the app's real stores anew. */
import type { BackupStores } from "@/account/backup/backupStores";
import type { Account } from "@/account/store/account";
import { backupAtmosphereOf } from "@/shell/backupAtmosphereOf";
import { standInSettings } from "../servers/standInForEachTest";

export type TestDevice = ReturnType<typeof newDevice>;
export type TestApp = Awaited<ReturnType<typeof startStores>>;

// Each device's files are cleared away when the process ends.
process.setMaxListeners(0);

/**
 * The stop functions of apps that still run. A test may leave its apps running, as the hook below
 * ends them.
 */
const running = new Set<() => void>();
afterEach(() => running.forEach((stop) => stop()));

/**
 * Checks at once and then about every 2 ms, for up to 15 seconds. The condition has to be
 * synchronous, since a promise would count as true. The error prints the function's source, which
 * tells which wait failed.
 */
export async function until(holds: () => unknown): Promise<void> {
  const end = performance.now() + 15_000;
  while (!holds()) {
    if (performance.now() > end) throw new Error(`${holds} does not come true`);
    await new Promise((resolve) => setTimeout(resolve, 2));
  }
}

export function newDevice() {
  // Without the reset, a second device would get the first one's storage modules from the registry
  // and share its data.
  jest.resetModules();
  const storage = {
    keyValue: jest.requireActual<typeof import("@/platform/keyValue.fake")>("@/platform/keyValue"),
    secureStore: jest.requireActual<typeof import("@/platform/secureStore.fake")>("@/platform/secureStore"),
    database: jest.requireActual("@/platform/database"),
    files: jest.requireActual("@/platform/files"),
  };
  let app: TestApp | undefined;
  return {
    ...storage,
    /** Ends the app if it runs. */
    async start(): Promise<TestApp> {
      // The old app ends before the new one loads, so two apps of one device never write to its
      // storage together.
      app?.stop();
      jest.resetModules();
      // The registry is empty now, so the stores load anew but find this device's kept storage
      // under the usual paths. doMock is not hoisted, unlike jest.mock, and can therefore use the
      // loop's values.
      for (const [name, kept] of Object.entries(storage)) jest.doMock(`@/platform/${name}`, () => kept);
      jest.doMock("@/core/settings", () => standInSettings);
      return (app = await startStores());
    },
  };
}

/**
 * Uses require instead of imports, because the modules must be evaluated after start() has reset
 * the registry and set the mocks.
 */
async function startStores() {
  // All at once: the next device's start replaces the registry.
  const own = {
    ...(require("@/account/backup/backupPipeline") as typeof import("@/account/backup/backupPipeline")),
    ...(require("@/account/backup/portableSnapshot") as typeof import("@/account/backup/portableSnapshot")),
    ...(require("@/account/store/accountStore") as typeof import("@/account/store/accountStore")),
    ...(require("@/cards/images/cardImages") as typeof import("@/cards/images/cardImages")),
    ...(require("@/companion/wallet/accountWalletScope") as typeof import("@/companion/wallet/accountWalletScope")),
    ...(require("@/core/state/signal") as typeof import("@/core/state/signal")),
    ...(require("@/platform/appState") as typeof import("@/platform/appState.fake")),
    ...(require("@/platform/authSession") as typeof import("@/platform/authSession.fake")),
    ...(require("@/platform/googleSignIn") as typeof import("@/platform/googleSignIn.fake")),
  };
  const sessions: import("@/intentions/store/intentions").IntentionsStore =
    require("@/intentions/store/intentionsStore").createIntentionsStore(
      require("@/intentions/database/createIntentionRepository").createIntentionRepository(),
    );
  const plan: import("@/planning/planningStore").PlanningStore =
    require("@/planning/planningStore").createPlanningStore(
      require("@/planning/storage/planningRepository").createPlanningRepository(),
    );
  const cardsStore: import("@/cards/store/cardsStore").CardsStore =
    require("@/cards/store/cardsStore").createCardsStore();
  const settings = require("@/core/preferences/appPreferences").createAppPreferences(
    require("@/timer/alerts/preferencesServices").preferencesServices,
  );
  const routine = require("@/habits/store/habitsStore").createHabitsStore();
  const lessons = require("@/guided/progress/learningStore").createLearningStore();
  const scene = require("@/home/atmospheres/focusAtmosphereStore").createFocusAtmosphereStore();
  // Each start() returns the function that ends that store. The lessons store is not among them;
  // it is only loaded.
  const stops = [sessions, plan, cardsStore, settings, routine, scene].map((store) => store.start());
  // Neither load is awaited here: the wait below covers both through their ready flags.
  void lessons.load();
  void plan.planning.get().loadWholePlan();

  const intentions = sessions.intentions.get;
  const planning = plan.planning.get;
  // These are getters, not values, so each call reads the present state. They are called without
  // their signal.
  const [preferences, habits, learning, atmosphere] = [
    settings.preferences,
    routine.habits,
    lessons.learning,
    scene.state,
  ].map((signal) => signal.get);
  // describe() copies members out of the states, so it must not run before all of them are ready.
  await until(
    () =>
      [intentions(), planning(), atmosphere()].every((store) => store.isReady) &&
      preferences().isPreferencesReady &&
      habits().ready &&
      learning().ready,
  );
  // The parts are a copy from the moment of the call, while isFocusing asks the store each time.
  // Planning and habits both name their functions createBackup and restoreBackup, so they get
  // names of their own here; spread like the others, one would overwrite the other.
  const describe = (): BackupStores => ({
    areReady: true,
    unreadable: [],
    isFocusing: () => intentions().getActiveSession() !== null,
    parts: {
      ...intentions(),
      ...preferences(),
      ...learning(),
      ...backupAtmosphereOf(atmosphere()),
      createPlanningBackup: planning().createBackup,
      restorePlanningBackup: planning().restoreBackup,
      createHabitsBackup: habits().createBackup,
      restoreHabitsBackup: habits().restoreBackup,
      cardsBackup: cardsStore.cards.get(),
    },
  });
  const stores = own.createSignal(describe());
  // A change of the atmosphere replaces the whole description, and with it the other parts are
  // read again.
  scene.state.subscribe(() => stores.set(describe()));

  const accountStore = own.createAccountStore(stores);
  stops.push(accountStore.start());
  const account: () => Account = accountStore.account.get;
  // Resolves at once if the account is idle at the first check, so the work to wait for must have
  // begun before the call.
  const settled = () => until(() => account().ready && account().status === "idle");
  function stop() {
    // delete() is true only the first time, so a second call, by a restart or the hook, does
    // nothing.
    if (running.delete(stop)) stops.forEach((end) => end());
  }
  // Registered before the wait, so that an account that never settles is still stopped after the
  // test.
  running.add(stop);
  await settled();

  return {
    ...own,
    stores,
    pipeline: own.createBackupPipeline(stores),
    intentions,
    planning,
    cards: cardsStore.cards.get,
    habits: routine.habits,
    account,
    stop,
    /** Only for the app that was started last. */
    async signIn(person = "salma") {
      // The answer has to lie ready before signIn asks the dialog for it.
      own.googleDialog.result = { type: "success", idToken: `google:${person}` };
      await account().signIn("google");
      await settled();
    },
    /** Goes to the background and returns; waits for what each of the two begins. */
    async leave() {
      own.moveApp("background");
      // Waits in between, so that work begun by leaving has ended before the return begins its
      // own.
      await settled();
      own.moveApp("active");
      await settled();
    },
  };
}
