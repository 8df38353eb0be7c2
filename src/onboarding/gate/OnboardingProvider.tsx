/*
 * Connects the onboarding gate to React and to the stores that show whether the install has been
 * used. The gate is loaded first; if that leaves it "unclassified", it is classified once the
 * other stores are ready. Its state and operations are then merged into one value, which the
 * provider passes down and `useOnboarding` reads.
 */
import { createContext, type PropsWithChildren, use, useEffect, useEffectEvent, useState } from "react";
import { hasSavedCardActivity } from "@/cards/database/readCards";
import { useSignal } from "@/core/state/signal";
import { hasSavedHabitActivity } from "@/habits/store/habitStorage";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { usePlanning } from "@/planning/PlanningProvider";
import { onAppActivityChange } from "@/platform/appState";
import {
  createOnboardingGate,
  type GateOperations,
  type GateState,
  type InstallActivity,
  OPEN_GATE,
} from "./onboardingGate";

export type OnboardingGate = GateState & GateOperations;

/** The navigator's one gate. Only a first start has to wait for the other stores. */
export function useOnboardingGate(areStoresReady: boolean): OnboardingGate {
  const [gate] = useState(() => createOnboardingGate());
  const state = useSignal(gate.state);
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const getJourneyDays = useIntentions((intentions) => intentions.getStatisticsJourneyDays);
  const loadWholePlan = usePlanning((planning) => planning.loadWholePlan);
  const getPlan = usePlanning((planning) => planning.getLatestData);

  async function readActivity(): Promise<InstallActivity> {
    // The gate catches this and opens the app without storing a record, so the next start decides
    // again. Carrying on could take an existing user for a new one.
    if (hasStorageError) throw new Error("The focus history cannot be read");
    // The plan's own result is dropped. It is awaited here because `getPlan` below is read only
    // after the whole plan has been loaded.
    const [days, hasCards, hasHabits] = await Promise.all([
      getJourneyDays(),
      hasSavedCardActivity(),
      hasSavedHabitActivity(),
      loadWholePlan(),
    ]);
    const hasPlans = getPlan().intentions.length > 0;
    const totalSessions = days.reduce((sum, day) => sum + day.rounds, 0);
    const totalFocusSeconds = days.reduce((sum, day) => sum + day.seconds, 0);
    return { totalSessions, totalFocusSeconds, hasPlans, hasCards, hasHabits };
  }

  const classify = useEffectEvent(() => void gate.classify(readActivity));
  useEffect(() => void gate.load(), [gate]);
  useEffect(() => {
    // `classify` moves the phase on before it reads anything, so a further run of this effect does
    // not begin a second classification.
    if (state.phase === "unclassified" && areStoresReady) classify();
  }, [state.phase, areStoresReady]);
  // Activity is noted only from "ready" on, after `load` has read the previous visit. What
  // `onAppActivityChange` returns serves as the cleanup.
  useEffect(
    () => (state.phase === "ready" ? onAppActivityChange(gate.noteActivity) : undefined),
    [gate, state.phase],
  );
  return { ...state, ...gate.operations };
}

const nothing = () => undefined;
/**
 * Stands in for the operations that return a promise, so callers can await them outside the
 * provider too.
 */
const saved = async () => undefined;

const OnboardingContext = createContext<OnboardingGate>({
  ...OPEN_GATE,
  finishFlow: nothing,
  finishWelcome: nothing,
  finishFlowToAccount: nothing,
  finishFlowToCards: nothing,
  finishFlowToFirstRound: nothing,
  // The `take` defaults answer as the real gate does when nothing is waiting.
  takeFirstRound: () => false,
  takeHandOff: () => null,
  saveGoals: nothing,
  checkpointFlow: saved,
  saveFlowChoices: saved,
  saveExamHorizon: nothing,
  saveWelcomeVersion: nothing,
  noteWelcomeShown: nothing,
  takeSavedIntention: () => null,
});

export function OnboardingProvider({ gate, children }: PropsWithChildren<{ gate: OnboardingGate }>) {
  return <OnboardingContext value={gate}>{children}</OnboardingContext>;
}

/** Outside the provider nothing is due, and nothing is stored. */
export function useOnboarding(): OnboardingGate {
  return use(OnboardingContext);
}
