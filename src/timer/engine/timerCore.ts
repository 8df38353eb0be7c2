import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { captureError } from "@/core/errors/captureError";
import { type ReadonlySignal, changeFields, createSignal } from "@/core/state/signal";
import { keepTrying, markSaved } from "@/core/storage/unsaved";
import { getAppActivity } from "@/platform/appState";
import type { KeyValueStore } from "@/platform/keyValue";
import { endingRoundSeconds, secondsUntil } from "./focusRound";
import type { FocusExtensionUndo, HeldTimer, PendingPhaseSkip } from "./heldTimer";
import { isOpenTimerFocus } from "./openTimer";
import { timerBusyUntil } from "./phaseResolution";
import { publishTimerActivity } from "./timerActivity";
import { type TimerAlerts, createNotificationContext } from "./timerAlerts";
import type { TimerClockReading } from "./timerClock";
import { countCompletedRounds } from "./timerPresentation";
import { saveTimerSession } from "./timerSession";
import {
  type TimerState,
  createCycleSettingsKey,
  createInitialState,
  isFocusCycleInProgress,
  shouldApplyRequestedSettings,
} from "./timerState";
import type { TimerView, VererazuTimerEvents, VererazuTimerOptions } from "./vererazuTimer";

export interface TimerServices {
  storage: KeyValueStore;
  alerts: TimerAlerts;
  readClock: () => TimerClockReading;
}

/** The owner's last step before a save must not keep the timer from being saved. */
const PERSIST_WAIT_MS = 1500;

export type TimerCore = ReturnType<typeof createTimerCore>;

