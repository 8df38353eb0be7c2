/*
 * Carries out what the user does to the timer by hand: setting the length, starting, pausing,
 * going on to the next round, taking a break from an open focus and ending the session. Each
 * exported step returns before it touches the timer while core.isReady is false, and commits a
 * pending skip before it reads core.held. It then replaces the held state through core.change and
 * emits its events; steps that start or stop something also save and renew the alerts. Focused
 * seconds are read before the change, because the change replaces the times they are counted from.
 */
import { clamp } from "@/core/clamp";
import {
  focusRoundLaunchFeedback,
  lightImpactFeedback,
  longBreakStartFeedback,
  neutralCancellationFeedback,
} from "@/core/kit/hapticFeedback";
import { MAX_TIMER_MINUTES } from "@/core/preferences/timerSettings";
import { getAppActivity } from "@/platform/appState";
import { commitPendingPhaseSkip } from "./commitPendingPhaseSkip";
import { endingRoundSeconds, isCancelledStart } from "./focusRound";
import { startOpenTimerBreak } from "./openTimer";
import { completeRunningPhase } from "./phaseCompletion";
import type { TimerCore } from "./timerCore";
import {
  MIN_TIMER_MINUTES,
  createCycleSettingsKey,
  createInitialState,
  getPhaseDurationSeconds,
  isFocusCycleInProgress,
  isReadyNextFocusState,
} from "./timerState";

/**
 * Ignored for an open timer and while a cycle is in progress, so the length cannot change under a
 * started round.
 */
export function selectFocusMinutes(core: TimerCore, minutes: number): void {
  if (!core.isReady || !Number.isFinite(minutes)) return;
  commitPendingPhaseSkip(core);
  const { state, settings } = core.held;
  if (core.isOpenTimer() || isFocusCycleInProgress(state, settings)) return;
  // A plan's own length may lie outside the dial's marks.
  const selected =
    minutes === settings.focusMinutes
      ? minutes
      : clamp(Math.round(minutes), MIN_TIMER_MINUTES, MAX_TIMER_MINUTES);
  if (selected !== state.selectedFocusMinutes) core.change({ state: createInitialState(settings, selected) });
}

/**
 * A pending skip is committed first, so the status tested below is the one it leaves behind.
 */
export function toggleTimer(core: TimerCore): void {
  if (!core.isReady) return;
  commitPendingPhaseSkip(core);
  core.emit("onSoundCueCancelled");
  if (core.held.state.status === "running") pause(core);
  else start(core);
}

function pause(core: TimerCore): void {
  const { state, cycleSeed } = core.held;
  const remainingSeconds = core.secondsLeft();
  // A countdown can reach 0 before its end has been handled. It is then completed, since a pause
  // would hold a phase with nothing left.
  if (!core.isOpenFocus() && remainingSeconds === 0) {
    completeRunningPhase(core);
    return;
  }
  const focused = core.focusedSeconds();
  // An open focus stores its counted seconds, because start() works out the new startedAt from
  // them.
  const elapsedSeconds = core.isOpenFocus() ? focused : state.elapsedSeconds;
  core.change({
    state: { ...state, elapsedSeconds, remainingSeconds, status: "paused" },
    endsAt: null,
    startedAt: null,
  });
  if (state.phase === "focus") {
    core.emit("onFocusSessionProgress", focused, true);
    core.emit("onFocusPaused", { cycleSeed, round: state.currentRound, reopened: state.reopenedFocusRound });
  }
  void core.save();
  void core.alert("clearTimerNotificationRequestsAsync");
  void core.alert("syncPausedTimerLiveStatusAsync", core.context());
  lightImpactFeedback();
}

function start(core: TimerCore): void {
  const { state, settings, cycleSeed } = core.held;
  const now = Date.now();
  const isIdle = state.status === "idle";
  const startsRound = isIdle && state.phase === "focus";
  const continuing = isFocusCycleInProgress(state, settings);
  // The first round gives the cycle a new seed. Later rounds and resumed phases keep the old one,
  // which ties their events together.
  const seed = startsRound && !continuing ? now : cycleSeed;

  if (core.isOpenFocus()) {
    // The start is set back by what was already counted: after 90 seconds startedAt is now -
    // 90,000, so the count goes on from 90.
    core.change({
      state: { ...state, status: "running" },
      startedAt: now - state.elapsedSeconds * 1000,
      cycleSeed: seed,
    });
  } else {
    // With 0 seconds left the phase gets its full length; otherwise its end would be this very
    // moment.
    const remainingSeconds =
      state.remainingSeconds > 0
        ? state.remainingSeconds
        : getPhaseDurationSeconds(state.phase, state.selectedFocusMinutes, settings);
    core.change({
      state: { ...state, remainingSeconds, status: "running" },
      endsAt: now + remainingSeconds * 1000,
      cycleSeed: seed,
    });
  }
  if (startsRound) core.emit("onFocusSessionStarted", state.phaseDurationSeconds, continuing);
  // arm() reads status and times from core.held, so it has to come after the change.
  core.arm("begin");
  void core.save();

  if (startsRound) focusRoundLaunchFeedback();
  else if (isIdle && state.phase === "longBreak") longBreakStartFeedback();
  else lightImpactFeedback();
}

