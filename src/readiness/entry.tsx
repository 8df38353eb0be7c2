import { AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";

// The exercises are not built yet: this module gives the shell what it asks of them.

export const ThoughtVaultProvider = AbsentProvider;
export const RecallProvider = AbsentProvider;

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
