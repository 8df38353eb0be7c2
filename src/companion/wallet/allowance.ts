/*
 * Turns untrusted reply fields into a checked allowance or refusal, and tells when the day's
 * counters stop counting. An unknown plan voids the whole allowance, while most other bad fields
 * only cost their own part or fall back to a default. The time of fetching is not part of the
 * result: callers keep it and hand it to currentAllowance, which drops counters that are out of
 * date.
 */
import { asFields, asInteger, asOneOf, type Fields } from "@/core/parse";
import { addDays, startOfDay, toLocalDayKey } from "@/core/time/days";

/** "sample" is an introduction; with "free" every request is paid in points. */
const PLANS = ["full", "extended", "sample", "free"] as const;
const DAILY_LIMITS = ["chat", "images", "cards", "extra"] as const;

export const DEFAULT_EXTRA_PRICES = { message: 1, image: 2, cardSet: 2, videoMinute: 1 };

export interface DayCounters {
  chatUsed: number;
  chatLimit: number;
  cardSetsUsed: number;
  cardSetsLimit: number;
  imagesUsed: number;
  imagesLimit: number;
  resetsAt: string | null;
}

export interface Allowance {
  plan: (typeof PLANS)[number];
  video: { minutesLeft: number; monthly: number; saved: number; renewsAt: string | null } | null;
  /** Points that pay beyond the day's counters. */
  extra: number;
  today: DayCounters | null;
  sample: { messagesLeft: number; cardSetsLeft: number } | null;
  prices: typeof DEFAULT_EXTRA_PRICES;
}

export interface DailyLimit {
  limit: (typeof DAILY_LIMITS)[number];
  resetsAt: string | null;
  extra: number | null;
  price: number | null;
}

export interface AllowanceRefusal {
  dailyLimit?: DailyLimit;
  sampleEnded?: boolean;
  video?: { minutesNeeded: number; minutesLeft: number; extra: number; needed?: number };
}

/**
 * The range is 0 to 1,000,000; anything else is null, and the caller chooses between a default and
 * giving up the part.
 */
const asCount = (value: unknown) => asInteger(value, 0, 1_000_000);

export function asTime(value: unknown): string | null {
  // The text is returned as it came, but is known to parse. allowanceTurnsAt needs that: with NaN
  // its comparison would never be true.
  return typeof value === "string" && value.length <= 40 && !Number.isNaN(Date.parse(value)) ? value : null;
}

export function isFullPlan(plan: Allowance["plan"]): boolean {
  return plan === "full" || plan === "extended";
}

/**
 * Looks at the kind of plan alone, so a sample with no messages left still counts.
 */
export function coversRequests(allowance: Allowance | null): boolean {
  return allowance !== null && allowance.plan !== "free";
}

export function parseAllowance(raw: unknown): Allowance | null {
  const fields = asFields(raw) ?? {};
  const plan = asOneOf(fields.plan, PLANS);
  if (!plan) return null;
  // A price of 0 is out of range and gives the default, as a missing one does.
  const price = (name: keyof Allowance["prices"]) =>
    asInteger(asFields(fields.prices)?.[name], 1, 1000) ?? DEFAULT_EXTRA_PRICES[name];
  return {
    plan,
    video: isFullPlan(plan) ? parseVideo(asFields(fields.video) ?? {}) : null,
    extra: asCount(fields.extra) ?? 0,
    today: parseCounters(asFields(fields.today) ?? {}),
    sample: plan === "sample" ? parseSample(asFields(fields.sample) ?? {}) : null,
    prices: {
      message: price("message"),
      image: price("image"),
      cardSet: price("cardSet"),
      videoMinute: price("videoMinute"),
    },
  };
}

function parseVideo(fields: Fields): Allowance["video"] {
  const minutesLeft = asCount(fields.minutesLeft);
  const monthly = asCount(fields.monthly);
  // Both counts are required, since a made-up 0 would look like used-up minutes. Missing saved
  // minutes do become 0.
  if (minutesLeft === null || monthly === null) return null;
  return { minutesLeft, monthly, saved: asCount(fields.saved) ?? 0, renewsAt: asTime(fields.renewsAt) };
}

