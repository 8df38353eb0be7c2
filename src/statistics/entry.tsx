import type { ComponentType } from "react";
import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

// Statistics and the daily goal are not built yet: this module gives the shell and the home screen what it asks of them.

export const FocusGoalProvider = AbsentProvider;

const focusGoal = { isReady: true };

export function useFocusGoal() {
  return focusGoal;
}

export function AchievementsScreen() {
  return <AbsentScreen title={appStrings.common.achievementsTitle} />;
}

/** Today's goal in seconds; null while there is none. */
export function useTodayFocusGoal(): number | null {
  return null;
}

export const AchievementsButton = AbsentPart;

/** Today's way to the goal as a row of a sheet; null while there are no goals. */
export const DailyFocusGoalProgress: ComponentType<{ row: true; totalFocusSeconds: number }> | null = null;
