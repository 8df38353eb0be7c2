/*
 * Reads the saved session and brings the timer to where it should be now. The record is turned
 * into a held timer with its times kept within bounds, a skip that was still pending is made
 * final, and a running phase is caught up on, through several phases if need be. After the read
 * everything runs without a pause, so the check for a newer restore right behind it is enough. The
 * result is saved again at the end.
 */
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { captureError } from "@/core/errors/captureError";
import { MAX_TIMER_MINUTES } from "@/core/preferences/timerSettings";
import { commitPendingPhaseSkip } from "./commitPendingPhaseSkip";
import { secondsUntil } from "./focusRound";
import type { HeldTimer } from "./heldTimer";
import { getOpenTimerFocusAfterBreak, isOpenTimerBreak, isOpenTimerFocus } from "./openTimer";
import { reportCompletion } from "./phaseCompletion";
import { resolveElapsedStructuredPhases } from "./phaseResolution";
import { beginSkip } from "./phaseSkip";
import type { TimerCore } from "./timerCore";
import { type TimerSessionRecord, loadTimerSession } from "./timerSession";
import { createInitialState } from "./timerState";

const RESTORE_TIMEOUT_MS = 4000;

/**
 * Brings back the saved timer and goes through what ended while the app was gone. Answers false
 * when it failed or `isSuperseded` meanwhile.
 */
export async function restoreTimer(core: TimerCore, isSuperseded: () => boolean): Promise<boolean> {
  core.setRestoreError(false);
  let record: TimerSessionRecord | null;
  try {
    record = await waitForNativeOperation(
      loadTimerSession(core.options.settings, MAX_TIMER_MINUTES, core.services.storage),
      { timeoutMs: RESTORE_TIMEOUT_MS },
    );
  } catch (error) {
    // A restore that has been superseded must not show its error over the newer one.
    if (isSuperseded()) return false;
    core.setRestoreError(true);
    captureError(error, {
      operation: "vererazu.timer.restore",
      safeMessage: "The timer session could not be read",
    });
    return false;
  }
  if (isSuperseded()) return false;

  if (!record) {
    const { settings } = core.options;
    core.change({ settings, state: createInitialState(settings) });
    return true;
  }
  const now = Date.now();
  core.change(toHeldTimer(record, now));
  if (record.skippedAt !== undefined) {
    // The skip is replayed as of its own time, so a break it started has been running since then.
    // It is made final at once, before the catch-up, which may already have to end that break.
    beginSkip(core, Math.min(record.skippedAt, now));
    commitPendingPhaseSkip(core);
  }
  if (core.held.state.status === "running") catchUp(core, core.held, now);
  core.reportProgress();
  // In one write with the rounds that were caught up on.
  void core.save();
  return true;
}

function toHeldTimer(record: TimerSessionRecord, now: number): HeldTimer {
  const {
    cycleSettings: settings,
    settingsKey: _key,
    skippedAt: _skip,
    cycleSeed,
    endsAt,
    startedAt,
    ...state
  } = record;
  // The base for each outcome: nothing runs, so neither an end nor a start is kept.
  const stopped = { state, settings, endsAt: null, startedAt: null, cycleSeed: cycleSeed ?? now };
  if (state.status !== "running") return stopped;
  // A device clock that was set back meanwhile must not lengthen the phase.
  if (isOpenTimerFocus(state, settings)) {
    // Without a start the focused time cannot be counted, so the timer comes back paused.
    // Otherwise the start is at least the saved elapsed time ago: with 600 seconds saved, no later
    // than 10 minutes before now.
    return startedAt === null
      ? { ...stopped, state: { ...state, status: "paused" } }
      : { ...stopped, startedAt: Math.min(startedAt, now - state.elapsedSeconds * 1000) };
  }
  // An end one hour ahead for a 25-minute phase is pulled in to 25 minutes from now.
  return endsAt === null
    ? { ...stopped, state: { ...state, status: "paused" } }
    : { ...stopped, endsAt: Math.min(endsAt, now + state.phaseDurationSeconds * 1000) };
}

function catchUp(core: TimerCore, { state, settings, endsAt }: HeldTimer, now: number): void {
  // A running timer without an end is an open focus, which counts up and has nothing to catch up
  // on.
  if (endsAt === null) {
    core.showSeconds({ elapsedSeconds: core.focusedSeconds() });
    return;
  }
  if (endsAt > now) {
    core.showSeconds({ remainingSeconds: secondsUntil(endsAt, now) });
    return;
  }
  if (isOpenTimerBreak(state, settings)) {
    const autoStart = settings.autoStartFocusRounds;
    // Seconds since the break ended; with autostart the focus is dated back to that end, so this
    // time counts as focused.
    const overdue = (now - endsAt) / 1000;
    core.change({
      state: getOpenTimerFocusAfterBreak(state, settings, autoStart, overdue),
      endsAt: null,
      startedAt: autoStart ? endsAt : null,
    });
    if (autoStart) core.emit("onFocusSessionStarted", Math.round(settings.focusMinutes * 60), true);
    return;
  }
  const resolution = resolveElapsedStructuredPhases(state, settings, endsAt, now);
  core.change({ state: resolution.state, endsAt: resolution.endsAt });
  // Gets the state from before the change, since it reports on the phase that ended.
  reportCompletion(core, state, resolution, false, endsAt);
}
