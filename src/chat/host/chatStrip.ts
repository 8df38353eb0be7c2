/*
 * Picks the one line under the thread by asking in a fixed order and stopping at the first answer.
 * A shortfall comes first, then a park note; parking silences the rest, after which a reached
 * limit outranks a notice or a failure, and those outrank a remark about credit. Nothing here
 * writes state: a remark meant for once a day names its field in noted, and stays away when that
 * field in the usage already holds the current day.
 */
import type { WylaIssue } from "@/chat/failures/wylaFailure";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { chatAllowanceView, extraCovers } from "@/companion/wallet/allowanceViews";
import {
  planReference,
  renewsMonthly,
  subscriptionRemaining,
  type UsageBudget,
  usageWayOn,
} from "@/companion/wallet/usageBudget";
import { appStrings } from "@/core/texts/appStrings";
import { hasSampleEnded, isUsedUp } from "./chatRules";

const { smartWyla: texts, wylaAllowance, wylaUsageBudget } = appStrings;
const NEAR_SHARE = 0.15;
/** The same message may well go through a moment later. */
const RETRYABLE: readonly WylaIssue[] = [
  "busy",
  "connection",
  "identity",
  "interrupted",
  "overloaded",
  "paused",
  "rate",
  "request_failed",
  "slow_reply",
  "timeout",
  "unavailable",
  "unknown",
];

export interface Strip {
  text: string;
  action?: "reopen" | "retry" | "settings" | "wallet" | "useExtra";
  /** A note that is shown once a day. */
  noted?: "nearDay" | "extraNoticeDay";
}

export interface StripSituation extends Pick<SmartWyla, "balance" | "usageBudget" | "usage"> {
  shortfall: number | null;
  parkNote: string | null;
  parking: boolean;
  notice: string | null;
  issue: WylaIssue | null;
  resting: boolean;
  hasRetry: boolean;
  /** Not in the middle of a focus round. */
  mayHint: boolean;
}

/** The one line under the thread: what stands in the way most directly. */
export function chatStrip(situation: StripSituation): Strip | null {
  const { shortfall, balance, parkNote, parking } = situation;
  if (shortfall !== null)
    return { text: balance === null ? texts.shortfallGeneric : texts.shortfall(shortfall, balance) };
  if (parkNote !== null) return { text: parkNote };
  if (parking) return null;
  return limitLine(situation) ?? noticeLine(situation) ?? creditNote(situation);
}

export function isNearlyUsedUp(budget: UsageBudget): boolean {
  const left = subscriptionRemaining(budget);
  // Zero is left out because a spent budget is a matter for limitLine. With a reference of 1000
  // the edge is 150, which still counts as near.
  return left > 0 && left <= NEAR_SHARE * planReference(budget);
}

function limitLine({ issue, usage, usageBudget: budget }: StripSituation): Strip | null {
  const limit = issue === "daily_limit" ? usage?.dailyLimit : null;
  if (limit?.limit === "extra") return { text: wylaAllowance.extraLine };
  if (limit?.limit === "images" || limit?.limit === "chat")
    return {
      text: wylaAllowance[`${limit.limit}Line`],
      action: extraCovers(limit) ? "useExtra" : undefined,
    };
  if (!budget && hasSampleEnded(usage)) return { text: wylaAllowance.sampleEnded, action: "wallet" };
  // A refusal for balance counts even when the budget still shows something left. Without a
  // refusal, remaining extra credit is no obstacle: isUsedUp is false, and creditNote gets its
  // turn.
  if (!budget || (issue !== "balance" && !isUsedUp(budget))) return null;
  if (usageWayOn(budget) !== "useExtra") return { text: wylaUsageBudget.exhausted, action: "wallet" };
  return {
    text: wylaUsageBudget[renewsMonthly(budget) ? "extraLine" : "extraLineNoMonth"],
    action: "useExtra",
  };
}

function noticeLine({ notice, issue, resting, hasRetry }: StripSituation): Strip | null {
  if (notice !== null) return { text: notice };
  if (issue === null) return null;
  const text = texts.issues[issue];
  if (resting) return { text, action: "reopen" };
  // A kept retry is not enough by itself: "balance" is not in the list, so its failure shows the
  // text without a button.
  if (hasRetry && RETRYABLE.includes(issue)) return { text, action: "retry" };
  return { text, action: issue === "permission" ? "settings" : undefined };
}

function creditNote({ usage, usageBudget: budget, mayHint }: StripSituation): Strip | null {
  if (!usage) return null;
  const view = chatAllowanceView(usage);
  const drawsOnExtra = budget ? usage.autoExtra && usageWayOn(budget) === "useExtra" : view.extraNow;
  // This stands before the mayHint check, so it appears even during a focus round, though not
  // again once extraNoticeDay equals the day of the usage.
  if (drawsOnExtra && usage.extraNoticeDay !== usage.day) {
    const ofBudget = budget && wylaUsageBudget[renewsMonthly(budget) ? "extraNow" : "extraNowNoMonth"];
    return { text: ofBudget ?? wylaAllowance.extraNow, action: "wallet", noted: "extraNoticeDay" };
  }
  if (!mayHint) return null;
  // There is no noted here, so the count of messages left is not held to once a day.
  if (view.note?.kind === "sample") return { text: wylaAllowance.sampleLeft(view.note.left) };
  if (usage.nearDay === usage.day) return null;
  if (!budget) return view.note?.kind === "near" ? { text: wylaAllowance.near, noted: "nearDay" } : null;
  if (!isNearlyUsedUp(budget)) return null;
  return { text: wylaUsageBudget.near[budget.plan], action: "wallet", noted: "nearDay" };
}
