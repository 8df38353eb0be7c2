/*
 * Builds, checks and compares the timer plan that an intention can carry, and converts it from and
 * to the user's timer settings. One table of limits serves both the builder, which corrects
 * values, and the check, which refuses them. A plan that was built here therefore also passes the
 * check.
 */
import { clamp } from "@/core/clamp";
import { asFields, asInteger } from "@/core/parse";
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import type { PlanningFocusPlan } from "@/intentions/records/planningOccurrence";

/**
 * Both ends are allowed. Only the long break may be 0.
 */
export const PLANNING_FOCUS_PLAN_LIMITS = {
  focusMinutes: { min: 1, max: 120 },
  rounds: { min: 1, max: 8 },
  shortBreakMinutes: { min: 1, max: 30 },
  longBreakMinutes: { min: 0, max: 60 },
} as const;

/**
 * The loops below run over this list, so a new plan field must be added here as well as to the
 * limits.
 */
const FIELDS = ["focusMinutes", "rounds", "shortBreakMinutes", "longBreakMinutes"] as const;

export function createPlanningFocusPlan(
  focusMinutes: number,
  rounds: number,
  shortBreakMinutes: number,
  longBreakMinutes: number,
): PlanningFocusPlan {
  const plan = { focusMinutes, rounds, shortBreakMinutes, longBreakMinutes };
  for (const field of FIELDS) {
    const { min, max } = PLANNING_FOCUS_PLAN_LIMITS[field];
    // For example, 9.6 rounds become 10 and are then held at 8.
    plan[field] = clamp(Math.round(plan[field]), min, max);
  }
  return plan;
}

/**
 * Changes nothing in the value: one field that is absent or outside its limits refuses the whole
 * plan.
 */
export function isPlanningFocusPlan(value: unknown): value is PlanningFocusPlan {
  const fields = asFields(value);
  return (
    fields !== null &&
    FIELDS.every((field) => {
      const { min, max } = PLANNING_FOCUS_PLAN_LIMITS[field];
      return asInteger(fields[field], min, max) !== null;
    })
  );
}

export function samePlanningFocusPlan(
  first: PlanningFocusPlan | null | undefined,
  second: PlanningFocusPlan | null | undefined,
): boolean {
  // Null and undefined both mean no plan and equal each other; a plan never equals a missing one.
  return first && second ? FIELDS.every((field) => first[field] === second[field]) : !first && !second;
}

/** Where an intention's own plan starts from. */
export function focusPlanOfSettings(settings: VererazuSettings): PlanningFocusPlan {
  return createPlanningFocusPlan(
    settings.focusMinutes,
    settings.roundsBeforeLongBreak,
    settings.shortBreakMinutes,
    settings.longBreakMinutes,
  );
}

/** The timer for one cycle; what the plan does not name stays as the user likes it. */
export function settingsOfFocusPlan(plan: PlanningFocusPlan, own: VererazuSettings): VererazuSettings {
  // The settings know the rounds under another name, so they are taken out before the minutes are
  // spread.
  const { rounds, ...minutes } = plan;
  // The order matters: the plan's minutes must come after the user's own settings to override
  // them.
  return { ...own, ...minutes, modeId: "custom", timerKind: "structured", roundsBeforeLongBreak: rounds };
}