/** What every step of the timer works on: the held cycle, its saving, its alerts and its events. */
export function createTimerCore(initialOptions: VererazuTimerOptions, services: TimerServices) {
  let held: HeldTimer = {
    state: createInitialState(initialOptions.settings),
    settings: initialOptions.settings,
    endsAt: null,
    startedAt: null,
    cycleSeed: null,
  };
  let isReady = false;
  let hasRestoreError = false;
  let alertRequests = 0;
  const time = createSignal(held.state);
  const view = createSignal(createView());

  const core = {
    time: time as ReadonlySignal<TimerState>,
    view: view as ReadonlySignal<TimerView>,
    services,
    options: initialOptions,
    /** Stays set until the app is back in front and has caught up. */
    inBackground: false,
    pendingSkip: null as PendingPhaseSkip | null,
    extensionUndo: null as FocusExtensionUndo | null,
    extensionCount: 0,

    get held() {
      return held;
    },
    get isReady() {
      return isReady;
    },
    isOpenTimer: () => held.settings.timerKind === "open",
    isOpenFocus: () => isOpenTimerFocus(held.state, held.settings),
    /** What a countdown has left at this moment. */
    secondsLeft: () =>
      held.state.status === "running" && held.endsAt !== null
        ? secondsUntil(held.endsAt, Date.now())
        : held.state.remainingSeconds,
    focusedSeconds: () =>
      endingRoundSeconds(held.state, core.isOpenTimer(), Date.now(), held.startedAt, held.endsAt),
    isInFront: () => !core.inBackground && getAppActivity() === "active",

    /** Every step but a tick goes through here. */
    change(next: Partial<HeldTimer>) {
      held = { ...held, ...next };
      time.set(held.state);
      updateView();
      if (isReady) publishActivity();
      core.onChange();
    },
    /** Lets the ticking follow. */
    onChange() {},

    /** A tick: only what shows the time hears of it. */
    showSeconds(seconds: Partial<Pick<TimerState, "remainingSeconds" | "elapsedSeconds">>) {
      held = { ...held, state: { ...held.state, ...seconds } };
      time.set(held.state);
    },

    setRestored() {
      isReady = true;
      core.change({});
    },
    setRestoreError(failed: boolean) {
      hasRestoreError = failed;
      updateView();
    },

    /** New settings wait until no cycle is under way. */
    applyRequestedSettings() {
      const { settings } = core.options;
      if (!shouldApplyRequestedSettings(held.state, held.settings, settings)) return;
      core.change({ settings, state: createInitialState(settings) });
    },

    emit<K extends keyof VererazuTimerEvents>(
      event: K,
      ...args: Parameters<NonNullable<VererazuTimerEvents[K]>>
    ) {
      try {
        (core.options[event] as ((...values: typeof args) => void) | undefined)?.(...args);
      } catch (error) {
        captureError(error, {
          operation: `vererazu.timer.${event}`,
          safeMessage: "A listener of the timer failed",
        });
      }
    },

    /** A checkpoint: what was focused so far survives whatever happens next. */
    reportProgress() {
      if (held.state.phase !== "focus" || held.state.status === "idle") return;
      core.emit("onFocusSessionProgress", core.focusedSeconds(), true);
    },

    /** With every shown second; the owner decides when to write it. */
    reportTick() {
      const undo = core.extensionUndo;
      // A round that is taken up by mistake and put back must leave no seconds behind.
      const mayBePutBack = undo?.source === "completedFocus" && undo.expiresAt >= Date.now();
      if (held.state.phase !== "focus" || mayBePutBack) return;
      core.emit("onFocusSessionProgress", core.focusedSeconds(), false);
    },

    /** Called in the same go as the step's events, so that what the owner makes of them is in the same write. */
    async save() {
      const store = () => saveTimerSession(createRecord(), services.storage, prepareOwner());
      try {
        await store();
        markSaved("timer");
      } catch (error) {
        keepTrying("timer", store);
        captureError(error, {
          operation: "vererazu.timer.save",
          safeMessage: "The timer session could not be saved",
        });
      }
    },

    /** Starts an alert operation; the timer goes on without it. */
    async alert<K extends keyof TimerAlerts>(operation: K, ...args: Parameters<TimerAlerts[K]>) {
      alertRequests += 1;
      try {
        await (services.alerts[operation] as (...values: typeof args) => Promise<unknown>)(...args);
      } catch (error) {
        captureError(error, {
          operation: `vererazu.timer.${operation}`,
          safeMessage: "An alert of the timer failed",
        });
      }
    },
    context: () => createNotificationContext(held, core.options),

    /** Announces the end of the running phase and what follows it. */
    arm(how: "begin" | "restore") {
      const { startedAt, endsAt, settings } = held;
      if (held.state.status !== "running") return;
      if (core.isOpenFocus()) {
        if (startedAt === null) return;
        const suggestAt = startedAt + settings.focusMinutes * 60_000;
        void core.alert(
          `${how}OpenTimerNotificationsAsync`,
          suggestAt,
          settings.longBreakMinutes,
          core.context(),
        );
      } else if (endsAt !== null) {
        void core.alert(`${how}TimerNotificationsAsync`, endsAt, core.context());
      }
    },
    /** Arms once the old alerts are gone, unless something newer was asked for meanwhile. */
    async armAfter(clearing: "clearTimerNotificationsAsync" | "clearTimerNotificationRequestsAsync") {
      const cleared = core.alert(clearing);
      const request = alertRequests;
      await cleared;
      if (request === alertRequests) core.arm("begin");
    },
  };
  return core;

  function createView(): TimerView {
    const { remainingSeconds: _remaining, elapsedSeconds: _elapsed, ...state } = held.state;
    return {
      ...state,
      isReady,
      hasRestoreError,
      cycleSeed: held.cycleSeed,
      completedRounds: countCompletedRounds(held.state),
      isCycleInProgress: isFocusCycleInProgress(held.state, held.settings),
      runtimeSettings: held.settings,
      phaseEndsAt: held.endsAt,
    };
  }

  function updateView() {
    changeFields(view, createView());
  }

  function publishActivity() {
    const { state, settings, endsAt, startedAt, cycleSeed } = held;
    const now = Date.now();
    const until = timerBusyUntil(state, settings, endsAt);
    publishTimerActivity({
      ready: true,
      active: state.status !== "idle" && (until === null || until > now),
      since: cycleSeed ?? startedAt ?? now,
      until,
    });
  }

  async function prepareOwner() {
    const prepare = core.options.beforeSessionPersist;
    if (!prepare) return;
    try {
      await waitForNativeOperation(prepare(), { timeoutMs: PERSIST_WAIT_MS });
    } catch {
      // Its owner reports it; the timer is saved all the same.
    }
  }

  function createRecord() {
    const { state, settings, endsAt, startedAt, cycleSeed } = { ...held, ...beforePendingSkip() };
    const settingsKey = createCycleSettingsKey(settings);
    return {
      ...state,
      cycleSeed,
      cycleSettings: settings,
      settingsKey,
      endsAt,
      startedAt,
      skippedAt: core.pendingSkip?.skippedAt,
    };
  }

  /** The owner has not heard of a skip that is not final: a new start finds what came before, and skips again. */
  function beforePendingSkip(): Partial<HeldTimer> {
    const skip = core.pendingSkip;
    if (!skip) return {};
    const { previousState: state, previousEndsAt: endsAt, previousStartedAt: startedAt, settings } = skip;
    return { state, settings, endsAt, startedAt };
  }
}
