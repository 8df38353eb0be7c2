/*
 * Sends the onboarding's analytics events through `trackEvent`, so callers need to know neither
 * event names nor payload keys.
 */
import { ANALYTICS_EVENTS } from "@/core/analytics/analyticsEvents";
import { trackEvent } from "@/core/analytics/trackEvent";

/** A step that was seen, or an answer that was given. */
export function trackOnboardingStep(step: string): void {
  trackEvent(ANALYTICS_EVENTS.onboardingStepView, { step });
}

export function trackOnboardingGoals(goals: readonly string[]): void {
  // An empty choice sends nothing, so the event stands for at least one goal.
  if (goals.length > 0) trackEvent(ANALYTICS_EVENTS.onboardingGoals, { goals });
}

export function trackOnboardingExperiment(experiment: string, arm: string): void {
  trackEvent(ANALYTICS_EVENTS.experimentArm, { experiment, arm });
}
