/*
 * Turns the raw usage data of a wallet into a checked budget and answers questions about it: how
 * much is left, what share a charge takes, how many messages remain and whether a request needs
 * consent. usageBudget is the way in: it refuses broken amounts but repairs the plan, the limit
 * and the history. The other functions are pure and rely on its checks, above all on a reference
 * of at least 1.
 */
import { asArray, asFinite, asInteger, asOneOf, asString, type Fields } from "@/core/parse";
import { hasShape, isAbsentOr, isFilledString, isNullOr, isOneOf, passes } from "@/core/shape";
import { asTime } from "./allowance";

/** "taste" and "welcome" are given once and do not renew. */
const PLANS = ["none", "monthly", "taste", "welcome"] as const;

/** A request seldom takes more than this share of its ceiling. */
export const LIKELY_SHARE_OF_CEILING = 0.25;
/** So much of what is left may be taken without asking. */
export const APPROVAL_SHARE_OF_REMAINING = 0.5;
const ESTIMATED_CHARGES = 10;

export interface UsageCharge {
  id: string;
  feature: string;
  at: number;
  charge: number;
  outcome: "settled" | "released";
}

export interface UsageBudget {
  version: 2;
  walletId: string;
  /** Rises with each change, so that a late reply is known as older. */
  revision: number;
  plan: (typeof PLANS)[number];
  /** The full budget of a period. */
  referenceMicros: number;
  currentLimitMicros: number;
  currentMicros: number;
  rolloverMicros: number;
  extraMicros: number;
  renewsAt: string | null;
  rolloverExpiresAt: string | null;
  history: readonly UsageCharge[];
}

/**
 * Whole and not negative. Zero passes, so a budget that is used up still parses.
 */
const isAmount = passes((value) => asInteger(value, 0));
const isTime = passes(asTime);

const isCharge = hasShape<UsageCharge>({
  id: passes(asString),
  feature: passes(asString),
  at: passes(asFinite),
  charge: isAmount,
  outcome: isOneOf(["settled", "released"]),
});

/** What must be right; the rest is repaired. */
const hasAmounts = hasShape<
  Omit<UsageBudget, "plan" | "history" | "currentLimitMicros"> & { currentLimitMicros?: number }
>({
  version: isOneOf([2]),
  walletId: isFilledString,
  revision: isAmount,
  referenceMicros: passes((value) => asInteger(value, 1)),
  currentLimitMicros: isAbsentOr(isAmount),
  currentMicros: isAmount,
  rolloverMicros: isAmount,
  extraMicros: isAmount,
  renewsAt: isNullOr(isTime),
  rolloverExpiresAt: isNullOr(isTime),
});

export function usageBudget(raw: unknown): UsageBudget | null {
  if (!hasAmounts(raw)) return null;
  const { plan, history }: Fields = { ...raw };
  // The repaired fields follow the spread and so replace the raw ones. An absent limit becomes the
  // reference, an unknown plan is judged by whether there is a renewal time, and a history that is
  // no list becomes empty.
  return {
    ...raw,
    currentLimitMicros: raw.currentLimitMicros ?? raw.referenceMicros,
    plan: asOneOf(plan, PLANS) ?? (raw.renewsAt ? "monthly" : "none"),
    history: (asArray(history) ?? []).filter(isCharge),
  };
}

const isLimited = ({ plan }: UsageBudget) => plan === "taste" || plan === "welcome";

export const renewsMonthly = ({ plan }: UsageBudget) => plan === "monthly";
export const subscriptionRemaining = (budget: UsageBudget) => budget.currentMicros + budget.rolloverMicros;
/**
 * A limit of zero falls back to the reference, so the percentage never divides by zero.
 */
export const periodLimit = (budget: UsageBudget) => budget.currentLimitMicros || budget.referenceMicros;
export const planRemainingPercent = (budget: UsageBudget) =>
  usagePercent(budget.currentMicros, periodLimit(budget));

export function usagePercent(amount: number, reference: number): number {
  return Math.max(0, Math.round((amount * 100) / reference));
}

export function planReference(budget: UsageBudget): number {
  return isLimited(budget) ? periodLimit(budget) : budget.referenceMicros;
}

/** In percent, rounded up to hundredths: what costs something never reads as free. */
export function planShare(amount: number, budget: UsageBudget): number {
  // 250,001 of 1,000,000 is 2,500.01 hundredths of a percent, which rounds up to 2,501 and reads
  // as 25.01.
  return amount > 0 ? Math.ceil((amount * 10_000) / planReference(budget)) / 100 : 0;
}

export function usageWayOn(budget: UsageBudget): "none" | "useExtra" {
  return subscriptionRemaining(budget) <= 0 && budget.extraMicros > 0 ? "useExtra" : "none";
}

export function paidCharges({ history }: UsageBudget): UsageCharge[] {
  return history.filter(({ outcome, charge }) => outcome === "settled" && charge > 0);
}

/** By the median of the last messages; null before the first. */
export function messagesEstimate(budget: UsageBudget): number | null {
  // Cut before the sort, which would otherwise leave the ten cheapest charges instead of the first
  // ten in the history.
  const charges = paidCharges(budget)
    .filter(({ feature }) => feature === "wyla_workflow")
    .slice(0, ESTIMATED_CHARGES)
    .map(({ charge }) => charge)
    .sort((a, b) => a - b);
  // Of an even count, the lower middle: 1, 2, 3 and 4 give index 1, thus 2. An empty list gives
  // index -1 and so no median. The median is never zero, as paidCharges leaves such charges out.
  const median = charges[Math.floor((charges.length - 1) / 2)];
  return median ? Math.floor(subscriptionRemaining(budget) / median) : null;
}

export function needsUsageApproval(
  ceilingMicros: number,
  budget: UsageBudget | null,
  countExtra = false,
): boolean {
  if (!budget) return true;
  const left = subscriptionRemaining(budget);
  if (left > 0 && isLimited(budget)) return false;
  const available = left + (countExtra ? budget.extraMicros : 0);
  // Taken together, the two shares ask once the ceiling exceeds twice what is available: with
  // 1,000,000 left, 2,000,000 passes and 2,000,001 asks.
  return available <= 0 || ceilingMicros * LIKELY_SHARE_OF_CEILING > available * APPROVAL_SHARE_OF_REMAINING;
}