function parseCounters(fields: Fields): DayCounters | null {
  const needed = [fields.chatUsed, fields.chatLimit, fields.cardSetsUsed, fields.cardSetsLimit];
  // One unreadable chat or card count voids all counters, so that no limit is shown as 0 by
  // mistake. The image counts are optional and become 0.
  if (needed.some((value) => asCount(value) === null)) return null;
  const count = (name: keyof DayCounters) => asCount(fields[name]) ?? 0;
  return {
    chatUsed: count("chatUsed"),
    chatLimit: count("chatLimit"),
    cardSetsUsed: count("cardSetsUsed"),
    cardSetsLimit: count("cardSetsLimit"),
    imagesUsed: count("imagesUsed"),
    imagesLimit: count("imagesLimit"),
    resetsAt: asTime(fields.resetsAt),
  };
}

function parseSample(fields: Fields): Allowance["sample"] {
  const messagesLeft = asCount(fields.messagesLeft);
  return messagesLeft === null ? null : { messagesLeft, cardSetsLeft: asCount(fields.cardSetsLeft) ?? 0 };
}

/** Yesterday's counters never show as today's. */
export function currentAllowance(
  allowance: Allowance | null,
  fetchedAt: number,
  now = Date.now(),
): Allowance | null {
  if (!allowance?.today) return allowance;
  // The day keys also differ when the clock was set back to an earlier day, which the comparison
  // of times would miss.
  const isOver =
    toLocalDayKey(fetchedAt) !== toLocalDayKey(now) || now >= allowanceTurnsAt(allowance, fetchedAt);
  // Only the counters go; plan, video minutes, extra points and prices stay. The copy leaves the
  // caller's object untouched.
  return isOver ? { ...allowance, today: null } : allowance;
}

/**
 * The earlier of the next midnight and the given reset wins. Fetched at 15:00, a reset at 18:00
 * the same day turns the counters at 18:00, while one at 02:00 the next day leaves it at midnight.
 */
export function allowanceTurnsAt(allowance: Allowance, fetchedAt: number): number {
  // Counted in calendar days, since a day on which the clocks change does not have 24 hours.
  const midnight = startOfDay(addDays(toLocalDayKey(fetchedAt), 1));
  const resetsAt = allowance.today?.resetsAt;
  return resetsAt ? Math.min(midnight, Date.parse(resetsAt)) : midnight;
}

/** What a refusal's body tells of the allowance. */
export function allowanceRefusal(body: unknown): AllowanceRefusal {
  const fields = asFields(body) ?? {};
  const extra = asCount(fields.extra);
  const limit = asOneOf(fields.limit, DAILY_LIMITS);
  // With an unknown limit name the body tells nothing usable, and the result is empty.
  if (fields.code === "daily_limit" && limit) {
    const price = asInteger(fields.price, 0, 1000);
    return { dailyLimit: { limit, resetsAt: asTime(fields.resetsAt), extra, price } };
  }
  if (fields.code !== "balance") return {};
  const { sampleEnded } = fields;
  const minutesNeeded = asInteger(fields.minutesNeeded, 0, 10_000);
  const minutesLeft = asCount(fields.minutesLeft);
  // Starts at 1, so a 0 becomes null and is left out below.
  const needed = asInteger(fields.needed, 1, 1_000_000);
  // Spreading false adds nothing, so a key is present only when its fields could be read. The
  // video part needs both minute counts, while missing extra points become 0 in it.
  return {
    ...(typeof sampleEnded === "boolean" && { sampleEnded }),
    ...(minutesNeeded !== null &&
      minutesLeft !== null && {
        video: { minutesNeeded, minutesLeft, extra: extra ?? 0, ...(needed && { needed }) },
      }),
  };
}
