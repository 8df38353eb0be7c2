/*
 * Turns whatever was thrown into a small record of a failure, and checks such records when they
 * are stored or read back. wylaFailure takes code, status and kind from the error by their shape,
 * not by its class, and issueOf chooses from them what the user is told. parseWylaFailure accepts
 * only values from the lists below or within fixed ranges, so a new issue, stage or kind must be
 * in its list to pass.
 */
import { asFields, asFinite, asInteger, asOneOf, type Fields } from "@/core/parse";

export const FAILURE_STAGES = [
  "identity",
  "wallet",
  "start",
  "ready",
  "call",
  "send",
  "feedback",
  "execute",
  "end",
  "storage",
] as const;

const ISSUES = [
  "balance",
  "identity",
  "busy",
  "unavailable",
  "connection",
  "interrupted",
  "timeout",
  "rate",
  "unknown",
  "save",
  "update",
  "permission",
  "request_uncertain",
  "request_expired",
  "other_wallet",
  "request_pending",
  "request_failed",
  "bundle_expired",
  "context_limit",
  "paused",
  "daily_limit",
  "overloaded",
  "too_large",
  "slow_reply",
] as const;

const KINDS = ["timeout", "aborted", "network", "http", "response"] as const;
const CODES_IN_MESSAGES = ["context_limit", "command_timeout", "invalid_arguments"];
/**
 * The last millisecond that a JavaScript Date can hold; formatting a later time would throw.
 */
const LATEST_TIME = 8_640_000_000_000_000;

export type FailureStage = (typeof FAILURE_STAGES)[number];
export type WylaIssue = (typeof ISSUES)[number];

/** All that is kept of a failure: no text of the user's, and no id. */
export interface WylaFailure {
  /** What the user is told. */
  issue: WylaIssue;
  stage: FailureStage;
  code: string;
  status: number | null;
  kind: (typeof KINDS)[number] | null;
  at: number;
}

export function isFailureCode(value: unknown): value is string {
  // The pattern leaves no room for "|", which joins the parts of a report's row.
  return typeof value === "string" && /^[a-z][a-z0-9_]{0,63}$/.test(value);
}

export function toIssue(value: unknown): WylaIssue {
  return asOneOf(value, ISSUES) ?? "unknown";
}

export function wylaFailure(
  error: unknown,
  stage: FailureStage,
  balance: number | null = null,
  at = Date.now(),
): WylaFailure {
  const fields = asFields(error);
  const details = asFields(fields?.details);
  // A message counts only when it is exactly one of three fixed words. Any other text is dropped
  // and the code becomes "unknown".
  const code = isFailureCode(fields?.code)
    ? fields.code
    : (asOneOf(fields?.message, CODES_IN_MESSAGES) ?? "unknown");
  const facts = { stage, code, status: asInteger(details?.status), kind: asOneOf(details?.kind, KINDS) };
  return { issue: issueOf(facts, details ?? {}, balance), ...facts, at };
}

function issueOf(
  facts: Omit<WylaFailure, "issue" | "at">,
  { aiCode, refusal }: Fields,
  balance: number | null,
): WylaIssue {
  const { stage, code, status, kind } = facts;
  // A code that is itself an issue's name can be the answer at the end, if nothing before that
  // decides.
  const named = toIssue(code);
  const isServerFault = status !== null && status >= 500;
  // The first match wins, so the order of these lines is part of the rule. A 402 whose aiCode is
  // "budget" is told as "balance" when the code says so, and as "daily_limit" otherwise.
  if (status === 402 && code === "balance") return "balance";
  if (aiCode === "paused") return "paused";
  // Whatever its status: "too many requests" would hide the limit, and the extra credit that lifts it.
  if (aiCode === "budget" || asFields(refusal)?.dailyLimit) return "daily_limit";
  if (aiCode === "busy") return "overloaded";
  if (aiCode === "input_too_large") return "too_large";
  if (aiCode === "timeout") return ["start", "ready", "call"].includes(stage) ? "timeout" : "slow_reply";
  if (status === 426) return "update";
  if (status === 429 && named !== "busy") return "rate";
  if (status === 402) return "balance";
  if (status === 401) return "identity";
  if (named === "unavailable" && balance === 0) return "balance";
  // A send that timed out may still have arrived, so the user is not told that it failed.
  if (kind === "timeout" || status === 408) return stage === "send" ? "request_uncertain" : "timeout";
  // Must come before the next line, which would call a 502 at "start" a lost connection although a
  // server answered.
  if (named === "connection" && stage !== "call" && kind === "http" && isServerFault) return "unavailable";
  if (kind === "network" || named === "connection") return stage === "call" ? "interrupted" : "connection";
  if (named === "unknown" && isServerFault) return "unavailable";
  if (named === "unknown" && stage === "storage") return "save";
  return code === "command_timeout" ? "request_uncertain" : named;
}

export function parseWylaFailure(value: unknown): WylaFailure | null {
  const fields = asFields(value) ?? {};
  const issue = asOneOf(fields.issue, ISSUES);
  const stage = asOneOf(fields.stage, FAILURE_STAGES);
  const status = asInteger(fields.status, 0, 599);
  const kind = asOneOf(fields.kind, KINDS);
  const at = asFinite(fields.at);
  // A value out of range was turned into null above and no longer equals its field: 600 is
  // refused, while a status that is null already passes. A field that is missing altogether is
  // refused as well.
  if (!issue || !stage || !isFailureCode(fields.code) || status !== fields.status || kind !== fields.kind)
    return null;
  return at === null || at < 0 || at > LATEST_TIME
    ? null
    : { issue, stage, code: fields.code, status, kind, at };
}
