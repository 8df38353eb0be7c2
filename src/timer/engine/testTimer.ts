/*
 * Simulates a phone on which the real timer engine runs, for tests with fake Jest timers.
 * createPhone holds what outlives the app, namely storage, clocks, recorded events and alerts,
 * while open builds a new engine on top of it and kill ends that one. A test must call open before
 * it uses timer, view, state or engine. Phones still open after a test are ended here, so their
 * engines do not reach into the next one.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { moveApp } from "@/platform/appState.fake";
import { createMemoryKeyValueStore, type MemoryKeyValueStore } from "@/platform/keyValue.fake";
import type { TimerAlerts } from "./timerAlerts";
import type { TimerServices } from "./timerCore";
import { type TimerEngine, createTimerEngine } from "./timerEngine";
import type { VererazuTimerEvents, VererazuTimerOptions } from "./vererazuTimer";

export const MINUTE = 60_000;

/**
 * One tuple for each event, its name followed by its arguments, such as ["onFocusSessionStarted",
 * 1500, true]. The -? keeps undefined out of the union although the handlers are optional.
 */
type Event = {
  [K in keyof VererazuTimerEvents]-?: [K, ...Parameters<NonNullable<VererazuTimerEvents[K]>>];
}[keyof VererazuTimerEvents];

const running = new Set<() => void>();
afterEach(() => {
  // Loops over a copy because each endProcess removes itself from the set.
  for (const endProcess of [...running]) endProcess();
});

/** A phone: storage, clocks and pending alerts outlive the app, which can be killed and opened again. */
export function createPhone(
  changes: Partial<VererazuTimerOptions> = {},
  realAlerts?: TimerAlerts,
  sharedStorage?: MemoryKeyValueStore,
) {
  const storage = sharedStorage ?? createMemoryKeyValueStore();
  const events: Event[] = [];
  const shownSeconds: number[] = [];
  let sleptMs = 0;
  let engine: TimerEngine | null = null;
  let endProcess = () => {};
  let options: VererazuTimerOptions = {
    settings: createVererazuSettings("balanced"),
    isPreferencesReady: true,
    notificationsEnabled: true,
    liveStatusEnabled: true,
    timerFocusAlertsEnabled: true,
    gentleBreakReminderEnabled: false,
    showIntentionOnLockScreen: false,
    intention: "",
    ambientAudioMuted: false,
    ...recordEvents(events),
    ...changes,
  };
  const alerts = createAlerts();
  const services: TimerServices = {
    storage,
    alerts: realAlerts ?? alerts.operations,
    // Setting the system time does not move performance.now(), so the time slept is added by hand.
    // This clock therefore runs on through sleep but ignores setClock.
    readClock: () => ({ time: performance.now() + sleptMs, continuous: true }),
  };

  const phone = {
    services,
    get options() {
      return options;
    },
    storage,
    events,
    alerts,
    shownSeconds,
    get timer() {
      return engine!.operations;
    },
    get view() {
      return engine!.view.get();
    },
    get state() {
      return engine!.time.get();
    },
    get engine() {
      return engine!;
    },
    async open() {
      let isAlive = true;
      const opened = createTimerEngine(options, {
        ...services,
        // Records are written together only where they share one storage.
        storage: sharedStorage ?? {
          ...storage,
          // A write that comes after the kill is dropped, as a dead process could not make it.
          // Storage passed in as shared goes in unwrapped and lacks this guard.
          setItem: async (key, value) => (isAlive ? storage.setItem(key, value) : undefined),
        },
      });
      engine = opened;
      opened.time.subscribe(() => shownSeconds.push(opened.time.get().remainingSeconds));
      const disconnect = opened.connect();
      endProcess = () => {
        disconnect();
        isAlive = false;
        running.delete(endProcess);
      };
      running.add(endProcess);
      // Lets the promises and timers already due run, so the restore can get through before the
      // test goes on.
      await phone.pass(0);
    },
    /** The process is gone, without a chance to tidy up. */
    kill() {
      endProcess();
      // Resets the fake app state that outlives the engine; it comes after endProcess, so the
      // disconnected engine takes no part in it.
      moveApp("active");
    },
    setOptions(next: Partial<VererazuTimerOptions>) {
      options = { ...options, ...next };
      engine?.setOptions(options);
    },
    pass: (ms: number) => jest.advanceTimersByTimeAsync(ms),
    /** Time goes by while nothing of the app runs. */
    sleep(ms: number) {
      // Both clocks jump ahead but no timer fires, unlike in pass, where each timer due on the way
      // runs.
      sleptMs += ms;
      jest.setSystemTime(Date.now() + ms);
    },
    // Moves the wall clock alone, as when the user changes the time of the device.
    setClock: (change: number) => jest.setSystemTime(Date.now() + change),
    // Empties the same array the recorder writes to, so later events are still caught.
    takeEvents: () => events.splice(0),
    eventsNamed: (...names: Event[0][]) => events.filter(([name]) => names.includes(name)),
  };
  return phone;
}

