/*
 * Turns the user's answers into two writes: the status of the intention's path, through the queued
 * repository, and the closure state held in `core`. The path is written first, except when a
 * review is restored. Because other actions can happen during each wait, the operations read the
 * closure anew afterwards, and the two that answer a review return false when it is no longer open
 * to an answer.
 */
import {
  completePendingIntentionReview,
  continuePendingIntentionReview,
  dismissIntentionContinuation,
  restorePendingIntentionReview,
  skipPendingIntentionReview,
  withoutContinuationOf,
} from "@/intentions/closure/closureState";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import type { ReviewOperations } from "./intentions";
import type { StoreCore } from "./storeCore";

/** What the user says about an intention: in the closure state and on the intention's path. */
export function createReviewOperations(core: StoreCore): ReviewOperations {
  const { repository } = core;

  // Both ids must match, since a resumed path can have reviews from several sessions. The closure
  // is read at each call, so asking again after an await gives the current answer.
  function isPending({ pathId, sessionId }: PendingIntentionReview): boolean {
    const pending = core.closure().pendingReview;
    return pending?.pathId === pathId && pending.sessionId === sessionId;
  }

  /** An answer can be changed until the next session or the next question. */
  function canAnswerAgain(): boolean {
    return core.activeSession.get() === null && core.closure().pendingReview === null;
  }

  return {
    async completePendingIntentionReview(review) {
      if (isPending(review)) {
        // The path is completed as of the moment the review closed, not the moment of the answer.
        await repository.markStoredIntentionPathCompleted(review.pathId, review.closedAt);
        // A new session or question may have replaced the review during the write. Its closure
        // must not be overwritten, and `saveClosure` guards the time of its own saving in the same
        // way.
        return isPending(review) && core.saveClosure(completePendingIntentionReview(core.closure()));
      }
      if (!canAnswerAgain()) return false;
      // Here the review was answered before. A path that is already completed is not written a
      // second time.
      const activity = await repository.getStoredIntentionPathActivity(review.pathId);
      if (activity?.path.status !== "completed") {
        await repository.markStoredIntentionPathCompleted(review.pathId, review.closedAt);
      }
      const closure = core.closure();
      // A path kept earlier may still be offered as the continuation, which a completed one must
      // not be. Getting the same object back means that there is nothing to save.
      const next = withoutContinuationOf(closure, review.pathId);
      if (next !== closure) await core.saveClosure(next);
      return true;
    },

    async resolveIntentionReview(review, keep) {
      if (!isPending(review) && !canAnswerAgain()) return false;
      const now = Date.now();
      if (keep) await repository.markStoredIntentionPathContinued(review.pathId, null, now);
      else await repository.markStoredIntentionPathReviewDeferred(review.pathId, now);
      // Asked again because the path write took time; a session begun meanwhile makes this answer
      // too late for the closure.
      if (!isPending(review) && !canAnswerAgain()) return false;
      // The review is put back as pending so that a changed answer takes the same route as a first
      // one. After a skip, for example, `pendingReview` is null, and keeping needs the review to
      // build the continuation.
      const closure = { ...core.closure(), pendingReview: review };
      return core.saveClosure(
        keep ? continuePendingIntentionReview(closure, "", now) : skipPendingIntentionReview(closure),
      );
    },

    async restorePendingIntentionReview(review) {
      const now = Date.now();
      const { closureState, pathStatus } = restorePendingIntentionReview(core.closure(), review, now);
      // The question shows again at once, before the path is written. `pathStatus` then says which
      // status the path returns to.
      core.replaceClosure(closureState);
      if (pathStatus === "ongoing") await repository.markStoredIntentionPathResumed(review.pathId, now);
      else await repository.markStoredIntentionPathUndecided(review.pathId, now);
    },

    // Only the offer goes away; the path keeps its status.
    dismissIntentionContinuation() {
      core.replaceClosure(dismissIntentionContinuation(core.closure()));
    },

    async updateIntentionPathStatus({ pathId, status, nextStep }) {
      const now = Date.now();
      // Keeping a path changes its row only, and the closure stays as it is.
      if (status === "ongoing") {
        await repository.markStoredIntentionPathContinued(pathId, nextStep, now);
        return;
      }
      await repository.markStoredIntentionPathCompleted(pathId, now);
      const closure = core.closure();
      const next = withoutContinuationOf(closure, pathId);
      // Waited for: a start that still finds the continuation takes its path up again.
      if (next !== closure) await core.saveClosure(next);
    },
  };
}
