import { useIsFocused } from "expo-router";
import { createContext, use, useEffect, useLayoutEffect, useRef, useState } from "react";
import type { FocusCompanionHandle } from "@/companion/focus/useFocusCompanion";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { flushGrowth } from "@/garden/model/growthStore";
import { createPotScene } from "@/home/companion/potScene";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { usePlanningForFocus } from "@/planning/planningForFocus";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { useTimerAlertRepair } from "@/timer/alerts/useTimerAlertRepair";
import { useVererazuTimer } from "@/timer/engine/useVererazuTimer";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { useFocusPlanningSync } from "@/timer/session/useFocusPlanningSync";
import { useIntentionCompletion } from "@/timer/session/useIntentionCompletion";
import { useVererazuEventSounds } from "@/timer/session/useVererazuEventSounds";
import { createCycleSummaryStore } from "./cycleSummaryStore";
import { createFinale } from "./finale";
import { createFocusRecords } from "./focusRecords";
import { createFocusStart } from "./focusStart";
import { createLatestHomeApp } from "./homeApp";
import { createIntentionDraft } from "./intentionDraft";
import { keepIntention } from "./keptIntention";
import { createMissedEndOffer } from "./missedEnd";
import { createSessionControl } from "./sessionControl";
import { useCycleSettings } from "./useCycleSettings";
import { useQuietFocus } from "./useQuietFocus";

/** Everything that the home screen keeps while it is there. */
function createHomeStores(text: string) {
  const app = createLatestHomeApp();
  const draft = createIntentionDraft(text);
  const summaries = createCycleSummaryStore(app, draft);
  const missedEnd = createMissedEndOffer(app);
  const control = createSessionControl(app, summaries);
  const notices = { noteMissedEnd: missedEnd.note, closeSkip: control.closeSkip };
  const finale = createFinale();
  return {
    app,
    draft,
    summaries,
    finale,
    missedEnd,
    potScene: createPotScene(),
    records: createFocusRecords(app, draft, summaries, notices, finale),
    starting: createFocusStart(app, summaries),
    control,
  };
}

/** The one running timer with all that belongs to it; the home screen calls this once. */
export function useHomeSession() {
  const isFocused = useIsFocused();
  const reduceMotion = useReduceMotion(true);
  const intentions = useIntentions();
  const sessionText = useActiveIntentionSession((session) => session?.originalText ?? null);
  const focusDisplay = useVererazuFocusDisplay();
  const [stores] = useState(() => createHomeStores(sessionText ?? ""));
  const { app, draft, records, starting, summaries, missedEnd } = stores;
  const planning = usePlanningForFocus();
  const planningSync = useFocusPlanningSync(planning);
  const thoughts = useThoughtVaultActions();
  const companion = useRef<FocusCompanionHandle>(null);
  const noteProtectedFocusRoundCompleted = useFocusProtection((all) => all.noteProtectedFocusRoundCompleted);
  const alertRepair = useTimerAlertRepair();
  const sounds = useVererazuEventSounds();
  const completion = useIntentionCompletion({
    flushPlanning: planningSync.flushIfOpen,
    completeLinkedIntention: planningSync.completeLinkedIntention,
    completePendingIntentionReview: intentions.completePendingIntentionReview,
  });
  const typed = useSignal(draft.state, (state) => state.text);
  const isFieldFocused = useSignal(draft.state, (state) => state.isFieldFocused);
  const cycle = useCycleSettings(
    useSignal(draft.state, (state) => state.focusPlan),
    useSignal(draft.state, (state) => state.isShortCycle),
  );
  // A length that the user chooses goes before the short cycle that they were offered.
  const ownSettings = useAppPreferences((preferences) => preferences.vererazuSettings);
  useEffect(() => draft.change({ isShortCycle: false }), [draft, ownSettings]);

  const timer = useVererazuTimer({
    ...records.events,
    settings: cycle.settings,
    isPreferencesReady: useSignal(records.cycle.isReady) && cycle.isKnown,
    notificationsEnabled: useAppPreferences((preferences) => preferences.notificationsEnabled),
    gentleBreakReminderEnabled: useAppPreferences((preferences) => preferences.gentleBreakReminderEnabled),
    liveStatusEnabled: useAppPreferences((preferences) => preferences.timerLiveStatusEnabled),
    showIntentionOnLockScreen: useAppPreferences((preferences) => preferences.showIntentionOnLockScreen),
    timerFocusAlertsEnabled: useAppPreferences((preferences) => preferences.timerFocusAlertsEnabled),
    ambientAudioMuted: useAmbientAudio((audio) => audio.isMuted),
    intention: sessionText ?? typed,
    beforeSessionPersist: flushGrowth,
    onSoundCueRequested: sounds.play,
    onSoundCueCancelled: sounds.stop,
  });

  const preferences = {
    timerAlertMode: useAppPreferences((all) => all.timerAlertMode),
    timerAlertsConfigured: useAppPreferences((all) => all.timerAlertsConfigured),
    configureTimerAlerts: useAppPreferences((all) => all.configureTimerAlerts),
    prepareTimerNotificationsForStart: useAppPreferences((all) => all.prepareTimerNotificationsForStart),
    recordCompletedFocusRoundForReminder: useAppPreferences(
      (all) => all.recordCompletedFocusRoundForReminder,
    ),
  };
  useLayoutEffect(() =>
    app.set({
      isFocused,
      timer,
      intentions,
      preferences,
      alertRepair,
      completion,
      planning,
      planningSync,
      thoughts,
      focusDisplay,
      noteProtectedFocusRoundCompleted,
      companion,
    }),
  );

  useEffect(() => {
    summaries.restore();
    const stopOffering = missedEnd.connect();
    return () => {
      stopOffering();
      summaries.dispose();
      starting.dispose();
    };
  }, [missedEnd, starting, summaries]);
  useEffect(() => keepIntention(draft, () => app.get().intentions.getActiveSession() !== null), [app, draft]);
  useEffect(() => {
    if (timer.isReady && intentions.isReady) records.closeLeftoverSession();
  }, [intentions.isReady, records, timer.isReady]);

  const simplifies = useAppPreferences((all) => all.simplifyFocusScreen);
  const shownTimer = useSignal(stores.finale.timer) ?? timer;
  const { isCycleInProgress, status } = shownTimer;
  const quiet = useQuietFocus({
    isWanted: timer.isReady && isCycleInProgress && simplifies && !focusDisplay.isFocusSessionMinimized,
    need: isFieldFocused ? "typing" : status === "running" ? null : "pause",
    reduceMotion,
  });

  return {
    ...stores,
    timer,
    /** What home shows; not yet the next phase while the last flower opens. */
    shownTimer,
    companion,
    completion,
    planningSync,
    isFocused,
    reduceMotion,
    quiet,
    isAwaitingRound: isCycleInProgress && status === "idle",
    isFirstCycle: cycle.isFirstCycle,
    isOpenTimer: shownTimer.runtimeSettings.timerKind === "open",
  };
}

export type Home = ReturnType<typeof useHomeSession>;

export const HomeContext = createContext<Home | null>(null);

export function useHome(): Home {
  const home = use(HomeContext);
  if (!home) throw new Error("This belongs inside the home screen.");
  return home;
}
