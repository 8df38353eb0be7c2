import type { PropsWithChildren } from "react";
import type { ExamHorizon } from "@/cards/subjects/examHorizon";

// The welcome is not built yet: everybody goes straight to the app.

export interface OnboardingGate {
  isReady: boolean;
  showsFlow: boolean;
  /** The app was installed by someone who has never used it. */
  isNewUserInstall: boolean;
  goals: readonly string[];
  exams: readonly string[];
  units: readonly string[];
  horizon: ExamHorizon | null;
}

const noFlow: OnboardingGate = {
  isReady: true,
  showsFlow: false,
  isNewUserInstall: false,
  goals: [],
  exams: [],
  units: [],
  horizon: null,
};

const waiting: OnboardingGate = { ...noFlow, isReady: false };

export function useOnboardingGate(storesReady: boolean): OnboardingGate {
  return storesReady ? noFlow : waiting;
}

export function OnboardingProvider({ children }: PropsWithChildren<{ gate: OnboardingGate }>) {
  return children;
}

export function useOnboarding(): OnboardingGate {
  return noFlow;
}

export function NewUserOnboarding(_props: { gate: OnboardingGate }) {
  return null;
}