export type Phone = ReturnType<typeof createPhone>;

function recordEvents(events: Event[]): VererazuTimerEvents {
  // The object is spread into the options, and a spread copies only keys that are listed and
  // described as enumerable. Both traps are thus needed, and configurable must be true because the
  // target itself has no such property.
  return new Proxy({} as VererazuTimerEvents, {
    ownKeys: () => EVENT_NAMES as string[],
    getOwnPropertyDescriptor: () => ({ enumerable: true, configurable: true }),
    get:
      (_, name) =>
      (...args: unknown[]) => {
        // The report of every second would bury the rest.
        if (name !== "onFocusSessionProgress" || args[1]) events.push([name, ...args] as Event);
      },
  });
}

const EVENT_NAMES: (keyof VererazuTimerEvents)[] = [
  "onFocusSessionStarted",
  "onFocusSessionProgress",
  "onFocusPaused",
  "onFocusRoundObserved",
  "onFocusRoundCompleted",
  "onFocusRoundReopened",
  "onFocusRoundReopenUndone",
  "onFocusRoundSkipped",
  "onPhaseSkipCommitted",
  "onFocusSessionAbandoned",
  "onFocusCycleCompleted",
  "onManualCycleEnded",
  "onSoundCueRequested",
  "onSoundCueCancelled",
];

/** Keeps what would still ring; like the real one it answers later, and clearing takes its time. */
function createAlerts() {
  const alerts = {
    /** The end that is announced, or null when the phone will stay silent. */
    announcedEnd: null as number | null,
    calls: [] as (keyof TimerAlerts)[],
    fail: false,
    operations: {} as TimerAlerts,
  };
  const announce = (end: number) => void (alerts.announcedEnd = end);
  const silence = () => void (alerts.announcedEnd = null);
  // What each call does to the announced end; those that do nothing leave it as it was.
  const effects: Record<keyof TimerAlerts, (end: number) => void> = {
    beginTimerNotificationsAsync: announce,
    restoreTimerNotificationsAsync: announce,
    showRunningTimerNotificationAsync: announce,
    beginOpenTimerNotificationsAsync: announce,
    restoreOpenTimerNotificationsAsync: announce,
    // Its first argument is the elapsed seconds, not an end, so it must not be announced.
    showRunningOpenTimerNotificationAsync: () => {},
    clearTimerNotificationsAsync: silence,
    clearTimerNotificationRequestsAsync: silence,
    cancelLeftoverTimerAlertsAsync: silence,
    dismissRunningTimerNotificationAsync: () => {},
    syncPausedTimerLiveStatusAsync: () => {},
    showPausedTimerNotificationAsync: () => {},
    syncReadyFocusLiveStatusAsync: () => {},
    showReadyFocusNotificationAsync: () => {},
    endRunningTimerLiveStatusAsync: () => {},
  };
  let last: Promise<unknown> = Promise.resolve();
  for (const name of Object.keys(effects) as (keyof TimerAlerts)[]) {
    // The call is noted at once, but its effect waits for the one before and then another 20 ms:
    // two calls in a row take effect after 20 and 40 ms, in that order. With fail set it throws
    // right away instead of rejecting.
    (alerts.operations as unknown as Record<string, (end: number) => Promise<void>>)[name] = (end) => {
      if (alerts.fail) throw new Error("No notifications here");
      alerts.calls.push(name);
      const job = last.then(async () => {
        await new Promise((resolve) => setTimeout(resolve, 20));
        effects[name](end);
      });
      last = job;
      return job;
    };
  }
  return alerts;
}
