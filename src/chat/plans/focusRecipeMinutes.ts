import type { ActionArgs } from "./wylaAction";

export const RECIPE_DEFAULTS = { breakMinutes: 5, longBreakMinutes: 15, rounds: 1 } as const;

/** The closing long break counts, even after a single round. */
export function focusRecipeMinutes(args: ActionArgs): number {
  const rounds = args.rounds ?? RECIPE_DEFAULTS.rounds;
  const breaks = (args.breakMinutes ?? RECIPE_DEFAULTS.breakMinutes) * Math.max(0, rounds - 1);
  return (args.minutes ?? 0) * rounds + breaks + (args.longBreakMinutes ?? RECIPE_DEFAULTS.longBreakMinutes);
}
