import type { AnalyticsEventName } from "./analyticsEvents";

/** Records an event. Never fails and never waits: no screen depends on it. */
export function trackEvent(_name: AnalyticsEventName, _props?: Record<string, unknown>): void {}
