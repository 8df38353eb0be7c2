import { AbsentPart, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import type { ReadonlySignal } from "@/core/state/signal";
import type { TimerPhase, TimerState, TimerStatus } from "@/timer/engine/timerState";

// Breathing, recall and the two minutes are not built yet: this module gives the shell and the home screen what it asks of them.

function ExerciseScreen() {
  return <AbsentScreen title={appStrings.navigation.readiness} />;
}

export const QuickReadinessScreen = ExerciseScreen;
export const ReadinessBreathingScreen = ExerciseScreen;
export const RecallScreen = ExerciseScreen;
export const VisualFocusScreen = ExerciseScreen;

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
