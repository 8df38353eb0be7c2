/*
 * Holds the rules for what stays open after a focus session, as functions that answer a new state
 * and leave the given one unchanged. A finished session may become a pending review; completing,
 * continuing or skipping it removes the question, and restoring brings it back. There is room for
 * one review and one continuation at a time. Nothing is stored here, so callers have to save the
 * answer themselves.
 */
import { cutText } from "@/core/texts/cutText";
import { NEXT_STEP_MAX_LENGTH } from "@/intentions/records/limits";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import type { IntentionSessionRecord } from "@/intentions/records/session";

/** An intention that the user wants to go on with; offered again at the next start. */
export interface IntentionContinuation {
  intention: string;
  /**
   * Null when the user gave no next step; a blank one is turned into null as well.
   */
  nextStep: string | null;
  pathId: string;
  savedAt: number;
  sourceSessionId: string;
}

/** What is left open after focus: the question about the last intention, and the one to continue. */
export interface IntentionClosureState {
  continuation: IntentionContinuation | null;
  pendingReview: PendingIntentionReview | null;
}

/**
 * One shared object, so it must not be changed in place.
 */
export const EMPTY_INTENTION_CLOSURE_STATE: IntentionClosureState = {
  continuation: null,
  pendingReview: null,
};

/** Shorter focus is no reason to ask how it went. */
export const INTENTION_CLOSURE_MIN_FOCUS_SECONDS = 11;

/**
 * Answers null unless an ended focus session has a path, a text and enough focus: 10 seconds give
 * no question, 11 do.
 */
export function createPendingIntentionReview(session: IntentionSessionRecord): PendingIntentionReview | null {
  const intention = session.originalText.trim();
  if (
    session.kind !== "focus" ||
    session.intentionPathId === null ||
    !intention ||
    session.actualDurationSeconds < INTENTION_CLOSURE_MIN_FOCUS_SECONDS ||
    session.endedAt === null ||
    session.status === "active"
  ) {
    return null;
  }
  return { closedAt: session.endedAt, intention, pathId: session.intentionPathId, sessionId: session.id };
}

export function addPendingIntentionReview(
  state: IntentionClosureState,
  review: PendingIntentionReview,
): IntentionClosureState {
  // The same session gives back the same object, so a repeated call changes nothing. Another
  // session replaces the open question.
  return state.pendingReview?.sessionId === review.sessionId ? state : { ...state, pendingReview: review };
}

/**
 * Also drops the continuation if it belongs to the completed path; one of another path stays.
 */
export function completePendingIntentionReview(state: IntentionClosureState): IntentionClosureState {
  if (!state.pendingReview) return state;
  return { ...withoutContinuationOf(state, state.pendingReview.pathId), pendingReview: null };
}

/**
 * Overwrites an earlier continuation, even one of another path.
 */
export function continuePendingIntentionReview(
  state: IntentionClosureState,
  nextStep: string,
  savedAt = Date.now(),
): IntentionClosureState {
  if (!state.pendingReview) return state;
  return { continuation: continuationOf(state.pendingReview, nextStep, savedAt), pendingReview: null };
}

/**
 * Leaves the continuation alone, even one of the skipped path.
 */
export function skipPendingIntentionReview(state: IntentionClosureState): IntentionClosureState {
  return state.pendingReview ? { ...state, pendingReview: null } : state;
}

/** Undoes an answer. A path that is older than the reviewed session was under way before it. */
export function restorePendingIntentionReview(
  state: IntentionClosureState,
  review: PendingIntentionReview,
  savedAt = Date.now(),
): { closureState: IntentionClosureState; pathStatus: "ongoing" | "undecided" } {
  // Path "a" with session "b" is ongoing and gets a new continuation without a next step. Path "b"
  // with session "b" began with that session, so it becomes undecided and its continuation is
  // removed.
  if (review.pathId !== review.sessionId) {
    return {
      closureState: { continuation: continuationOf(review, "", savedAt), pendingReview: review },
      pathStatus: "ongoing",
    };
  }
  return {
    closureState: { ...withoutContinuationOf(state, review.pathId), pendingReview: review },
    pathStatus: "undecided",
  };
}

export function dismissIntentionContinuation(state: IntentionClosureState): IntentionClosureState {
  return state.continuation ? { ...state, continuation: null } : state;
}

/**
 * Without a continuation, or with one of another path, the same object comes back.
 */
export function withoutContinuationOf(state: IntentionClosureState, pathId: string): IntentionClosureState {
  return state.continuation?.pathId === pathId ? dismissIntentionContinuation(state) : state;
}

function continuationOf(
  review: PendingIntentionReview,
  nextStep: string,
  savedAt: number,
): IntentionContinuation {
  return {
    intention: review.intention,
    nextStep: cutText(nextStep.trim(), NEXT_STEP_MAX_LENGTH) || null,
    pathId: review.pathId,
    savedAt,
    sourceSessionId: review.sessionId,
  };
}
