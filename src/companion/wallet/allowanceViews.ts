/*
 * Derives what is shown of an allowance: shares, nearness to a limit, what extra credit covers,
 * and the badge, note and limit of the chat. chatAllowanceView tests its cases in order and the
 * first that fits decides; the sample plan branches off to an order of its own. Nothing here reads
 * the clock or storage, so callers pass in the current day and counters that still hold.
 */
import { clamp } from "@/core/clamp";
import type { LocalDayKey } from "@/core/time/days";
import type { Allowance, DailyLimit, DayCounters } from "./allowance";

/** From here down, the introduction's messages are counted aloud. */
export const SAMPLE_COUNTER_FROM = 5;

/**
 * A limit of 0 gives 0 instead of a division by zero, and use beyond the limit stays at 1.
 */
export function usageShare(used: number, limit: number): number {
  return limit > 0 ? clamp(used / limit, 0, 1) : 0;
}

/**
 * Nine tenths, rounded up: a limit of 20 gives 18, and 25 gives 23. At least 1, so an unused
 * counter is never near.
 */
export function nearFrom(limit: number): number {
  return Math.max(1, Math.ceil((limit * 9) / 10));
}

/**
 * Ends where chatAtLimit begins. Limits below 10 are never near: 9 would start at 9, which is
 * already the limit.
 */
export function chatNearLimit(today: DayCounters | null): boolean {
  return today !== null && today.chatUsed >= nearFrom(today.chatLimit) && today.chatUsed < today.chatLimit;
}

export function chatAtLimit(today: DayCounters | null): boolean {
  return today !== null && today.chatLimit > 0 && today.chatUsed >= today.chatLimit;
}

export function cardSetsAtLimit(today: DayCounters | null): boolean {
  return today !== null && today.cardSetsLimit > 0 && today.cardSetsUsed >= today.cardSetsLimit;
}

/** Whether extra credit pays one more request. */
export function extraCovers(refused: Omit<DailyLimit, "resetsAt">, extra = refused.extra): boolean {
  // Credit never covers the limit "extra", and an unknown or zero price covers nothing.
  const { limit, price } = refused;
  return limit !== "extra" && extra !== null && price !== null && price > 0 && extra >= price;
}

export function videoMinutesCovered({ video, extra, prices }: Allowance): number {
  // With 3 minutes left, 2 saved, 7 points and a price of 2 this is 5 + 3 = 8; the odd point buys
  // nothing.
  return (video ? video.minutesLeft + video.saved : 0) + Math.floor(extra / Math.max(1, prices.videoMinute));
}

export function videoAllowanceView(allowance: Allowance, neededMinutes: number | null = null) {
  const { minutesLeft: left = 0, monthly = 0, saved = 0, renewsAt = null } = allowance.video ?? {};
  const covered = videoMinutesCovered(allowance);
  // Holds the minutes that are covered, not those that lack: 10 needed with 8 covered gives 8, and
  // 8 needed gives null.
  const short = neededMinutes !== null && neededMinutes > covered ? covered : null;
  return { left, monthly, saved, extra: allowance.extra, renewsAt, share: usageShare(left, monthly), short };
}

export interface ChatAllowanceState {
  allowance: Allowance | null;
  dailyLimit: DailyLimit | null;
  sampleEnded: boolean;
  extraDay: LocalDayKey | null;
  nearDay: LocalDayKey | null;
  day: LocalDayKey;
  autoExtra?: boolean;
}

export interface ChatAllowanceView {
  badge: "balance" | "extra" | "none";
  note: { kind: "near" } | { kind: "sample"; left: number } | null;
  limit: { kind: "sampleEnded" } | { kind: "daily"; extra: number; covers: boolean } | null;
  /** Extra credit pays without the user having been asked. */
  extraNow: boolean;
}

const NOTHING = { note: null, limit: null, extraNow: false };

export function chatAllowanceView(state: ChatAllowanceState): ChatAllowanceView {
  const { allowance, dailyLimit, day } = state;
  if (!allowance || allowance.plan === "free") return { ...NOTHING, badge: "balance" };
  if (allowance.plan === "sample") return sampleView(allowance, state);
  // Where a refusal states credit or price, it goes before the allowance's own figures.
  const extra = dailyLimit?.extra ?? allowance.extra;
  const price = dailyLimit?.price ?? allowance.prices.message;
  // Either is enough, since a refusal may come while the local counters are still below the limit.
  const isAtLimit = dailyLimit?.limit === "chat" || chatAtLimit(allowance.today);
  const covers = extraCovers({ limit: dailyLimit?.limit ?? "chat", extra, price });
  const extraNow = state.autoExtra === true && isAtLimit && covers;
  // Comes before the limit, so whoever agreed to pay today sees the badge and no limit notice.
  if (state.extraDay === day || extraNow) return { ...NOTHING, badge: "extra", extraNow };
  if (isAtLimit) return { ...NOTHING, badge: "none", limit: { kind: "daily", extra, covers } };
  // A note already shown today is not repeated.
  const isNear = state.nearDay !== day && chatNearLimit(allowance.today);
  return { ...NOTHING, badge: "none", note: isNear ? { kind: "near" } : null };
}

function sampleView({ sample, extra, prices }: Allowance, state: ChatAllowanceState): ChatAllowanceView {
  const plain = { ...NOTHING, badge: state.extraDay === state.day ? "extra" : "none" } as const;
  const ended = { ...plain, limit: { kind: "sampleEnded" } } as const;
  if (state.sampleEnded) return ended;
  // Credit for one message hides the countdown even at 0 messages left, but not an end that was
  // reported, which is tested first.
  if (extra >= prices.message || !sample) return plain;
  const left = sample.messagesLeft;
  if (left === 0) return ended;
  // 5 messages left give the note, 6 do not.
  return left <= SAMPLE_COUNTER_FROM ? { ...plain, note: { kind: "sample", left } } : plain;
}
