/** How the user says an intention went. */
export const GROWTH_OUTCOMES = ["completed", "progressed", "unable"] as const;
export type GrowthOutcome = (typeof GROWTH_OUTCOMES)[number];

export function isGrowthOutcome(value: unknown): value is GrowthOutcome {
  return GROWTH_OUTCOMES.includes(value as GrowthOutcome);
}
