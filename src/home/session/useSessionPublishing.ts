/*
 * Passes the state of the home session on to consumers outside the screen and returns nothing
 * itself. Each effect watches its own few values and pushes them to one consumer: the focus
 * display, the reminder notifications, the ambient sound or the app protection. The ticking time
 * takes another path, from the timer's signal straight into the session summary. The remaining
 * hooks receive plain values on each render, and the timer commands get one surface that is kept
 * for the life of the component.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useWylaTimerCommands } from "@/chat/entry/useWylaTimerCommands";
import { useScreenAwake } from "@/core/kit/useScreenAwake";
import { setFocusReminderPresentationSuppressed } from "@/core/notifications/foregroundPresentation";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { toProtectionSnapshot } from "@/home/protection/toProtectionSnapshot";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { hasAlarmModule } from "@/timer/alerts/exactAlarms";
import { useTimerAlarmAudioWatch } from "@/timer/alerts/useTimerAlarmAudioWatch";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { useFocusingNowSignal } from "@/timer/session/useFocusingNowSignal";
import { createTimerSurface } from "./createTimerSurface";
import { shouldKeepSessionScreenAwake } from "./shouldKeepSessionScreenAwake";
import type { Home } from "./useHome";

/** Lets the rest of the app follow the session: the other tabs, the sound, the blocking of apps. */
export function useSessionPublishing(home: Home): void {
  const { timer, control, starting, draft, quiet, isFocused, isOpenTimer, isAwaitingRound } = home;
  const { phase, status, isReady, phaseEndsAt: endsAt } = timer;
  const display = useVererazuFocusDisplay();
  const { setFocusSessionEndHandler, setFocusSessionToggleHandler } = display;
  const { setFocusChromeHidden, setVererazuFocusRunning } = display;
  const isFocusRunning = phase === "focus" && status === "running";

  useEffect(() => {
    // Registered again whenever `control` or `starting` changes, so the display does not go on
    // calling handlers of an earlier render. The cleanup sets both to null, and no press reaches a
    // screen that has gone.
    setFocusSessionEndHandler(control.requestEndFromCard);
    setFocusSessionToggleHandler(starting.press);
    return () => {
      setFocusSessionEndHandler(null);
      setFocusSessionToggleHandler(null);
    };
  }, [control, setFocusSessionEndHandler, setFocusSessionToggleHandler, starting]);

  // Includes `isFocused`, so moving to another tab brings the chrome back even while the quiet
  // mode stays on.
  const hidesChrome = quiet.isOn && !quiet.showsControls && isFocused;
  useEffect(() => {
    setFocusChromeHidden(hidesChrome);
    // Covers unmounting with the chrome still hidden, when no later render could show it again.
    return () => setFocusChromeHidden(false);
  }, [hidesChrome, setFocusChromeHidden]);
  useEffect(() => setVererazuFocusRunning(isFocusRunning), [isFocusRunning, setVererazuFocusRunning]);
  // Whoever focuses with the app open is not called away by the app itself.
  useEffect(() => {
    setFocusReminderPresentationSuppressed(isFocusRunning);
    return () => setFocusReminderPresentationSuppressed(false);
  }, [isFocusRunning]);

  // An effect event sees the values of the latest render, so the subscriptions below need not be
  // renewed for every value it reads.
  const publish = useEffectEvent(() => {
    if (!timer.isCycleInProgress) {
      display.setSessionSummary(null);
      return;
    }
    const time = timer.time.get();
    // An open timer in focus has no end to count towards, so it reports elapsed seconds and a
    // progress of 0. Otherwise a phase of 1500 seconds with 375 remaining gives 1 - 375 / 1500 =
    // 0.75; the minimum of 1 avoids a division by zero.
    const isCountingUp = isOpenTimer && phase === "focus";
    display.setSessionSummary({
      phase,
      status: isAwaitingRound ? "awaitingNextRound" : status,
      currentRound: timer.currentRound,
      remainingSeconds: isCountingUp ? time.elapsedSeconds : time.remainingSeconds,
      isOpenTimer,
      totalRounds: timer.runtimeSettings.roundsBeforeLongBreak,
      progress: isCountingUp ? 0 : 1 - time.remainingSeconds / Math.max(1, time.phaseDurationSeconds),
      intention: draft.state.get().text,
    });
  });
  // Straight from the timer: a second that passes draws the other tabs' card, and not this screen.
  useEffect(() => {
    // The subscriptions report later changes, so the present state has to be published once by
    // hand.
    publish();
    const stops = [timer.time, draft.state].map((signal) => signal.subscribe(() => publish()));
    return () => stops.forEach((stop) => stop());
  }, [draft.state, timer.time, timer.isCycleInProgress, phase, status]);

  const setFocusSessionActive = useAmbientAudio((audio) => audio.setFocusSessionActive);
  useEffect(
    () => setFocusSessionActive(isFocusRunning, isFocusRunning ? endsAt : null),
    [endsAt, isFocusRunning, setFocusSessionActive],
  );
  const syncTimerProtection = useFocusProtection((protection) => protection.syncTimerProtection);
  // The snapshot is built from the timer as it stands when the effect below fires; when there is
  // none, protection is told nothing.
  const tellProtection = useEffectEvent(() => {
    const snapshot = toProtectionSnapshot(timer);
    if (snapshot) void syncTimerProtection(snapshot);
  });
  useEffect(
    () => tellProtection(),
    [endsAt, isReady, phase, status, timer.hasRestoreError, timer.isCycleInProgress],
  );
  // Other sounds make room for an alarm by themselves; for a notification the system asks them to.
  const hasAlarms = useAppPreferences((all) => all.timerFocusAlertsEnabled) && hasAlarmModule();
  // A silent long break hands null to the watch in place of the end time, as switched-off alerts
  // do.
  const isSilentEnd = phase === "longBreak" && timer.runtimeSettings.longBreakSilent;
  useTimerAlarmAudioWatch(hasAlarms && !isSilentEnd ? endsAt : null);
  useFocusingNowSignal({ ready: isReady, phase, status, isOpenTimer, phaseEndsAt: endsAt });
  useScreenAwake(
    shouldKeepSessionScreenAwake({
      enabled: useAppPreferences((preferences) => preferences.keepScreenAwake),
      focused: isFocused,
      status,
      // A pause always shows the controls, and may last until the battery is empty.
      simplifiedVisible: quiet.isOn && !quiet.showsControls,
      awaitingNextRound: isAwaitingRound,
    }),
    "focus-session",
  );
  // The initialiser is not run again on later renders, so the surface keeps its identity and is
  // built from the `home` of the first one.
  const [surface] = useState(() => createTimerSurface(home));
  useWylaTimerCommands(surface);
}
