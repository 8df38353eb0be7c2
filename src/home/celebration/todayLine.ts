import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import type { FocusCelebrationPlan } from "./planFocusCelebration";

const texts = appStrings.focusGoal;

interface Cycle {
  focusSeconds: number;
  flowers: number;
  todayGoalSeconds?: number | null;
}

/** What stands under the celebration's headline: how the day goes, or else that the time counts. */
export function todayLine({ tier, goalReached, todaySeconds }: FocusCelebrationPlan, cycle: Cycle): string {
  if (todaySeconds !== null) {
    if (cycle.todayGoalSeconds && tier !== "goal") {
      return goalReached
        ? texts.compactCompletedProgress(todaySeconds)
        : texts.compactSessionProgress(todaySeconds, cycle.todayGoalSeconds / 3600);
    }
    // A day that consists of this cycle has nothing to add to it.
    if (todaySeconds - cycle.focusSeconds >= 60) return texts.compactFocusedToday(todaySeconds);
  }
  return cycle.flowers > 0 ? growthStrings.timeSaved : growthStrings.shortStart;
}
