/*
 * Runs one timer on top of a shared core: it restores the saved state, wakes up whenever the shown
 * seconds should change, and follows the app to and from the front. The seconds are worked out
 * anew from absolute start and end times at each wake-up, so a late one loses no time. Connecting,
 * or the preferences becoming ready, starts the restore; until that succeeds, ticks, activity
 * changes and alerts are held back. The operations pass the same core to functions of other
 * modules, and the core's change callback leads back to the scheduler.
 */
import type { ReadonlySignal } from "@/core/state/signal";
import { type AppActivity, getAppActivity, onAppActivityChange } from "@/platform/appState";
import { commitPendingPhaseSkip } from "./commitPendingPhaseSkip";
import {
  addRunningFocusMinutesWithUndo,
  dismissFocusExtensionUndo,
  extendCompletedFocusWithUndo,
  extendRunningFocusBySeconds,
  finishReopenedFocusEarly,
  undoFocusExtension,
} from "./focusExtension";
import { completeRunningPhase } from "./phaseCompletion";
import { skipPhase, undoPhaseSkip } from "./phaseSkip";
import { restoreTimer } from "./restoreTimer";
import { createTimerClock, msUntilNextTimerSecond } from "./timerClock";
import {
  resetTimer,
  selectFocusMinutes,
  startNextFocusRound,
  startOpenBreak,
  toggleTimer,
} from "./timerControls";
import { type TimerServices, createTimerCore } from "./timerCore";
import { type TimerState, isReadyNextFocusState } from "./timerState";
import type { TimerView, VererazuTimerOperations, VererazuTimerOptions } from "./vererazuTimer";

/** A phase's end has its own wake-up; this one only keeps a long open focus from standing still. */
const BACKGROUND_TICK_CAP_MS = 60_000;
/** Behind the front the device announces the end first: moving on withdraws what is still to ring. */
const ANNOUNCEMENT_MARGIN_MS = 2000;

/**
 * An end 30 s away gives 32 s, one 10 minutes away gives the 60 s cap, and one that passed 5 s ago
 * gives 0. An open focus has no end and gets the cap as well.
 */
function msUntilBackgroundTick(now: number, endsAt: number | null): number {
  if (endsAt === null || endsAt - now > BACKGROUND_TICK_CAP_MS) return BACKGROUND_TICK_CAP_MS;
  return Math.max(0, endsAt + ANNOUNCEMENT_MARGIN_MS - now);
}

export interface TimerEngine {
  /** Changes with every shown second. */
  time: ReadonlySignal<TimerState>;
  /** Changes when anything but the seconds did. */
  view: ReadonlySignal<TimerView>;
  operations: VererazuTimerOperations;
  setOptions(options: VererazuTimerOptions): void;
  /** Restores the saved timer and keeps it running until the returned function is called. */
  connect(): () => void;
}

