import type { CommandArgs } from "@/chat/commands/commandHandler";
import type { TimerRecipe } from "@/chat/entry/timerCommandSurface";
import { isPlanningFocusPlan } from "@/planning/model/planningFocusPlan";

/** Null when the command gives no minutes, or lengths that the timer does not have. */
export function recipeOf({
  minutes,
  breakMinutes,
  longBreakMinutes,
  rounds,
}: CommandArgs): TimerRecipe | null {
  const recipe = {
    focusMinutes: minutes,
    shortBreakMinutes: breakMinutes ?? 5,
    longBreakMinutes: longBreakMinutes ?? 15,
    rounds: rounds ?? 1,
  };
  return isPlanningFocusPlan(recipe) ? recipe : null;
}
