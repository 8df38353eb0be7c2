/** Whether the user may have all of a pack or test. */
export const PREMIUM_STATES = ["none", "granted", "required", "unavailable"] as const;
export type PremiumState = (typeof PREMIUM_STATES)[number];
