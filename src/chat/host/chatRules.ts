import { youTubeLinkIn } from "@/chat/cards/youTubeLinkIn";
import { wylaMoment } from "@/chat/offers/wylaStarters";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { coversRequests } from "@/companion/wallet/allowance";
import { chatAllowanceView } from "@/companion/wallet/allowanceViews";
import { subscriptionRemaining, type UsageBudget } from "@/companion/wallet/usageBudget";
import { appStrings } from "@/core/texts/appStrings";
import type { ChatParts } from "./chatParts";

// What several parts of the chat ask. Each answers a plain value, so that a view can watch it.

/** His service knows no commands: he only talks, and only during a call. */
export function isRestricted({ engine, wyla }: ChatParts): boolean {
  return wyla.get().pricing !== "unknown" && !engine.state.get().supportsCommands;
}

/** The wallet could not be read. */
export function isResting({ engine, wyla }: ChatParts): boolean {
  return wyla.get().pricing === "unknown" && engine.state.get().issue !== null;
}

export function momentOf({ engine }: ChatParts) {
  const { focus, page } = engine.state.get();
  return wylaMoment({ focus, page: page?.page, round: engine.round.get() });
}

/** Null where a plan pays, and points say nothing. */
export function pointsLeft({ pricing, balance }: Pick<SmartWyla, "pricing" | "balance">): number | null {
  return pricing === "points" ? balance : null;
}

export function isUsedUp(budget: UsageBudget | null): boolean {
  return budget !== null && subscriptionRemaining(budget) <= 0 && budget.extraMicros <= 0;
}

/** Neither a budget nor the introduction, which counts messages. */
export function hasPointsOnly({ usageBudget, allowance }: SmartWyla): boolean {
  return usageBudget === null && allowance?.plan !== "sample";
}

/** The messages of the introduction are used up. */
export function hasSampleEnded(usage: SmartWyla["usage"]): boolean {
  return usage !== null && chatAllowanceView(usage).limit?.kind === "sampleEnded";
}

/** Why the wallet has opened: the request that it did not cover. Null when the user has opened it, or can go on. */
export function walletReason(
  needed: number | null,
  { usageBudget, allowance, usage, balance }: SmartWyla,
): string | null {
  if (needed === null) return null;
  if (isUsedUp(usageBudget)) return appStrings.wylaUsageBudget.exhausted;
  if (hasSampleEnded(usage)) return appStrings.wylaAllowance.sampleEnded;
  const texts = appStrings.smartWyla;
  if (usageBudget || coversRequests(allowance) || balance === null) return texts.shortfallGeneric;
  return balance < needed ? texts.shortfall(needed, balance) : null;
}

/** A video's link in the composer, where it could become cards. */
export function videoLinkOf(parts: ChatParts): string | null {
  const { text, parking, taskKey, pictures } = parts.composer.get();
  const isOtherwiseUsed = parts.flow.state.get().active || parking || taskKey !== null || pictures.length > 0;
  if (!parts.sheet.get().cardsEnabled || isOtherwiseUsed) return null;
  return isRestricted(parts) || parts.engine.state.get().active ? null : youTubeLinkIn(text);
}
