/*
 * Keeps a user's wallet in memory, takes the price of each request from it and reports what is
 * left. A wallet is one plain object that is changed in place, and its kind decides which of its
 * fields pay. Charging first tries to pay: a refusal comes back as a finished reply, and only a
 * payment is written to the history. The descriptions just read the wallet, and the time comes
 * from the caller.
 */
import { randomBytes, randomUUID } from "node:crypto";
import { refuse, type Reply } from "../reply";

export type WalletKind = "budget" | "points" | "allowance" | "sample";
export type Wallet = ReturnType<typeof newWallet>;

export const BUDGET_MICROS = 1_000_000;
export const WELCOME_POINTS = 40;
const DAY_MS = 86_400_000;
/**
 * The keys must be those of the wallet's `used`, since one name picks both the count and its
 * limit.
 */
const DAILY = { chat: 20, cardSets: 3 };

/** What a request costs in each kind of wallet. */
export interface Price {
  /**
   * Only a "points" wallet pays with this; `micros` is taken from a budget, yet written to the
   * history for every kind.
   */
  points: number;
  micros: number;
  isCardSet?: boolean;
}

export function newWallet(kind: WalletKind) {
  const id = `wyla_${randomUUID()}`;
  return {
    id,
    token: `${id}.${randomBytes(32).toString("base64url")}`,
    kind,
    /** The account's id. */
    owner: null as string | null,
    /** With an allowance, these are its extra points. */
    balance: WELCOME_POINTS,
    currentMicros: BUDGET_MICROS,
    extraMicros: 0,
    used: { chat: 0, cardSets: 0 },
    sample: { messagesLeft: 8, cardSetsLeft: 1 },
    /** Points for the guest who signs in. */
    gift: 0,
    /** What the service can do for it. With `voice` "elevenlabs" it prefers the second voice service. */
    switches: { protocol: "live-v1", controls: 1, manifest: 1 } as Record<string, unknown>,
    /** The newest first. */
    charges: [] as { id: string; feature: string; at: number; charge: number; outcome: "settled" }[],
  };
}

/** Takes the price, or gives the refusal. */
export function charge(
  wallet: Wallet,
  id: string,
  price: Price,
  useExtra: boolean,
  now: number,
): Reply | null {
  // A refusal leaves the wallet and its history as they were.
  const refusal = pay(wallet, price, useExtra);
  if (refusal) return refusal;
  const feature = price.isCardSet ? "wyla_cards" : "wyla_help";
  wallet.charges.unshift({ id, feature, at: now, charge: price.micros, outcome: "settled" });
  return null;
}

function pay(wallet: Wallet, { points, micros, isCardSet }: Price, useExtra: boolean): Reply | null {
  const counter = isCardSet ? "cardSets" : "chat";
  const sampled = isCardSet ? "cardSetsLeft" : "messagesLeft";
  // With an allowance, what a request costs in extra points once the day's count is full. With 1
  // point left a chat still goes through, but a card set is refused.
  const extraPrice = isCardSet ? 2 : 1;
  if (wallet.kind === "budget") {
    // The extra purse opens only when the current one is exactly empty and the user agreed to it.
    const purse = wallet.currentMicros === 0 && useExtra ? "extraMicros" : "currentMicros";
    if (wallet[purse] === 0) return refuse(402, "balance");
    // The last request may cost more than is left: 300 less 500 gives 0, and the missing 200 is
    // not taken from the other purse. Stopping at 0 keeps the test for an empty purse true.
    wallet[purse] = Math.max(0, wallet[purse] - micros);
  } else if (wallet.kind === "points") {
    if (wallet.balance < points) return refuse(402, "balance", { needed: points });
    wallet.balance -= points;
  } else if (wallet.kind === "sample") {
    if (wallet.sample[sampled] === 0) return refuse(402, "balance", { sampleEnded: true });
    wallet.sample[sampled] -= 1;
  } else if (wallet.used[counter] < DAILY[counter]) wallet.used[counter] += 1;
  else if (useExtra && wallet.balance >= extraPrice) wallet.balance -= extraPrice;
  else
    return refuse(429, "daily_limit", {
      limit: isCardSet ? "cards" : "chat",
      extra: wallet.balance,
      price: extraPrice,
    });
  return null;
}

/** The part of every paid answer that tells what is left. */
export function describeUsage(wallet: Wallet, now: number) {
  const { kind, balance, used, charges, currentMicros, extraMicros } = wallet;
  // Midnight UTC, twenty days after the day of `now` began: any time within day 1 gives the start
  // of day 21, so the answer stays the same all day.
  const renewsAt = new Date((Math.floor(now / DAY_MS) + 20) * DAY_MS).toISOString();
  const today = {
    chatUsed: used.chat,
    chatLimit: DAILY.chat,
    cardSetsUsed: used.cardSets,
    cardSetsLimit: DAILY.cardSets,
  };
  const video = { minutesLeft: 40, monthly: 120, saved: 15, renewsAt };
  const amounts = { referenceMicros: BUDGET_MICROS, currentMicros, extraMicros, rolloverMicros: 0 };
  const budget = { version: 2, walletId: wallet.id, revision: charges.length, plan: "monthly", ...amounts };
  // A false condition spreads to nothing, so a "points" wallet gets `remaining` alone.
  return {
    remaining: balance,
    ...(kind === "allowance" && { allowance: { plan: "full", extra: balance, today, video } }),
    ...(kind === "sample" && { allowance: { plan: "sample", sample: wallet.sample } }),
    ...(kind === "budget" && { usage: { ...budget, renewsAt, rolloverExpiresAt: null, history: charges } }),
  };
}

export function describeWallet(wallet: Wallet, now: number) {
  // `remaining` goes out as `balance`, and the rest is spread last, so a switch can replace a
  // fixed field below but not `usage` or `allowance`.
  const { remaining: balance, ...usage } = describeUsage(wallet, now);
  return {
    id: wallet.id,
    balance,
    welcomePoints: WELCOME_POINTS,
    grants: { allowance: balance, purchased: 0, monthly: 400, cap: 500 },
    pdf: { maxPages: 10, points: 10 },
    youtube: 1,
    cardMistakes: 1,
    cardQuestions: 1,
    cardImages: 3,
    signInGift: wallet.gift,
    ...wallet.switches,
    ...usage,
  };
}
