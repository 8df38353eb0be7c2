import { AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";

// Habits are not built yet: this module gives the shell what it asks of them.

export const HabitsProvider = AbsentProvider;
export const WatchCompanionProvider = AbsentProvider;

export function isHabitReminderNotification({ content }: ShownNotification): boolean {
  return content.data.scope === "habit-review-v1";
}

export function HabitsScreen() {
  return <AbsentScreen title={appStrings.navigation.habits} isTab />;
}