export function createTimerEngine(
  initialOptions: VererazuTimerOptions,
  services: TimerServices,
): TimerEngine {
  const core = createTimerCore(initialOptions, services);
  // Pairs the wall clock with a second clock at the start; checkClock later compares new pairs
  // with this one to find out how far the wall clock was moved.
  const clock = createTimerClock(Date.now(), services.readClock().time);
  let isConnected = false;
  // Numbers each restore, so that one still waiting can tell that a disconnect has made it
  // obsolete.
  let restoreAttempt = 0;
  let isRestoring = false;
  let wakeUp: ReturnType<typeof setTimeout> | undefined;

  async function restore() {
    // Connecting and the preferences becoming ready can happen in either order; whichever comes
    // second gets past this line. A retry during a running restore does nothing.
    if (!isConnected || core.isReady || isRestoring || !core.options.isPreferencesReady) return;
    restoreAttempt += 1;
    const attempt = restoreAttempt;
    isRestoring = true;
    const restored = await restoreTimer(core, () => attempt !== restoreAttempt);
    // An outdated attempt has to leave before the next line, or it would clear the flag of a newer
    // restore that is still running.
    if (attempt !== restoreAttempt) return;
    isRestoring = false;
    if (restored) begin();
  }

  // The core is marked as restored first, because followActivity and schedule return early while
  // it is not ready.
  function begin() {
    core.setRestored();
    core.applyRequestedSettings();
    if (getAppActivity() === "active") {
      void core.alert("dismissRunningTimerNotificationAsync");
      syncAlerts();
      cancelLeftoverAlerts();
    } else {
      // syncAlerts may clear notifications, so it runs before followActivity asks for those that
      // belong to an app behind the front.
      syncAlerts();
      cancelLeftoverAlerts();
      followActivity(getAppActivity());
    }
    schedule();
  }

  /** Wakes up on the next whole second of the phase, or behind the front just after its end. */
  function schedule() {
    // Keeps at most one wake-up pending, so this may be called as often as the state changes.
    clearTimeout(wakeUp);
    const { state, endsAt, startedAt } = core.held;
    if (!isConnected || !core.isReady || state.status !== "running") return;
    const now = Date.now();
    const delay =
      getAppActivity() === "background"
        ? msUntilBackgroundTick(now, endsAt)
        : msUntilNextTimerSecond(now, { endsAt, startedAt });
    // The tick may already have scheduled through core.onChange; the call after it then just
    // replaces that wake-up. When the tick changed nothing, this call alone keeps the chain going.
    wakeUp = setTimeout(() => {
      tick();
      schedule();
    }, delay);
  }

  function tick() {
    // Has to come before the held times are read, since it may move them.
    checkClock();
    const { state, endsAt, startedAt } = core.held;
    if (state.status !== "running") return;
    if (core.isOpenFocus()) {
      const elapsedSeconds = core.focusedSeconds();
      if (startedAt === null || elapsedSeconds === state.elapsedSeconds) return;
      core.showSeconds({ elapsedSeconds });
      core.reportTick();
    } else if (endsAt !== null) {
      const remainingSeconds = core.secondsLeft();
      if (remainingSeconds === 0) completeRunningPhase(core);
      else if (remainingSeconds !== state.remainingSeconds) {
        core.showSeconds({ remainingSeconds });
        core.reportTick();
      }
    }
  }

  /** When the device's time is changed, every held time moves with it, so that a phase keeps its length. */
  function checkClock() {
    // With the clock put forward by an hour, jump is 3,600,000 and endsAt moves by as much, so the
    // seconds left stay the same.
    const reading = services.readClock();
    const now = Date.now();
    if (!reading.continuous && !core.isInFront()) {
      // This clock may have stood still while the app was away.
      clock.reset(now, reading.time);
      return;
    }
    const jump = Math.round(clock.read(now, reading.time));
    if (jump === 0 || !core.isReady) return;
    const move = (time: number | null) => (time === null ? null : time + jump);
    const { pendingSkip: skip, extensionUndo: undo } = core;
    // The times kept for an undo are absolute too; left unmoved, an undone skip would go on with
    // an end from the old clock.
    if (skip) {
      skip.skippedAt += jump;
      skip.previousEndsAt = move(skip.previousEndsAt);
      skip.previousStartedAt = move(skip.previousStartedAt);
    }
    if (undo) {
      undo.expiresAt += jump;
      if (undo.source === "completedFocus") undo.previousEndsAt = move(undo.previousEndsAt);
    }
    core.change({ endsAt: move(core.held.endsAt), startedAt: move(core.held.startedAt) });
    // The alerts were set for the old end and the saved record holds the old times, so both are
    // renewed.
    core.arm("restore");
    void core.save();
  }

  function followActivity(activity: AppActivity) {
    if (!core.isReady) return;
    if (activity === "active") returnToFront();
    else leaveFront();
    // Read only after the switch above, whose tick may just have completed a phase.
    if (isReadyNextFocusState(core.held.state, core.held.settings)) {
      const show =
        activity === "active" ? "syncReadyFocusLiveStatusAsync" : "showReadyFocusNotificationAsync";
      void core.alert(show, core.context());
    }
    schedule();
  }

  function returnToFront() {
    // Still marked as away, so that what ended meanwhile stays silent.
    tick();
    core.inBackground = false;
    void core.alert("dismissRunningTimerNotificationAsync");
    if (!core.isOpenFocus()) core.arm("restore");
    cancelLeftoverAlerts();
  }

  // The order matters: marked as away first, then the open skip made final, then the seconds
  // brought up to date, and only then saved and shown. The held state is read after all that
  // because the earlier steps can replace it.
  function leaveFront() {
    core.inBackground = true;
    // The app may not live to make it final later, and its owner would never hear of it.
    if (getAppActivity() === "background") commitPendingPhaseSkip(core);
    tick();
    void core.save();
    core.reportProgress();
    const { state, settings, endsAt, startedAt } = core.held;
    if (state.status === "paused") void core.alert("showPausedTimerNotificationAsync", core.context());
    if (state.status !== "running") return;
    if (core.isOpenFocus() && startedAt !== null) {
      // The second time is the moment the planned focus length is reached: a start at 08:00 with
      // 25 minutes gives 08:25, though the count goes on past it.
      void core.alert(
        "showRunningOpenTimerNotificationAsync",
        state.elapsedSeconds,
        startedAt + settings.focusMinutes * 60_000,
        settings.longBreakMinutes,
        core.context(),
      );
    } else if (endsAt !== null) {
      void core.alert("showRunningTimerNotificationAsync", endsAt, state.remainingSeconds, core.context());
    }
  }

  function cancelLeftoverAlerts() {
    if (core.held.state.status !== "running") void core.alert("cancelLeftoverTimerAlertsAsync");
  }

  /** What shows outside the app, after one of its switches was moved. */
  function syncAlerts() {
    const { notificationsEnabled, liveStatusEnabled } = core.options;
    const { state, settings } = core.held;
    if (!notificationsEnabled && !liveStatusEnabled) {
      void core.alert("clearTimerNotificationsAsync");
      return;
    }
    // With only the notifications off, their requests go, but the live status is still brought up
    // to date below.
    if (!notificationsEnabled) void core.alert("clearTimerNotificationRequestsAsync");
    if (state.status === "running") core.arm("restore");
    else if (state.status === "paused") void core.alert("syncPausedTimerLiveStatusAsync", core.context());
    else if (isReadyNextFocusState(state, settings)) {
      void core.alert("syncReadyFocusLiveStatusAsync", core.context());
    } else void core.alert("endRunningTimerLiveStatusAsync");
  }

  // A change of state can move or remove the end, so the pending wake-up is worked out again.
  core.onChange = schedule;

  return {
    time: core.time,
    view: core.view,
    setOptions(options) {
      const previous = core.options;
      // Stored before restore is called, which reads isPreferencesReady from these options.
      core.options = options;
      if (options.isPreferencesReady && !previous.isPreferencesReady) void restore();
      if (!core.isReady) return;
      // Compared by identity: a new object with equal values counts as a change. Before the
      // restore nothing is applied here, as begin does it.
      if (options.settings !== previous.settings) core.applyRequestedSettings();
      const switched =
        options.notificationsEnabled !== previous.notificationsEnabled ||
        options.liveStatusEnabled !== previous.liveStatusEnabled ||
        options.timerFocusAlertsEnabled !== previous.timerFocusAlertsEnabled;
      if (switched) syncAlerts();
    },
    connect() {
      isConnected = true;
      const unsubscribe = onAppActivityChange(followActivity);
      // After a reconnect the core is already restored, so catching up with the time and the
      // current activity is enough.
      if (core.isReady) followActivity(getAppActivity());
      else void restore();
      return () => {
        unsubscribe();
        isConnected = false;
        // Frees the way for a restore by the next connect, while the raised number below makes the
        // one still waiting drop its result.
        isRestoring = false;
        restoreAttempt += 1;
        clearTimeout(wakeUp);
      };
    },
    operations: {
      retryRestore: () => void restore(),
      selectFocusMinutes: (minutes) => selectFocusMinutes(core, minutes),
      toggleTimer: () => toggleTimer(core),
      startNextFocusRound: () => startNextFocusRound(core),
      skipPhase: () => skipPhase(core),
      undoPhaseSkip: () => undoPhaseSkip(core),
      commitPendingPhaseSkip: () => commitPendingPhaseSkip(core),
      extendCompletedFocusWithUndo: (minutes) => extendCompletedFocusWithUndo(core, minutes),
      addRunningFocusMinutesWithUndo: (minutes) => addRunningFocusMinutesWithUndo(core, minutes),
      extendRunningFocusBySeconds: (seconds) => extendRunningFocusBySeconds(core, seconds),
      finishReopenedFocusEarly: () => finishReopenedFocusEarly(core),
      undoFocusExtension: (id) => undoFocusExtension(core, id),
      dismissFocusExtensionUndo: (id) => dismissFocusExtensionUndo(core, id),
      startOpenBreak: (minutes, autoStart) => startOpenBreak(core, minutes, autoStart),
      resetTimer: () => resetTimer(core),
    },
  };
}
