import { AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

// Statistics and the daily goal are not built yet: this module gives the shell what it asks of them.

export const FocusGoalProvider = AbsentProvider;

const focusGoal = { isReady: true };

export function useFocusGoal() {
  return focusGoal;
}

export function AchievementsScreen() {
  return <AbsentScreen title={appStrings.common.achievementsTitle} />;
}