/** Only for a cycle that waits for its next round. */
export function startNextFocusRound(core: TimerCore): boolean {
  if (!core.isReady) return false;
  commitPendingPhaseSkip(core);
  const { state, settings } = core.held;
  if (!isReadyNextFocusState(state, settings)) return false;
  core.emit("onSoundCueCancelled");
  const now = Date.now();
  const isOpen = core.isOpenTimer();
  // No cycleSeed is passed, so the round stays in the cycle that was waiting for it.
  core.change({
    state: { ...state, elapsedSeconds: 0, status: "running" },
    endsAt: isOpen ? null : now + state.remainingSeconds * 1000,
    startedAt: isOpen ? now : null,
  });
  core.emit("onFocusSessionStarted", state.phaseDurationSeconds, true);
  void core.save();
  // A pause that comes before the clearing is done raises the count of alert requests, and the end
  // of this round is then not announced.
  void core.armAfter("clearTimerNotificationRequestsAsync");
  focusRoundLaunchFeedback();
  return true;
}

/**
 * Returns false without starting a break unless an open focus is running or paused and the minutes
 * are finite.
 */
export function startOpenBreak(core: TimerCore, minutes: number, autoStartFocusRounds: boolean): boolean {
  if (!core.isReady) return false;
  commitPendingPhaseSkip(core);
  core.emit("onSoundCueCancelled");
  const { state, settings, cycleSeed } = core.held;
  if (!core.isOpenFocus() || state.status === "idle" || !Number.isFinite(minutes)) return false;

  const completedAt = Date.now();
  const focused = core.focusedSeconds();
  const foreground = getAppActivity() === "active";
  const openBreak = startOpenTimerBreak(state, minutes);
  core.emit("onFocusSessionProgress", focused, true);
  core.change({
    state: openBreak,
    settings: { ...settings, autoStartFocusRounds },
    endsAt: completedAt + openBreak.phaseDurationSeconds * 1000,
    startedAt: null,
  });
  // Built from the state before the change, so it tells of the focus that ended and not of the
  // break now held.
  core.emit("onFocusRoundObserved", {
    cycleSeed,
    round: state.currentRound,
    final: false,
    foreground,
    completedAt,
    durationSeconds: focused,
    kind: "open",
  });
  core.emit("onFocusRoundCompleted", focused, "shortBreak", foreground, completedAt, false);
  void core.save();
  void core.armAfter("clearTimerNotificationsAsync");
  longBreakStartFeedback();
  return true;
}

/** Ends the session. An unchanged structured cycle keeps the length chosen on the dial. */
export function resetTimer(core: TimerCore): void {
  core.emit("onSoundCueCancelled");
  if (!core.isReady) return;
  commitPendingPhaseSkip(core);
  core.extensionUndo = null;
  const { state, settings, startedAt, endsAt, cycleSeed } = core.held;
  const requested = core.options.settings;
  const now = Date.now();
  // One reading of the time serves both the focused seconds and the completedAt of the events
  // below.
  const focused = endingRoundSeconds(state, core.isOpenTimer(), now, startedAt, endsAt);
  const cancelledStart = isCancelledStart(state, focused);

  if (isFocusCycleInProgress(state, settings)) {
    if (core.isOpenFocus() && state.status !== "idle" && !cancelledStart) {
      core.emit("onFocusRoundObserved", {
        cycleSeed,
        round: state.currentRound,
        final: true,
        foreground: getAppActivity() === "active",
        completedAt: now,
        durationSeconds: focused,
        kind: "open",
      });
    }
    // Ending the long break completes the cycle; ending any other phase abandons it.
    if (state.phase === "longBreak") core.emit("onFocusCycleCompleted");
    else core.emit("onFocusSessionAbandoned", focused, cancelledStart);
    core.emit("onManualCycleEnded", { cycleSeed, completedAt: now, focusSeconds: focused, cancelledStart });
  }

  // With unchanged structured settings, a dial set to 40 stays at 40. Otherwise the requested
  // focusMinutes apply.
  const keepsDial =
    requested.timerKind === "structured" &&
    createCycleSettingsKey(settings) === createCycleSettingsKey(requested);
  core.change({
    state: createInitialState(requested, keepsDial ? state.selectedFocusMinutes : requested.focusMinutes),
    settings: requested,
    endsAt: null,
    startedAt: null,
  });
  void core.save();
  void core.alert("clearTimerNotificationsAsync");
  if (!cancelledStart) neutralCancellationFeedback();
}
