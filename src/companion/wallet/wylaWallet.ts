/*
 * Builds the app's view of a wallet from the service's reply and keeps it current with what later
 * paid answers tell. parseWallet makes the first state, and withUsage derives a new one from it
 * without changing the old. The raw reply stays in the wallet because the points are worked out
 * from it again whenever an answer is taken in.
 */
import { asFields, asInteger, asString, type Fields } from "@/core/parse";
import { type Allowance, coversRequests, parseAllowance } from "./allowance";
import {
  extraPoints,
  type PdfTerms,
  type PointCosts,
  TRIAL_PDF,
  type WalletCardLimits,
  walletCardLimits,
  walletPoints,
} from "./pointCosts";
import { type UsageBudget, usageBudget } from "./usageBudget";

/** What the balance is made of, and the rule by which it grows. */
export type Grants = Record<"allowance" | "purchased" | "monthly" | "cap", number | null>;

export interface WylaWallet {
  /** As the service sent it, with the switches of its features. */
  reply: Fields;
  id: string | null;
  fetchedAt: number;
  balance: number | null;
  points: PointCosts;
  pdf: PdfTerms;
  cardLimits: WalletCardLimits | null;
  grants: Grants | null;
  allowance: Allowance | null;
  /** When the allowance's counters were true. */
  allowanceAt: number;
  usageBudget: UsageBudget | null;
  voice: boolean;
  signInGift: number;
}

export type WylaPricing = "unknown" | "points" | "plan";

export function parseWallet(reply: Fields, now: number): WylaWallet {
  const allowance = parseAllowance(reply.allowance);
  const grants = asFields(reply.grants);
  // A grant that is missing or malformed becomes null by itself and leaves the others as they are.
  const grant = (name: keyof Grants) => asInteger(grants?.[name], 0);
  return {
    reply,
    id: asString(reply.id),
    fetchedAt: now,
    balance: asInteger(reply.balance),
    points: extraPoints(walletPoints(reply), allowance),
    pdf: (asFields(reply.pdf) as PdfTerms | null) ?? TRIAL_PDF,
    cardLimits: walletCardLimits(reply),
    grants: grants && {
      allowance: grant("allowance"),
      purchased: grant("purchased"),
      monthly: grant("monthly"),
      cap: grant("cap"),
    },
    allowance,
    allowanceAt: now,
    usageBudget: usageBudget(reply.usage),
    voice: reply.voiceEnabled !== false,
    signInGift: asInteger(reply.signInGift, 0) ?? 0,
  };
}

/** Takes in what a paid answer tells of the wallet. Answers may overtake each other, or be another wallet's. */
export function withUsage(wallet: WylaWallet, answer: Fields, now: number): WylaWallet {
  const budget = usageBudget(answer.usage);
  // The same object comes back, so nothing of another wallet's answer gets in, not even its
  // balance.
  if (budget && budget.walletId !== wallet.id) return wallet;
  // An answer without an allowance keeps the one held, together with its time.
  const allowance = answer.allowance ? parseAllowance(answer.allowance) : wallet.allowance;
  // An equal revision is taken as well: with 5 held, 5 and 6 replace it and 4 does not. Without a
  // held budget any revision will do, as none is below zero.
  const isNewest = budget && budget.revision >= (wallet.usageBudget?.revision ?? 0);
  // The points start from the reply and not from wallet.points, to which extraPoints has already
  // been applied.
  return {
    ...wallet,
    balance: asInteger(answer.remaining, 0) ?? wallet.balance,
    points: extraPoints(walletPoints(wallet.reply), allowance),
    allowance,
    allowanceAt: answer.allowance ? now : wallet.allowanceAt,
    usageBudget: isNewest ? budget : wallet.usageBudget,
  };
}

export function wylaPricing(
  hasWallet: boolean,
  budget: UsageBudget | null,
  allowance: Allowance | null,
): WylaPricing {
  if (!hasWallet) return "unknown";
  // A budget decides by its presence alone, even when nothing is left in it.
  return budget || coversRequests(allowance) ? "plan" : "points";
}
