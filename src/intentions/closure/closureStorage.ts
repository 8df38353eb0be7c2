/*
 * Keeps the closure state in one stored record and checks whatever is read back. Loading and
 * saving go through the record object, which hands stored data to parseIntentionClosureState. That
 * function builds the review and the continuation separately, field by field, and a half without a
 * usable required field becomes null. Small helpers clean times, texts and ids for both.
 */
import { asFields, asFinite, asOneOf, asString } from "@/core/parse";
import { createJointRecord } from "@/core/storage/jointRecord";
import { cutText } from "@/core/texts/cutText";
import { DAY_MS } from "@/core/time/days";
import { NEXT_STEP_MAX_LENGTH, TITLE_MAX_LENGTH } from "@/intentions/records/limits";
import { createIntentionPathId } from "@/intentions/records/path";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import {
  EMPTY_INTENTION_CLOSURE_STATE,
  type IntentionClosureState,
  type IntentionContinuation,
} from "./closureState";

/** After a week nobody remembers how a session went. */
const REVIEW_LIFETIME_MS = 7 * DAY_MS;
/** How far the device's clock may have been set back since. */
const CLOCK_TOLERANCE_MS = 60_000;

/**
 * Written as version 2, while the parser accepts 1 and 2 alike.
 */
const record = createJointRecord<IntentionClosureState>({
  key: "@vererazu/intention-closure-v1",
  empty: () => EMPTY_INTENTION_CLOSURE_STATE,
  isEmpty: (state) => !state.continuation && !state.pendingReview,
  // Passes the stored value only, so "now" is the time of the read.
  parse: (stored) => parseIntentionClosureState(stored),
  serialize: (state) => ({ ...state, version: 2 }),
});

/** Never fails: without the record only an offer is missing. */
export async function loadIntentionClosureState(): Promise<IntentionClosureState> {
  return record.read().catch(() => EMPTY_INTENTION_CLOSURE_STATE);
}

export function saveIntentionClosureState(state: IntentionClosureState): Promise<void> {
  // Unlike loading, a failed write reaches the caller.
  return record.write(state);
}

/** Each of the two halves is judged on its own. */
export function parseIntentionClosureState(stored: unknown, now = Date.now()): IntentionClosureState {
  const fields = asFields(stored);
  if (asOneOf(fields?.version, [1, 2]) === null) return EMPTY_INTENTION_CLOSURE_STATE;
  return {
    continuation: parseContinuation(fields?.continuation),
    pendingReview: parsePendingReview(fields?.pendingReview, now),
  };
}

function parsePendingReview(value: unknown, now: number): PendingIntentionReview | null {
  const fields = asFields(value);
  const closedAt = parseTime(fields?.closedAt);
  const intention = parseIntention(fields?.intention);
  const sessionId = parseId(fields?.sessionId);
  // Compared with null because 0 is a valid time.
  if (closedAt === null || !intention || !sessionId) return null;
  // A review dated 30 seconds ahead is kept, one 2 minutes ahead is dropped. Exactly 7 days old
  // still counts.
  if (closedAt > now + CLOCK_TOLERANCE_MS || now - closedAt > REVIEW_LIFETIME_MS) return null;
  // Without a usable path id, one is made from the session id.
  const pathId = parseId(fields?.pathId) ?? createIntentionPathId(sessionId);
  return { closedAt, intention, pathId, sessionId };
}

/**
 * Has no age limit, unlike the review.
 */
function parseContinuation(value: unknown): IntentionContinuation | null {
  const fields = asFields(value);
  const intention = parseIntention(fields?.intention);
  const savedAt = parseTime(fields?.savedAt);
  const sourceSessionId = parseId(fields?.sourceSessionId);
  // A stored null means no next step and becomes an empty text, which leaves null to mark a
  // damaged value that drops the continuation.
  const nextStep = fields?.nextStep === null ? "" : asString(fields?.nextStep);
  if (!intention || savedAt === null || !sourceSessionId || nextStep === null) return null;
  return {
    intention,
    nextStep: cutText(nextStep.trim(), NEXT_STEP_MAX_LENGTH) || null,
    pathId: parseId(fields?.pathId) ?? createIntentionPathId(sourceSessionId),
    savedAt,
    sourceSessionId,
  };
}

/**
 * 12.7 becomes 12 and -5 becomes 0; a value that is no finite number gives null.
 */
function parseTime(value: unknown): number | null {
  const time = asFinite(value);
  return time === null ? null : Math.max(0, Math.floor(time));
}

/**
 * Gives an empty text for a missing value, which both callers treat as a reason to drop their
 * half.
 */
function parseIntention(value: unknown): string {
  return cutText(asString(value)?.trim() ?? "", TITLE_MAX_LENGTH);
}

/**
 * Trimming only tests for blankness; the id itself comes back unchanged, so it still equals the
 * one it refers to.
 */
function parseId(value: unknown): string | null {
  const id = asString(value);
  return id?.trim() ? id : null;
}
