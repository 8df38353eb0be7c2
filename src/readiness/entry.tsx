import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";
import type { ReadonlySignal } from "@/core/state/signal";
import type { TimerPhase, TimerState, TimerStatus } from "@/timer/engine/timerState";

// The exercises are not built yet: this module gives the shell and the home screen what it asks of them.

export const ThoughtVaultProvider = AbsentProvider;

export function isThoughtVaultReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === "thought-vault-reminder";
}

export function ExercisesScreen() {
  return <AbsentScreen title={appStrings.navigation.readiness} isTab />;
}

function ExerciseScreen() {
  return <AbsentScreen title={appStrings.navigation.readiness} />;
}

export const DisconnectScreen = ExerciseScreen;
export const MindDumpScreen = ExerciseScreen;
export const QuickReadinessScreen = ExerciseScreen;
export const ReadinessBreathingScreen = ExerciseScreen;
export const RecallScreen = ExerciseScreen;
export const VisualFocusScreen = ExerciseScreen;

/** Thoughts that were put aside during focus. */
export interface ThoughtVault {
  /** What is worth a look at this moment. */
  getSuggestionKeys(now: number): string[];
  /** Answers whether it was saved. */
  dismissSuggestions(keys: readonly string[]): Promise<boolean>;
  requestReview(): void;
}

/** Null while there is no vault. */
export function useThoughtVault(): ThoughtVault | null {
  return null;
}

/** The way to a short exercise, from the timer at rest. */
export const ReadinessOffer = AbsentPart;

/** Calls for short pauses of recall while a round runs. */
export function RecallPauses(_props: {
  phase: TimerPhase;
  status: TimerStatus;
  time: ReadonlySignal<TimerState>;
}) {
  return null;
}

/** Whether what's new may announce it. */
export const hasQuickReadiness: boolean = false;
