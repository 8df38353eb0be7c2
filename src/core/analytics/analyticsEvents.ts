/*
 * Holds the catalogue of events that may be sent and the rule for each one's props. The sanitiser
 * looks the name up, reads the fields that event knows through a checker that gives null for a bad
 * value, and builds a new object from them. One null refuses the whole event, so a bad value never
 * leaves a half-filled one behind.
 */
import { asArray, asFields, asOneOf, asString } from "@/core/parse";

export const ANALYTICS_EVENTS = {
  onboardingStepView: "onboarding_step_view",
  onboardingGoals: "onboarding_goals",
  protectionSetup: "protection_setup",
  experimentArm: "experiment_arm",
  examSheetView: "exam_sheet_view",
  examSheetSave: "exam_sheet_save",
  cardScopeSwitch: "card_scope_switch",
  otherExamTap: "other_exam_tap",
  paceGapTap: "pace_gap_tap",
} as const;

export type AnalyticsEventName = (typeof ANALYTICS_EVENTS)[keyof typeof ANALYTICS_EVENTS];
export const ANALYTICS_EVENT_NAMES: readonly AnalyticsEventName[] = Object.values(ANALYTICS_EVENTS);

export const PROTECTION_SETUP_STAGES = ["started", "completed"] as const;
export const EXAM_SHEET_MODES = ["date", "pace"] as const;
export const CARD_SCOPE_KINDS = ["all", "track", "mine"] as const;

const GOALS_MAX = 5;
const EXPERIMENT_AND_ARM_MAX_LENGTH = 31;

export type AnalyticsProps = Record<string, string | string[]>;

/** Only what the event's own rule names is copied; null when the event must not be sent. */
export function sanitizeAnalyticsProps(name: string, props: unknown): AnalyticsProps | null {
  const given = asFields(props) ?? {};
  switch (name) {
    case ANALYTICS_EVENTS.onboardingStepView:
      return complete({ step: asToken(given.step) });
    case ANALYTICS_EVENTS.onboardingGoals:
      return complete({ goals: asGoals(given.goals) });
    case ANALYTICS_EVENTS.protectionSetup:
      return complete({ stage: asOneOf(given.stage, PROTECTION_SETUP_STAGES) });
    case ANALYTICS_EVENTS.experimentArm: {
      const experiment = asToken(given.experiment);
      const arm = asToken(given.arm);
      // A missing token counts as 0 here and may pass the length check, but its null then makes
      // complete refuse the event.
      const length = (experiment?.length ?? 0) + (arm?.length ?? 0);
      return length <= EXPERIMENT_AND_ARM_MAX_LENGTH ? complete({ experiment, arm }) : null;
    }
    case ANALYTICS_EVENTS.examSheetView:
    case ANALYTICS_EVENTS.examSheetSave:
      return complete({ mode: asOneOf(given.mode, EXAM_SHEET_MODES) });
    case ANALYTICS_EVENTS.cardScopeSwitch:
      return complete({ scope: asOneOf(given.scope, CARD_SCOPE_KINDS) });
    case ANALYTICS_EVENTS.otherExamTap:
      // The section is optional: leaving it out gives empty props, while one that is present but
      // malformed refuses the event.
      return given.section === undefined ? {} : complete({ section: matching(given.section, SECTION_ID) });
    case ANALYTICS_EVENTS.paceGapTap:
      return {};
    default:
      return null;
  }
}

const TOKEN = /^[a-z0-9_-]{1,32}$/;
/**
 * No leading zero and at most 15 digits, so "s-0" and "s-012" fail.
 */
const SECTION_ID = /^s-[1-9]\d{0,14}$/;

function matching(value: unknown, pattern: RegExp): string | null {
  const text = asString(value);
  return text !== null && pattern.test(text) ? text : null;
}

function asToken(value: unknown): string | null {
  return matching(value, TOKEN);
}

function asGoals(value: unknown): string[] | null {
  const goals = (asArray(value) ?? []).map(asToken);
  // The limit counts duplicates: six goals are refused even if all are the same. A missing list
  // becomes an empty one and is refused too.
  if (goals.length === 0 || goals.length > GOALS_MAX || goals.includes(null)) return null;
  // Neither order nor repeats survive: focus, study, focus becomes focus, study.
  return [...new Set(goals as string[])].sort();
}

function complete(props: Record<string, string | string[] | null>): AnalyticsProps | null {
  return Object.values(props).includes(null) ? null : (props as AnalyticsProps);
}
