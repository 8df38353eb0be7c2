import { useRef, useState } from "react";
import { useHeldBySave } from "@/core/storage/useHeldBySave";
import { SAVE_PATIENCE_MS } from "@/core/storage/waitForSave";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";

interface Steps {
  flushPlanning(): Promise<unknown>;
  /** Completes the planned intention of the path. */
  completeLinkedIntention(pathId: string): Promise<unknown>;
  completePendingIntentionReview(review: PendingIntentionReview): Promise<boolean>;
}

/**
 * Saves in one guarded step that an intention is done: a double tap does it once. A slow save goes on, but
 * `isSaving` and `isBusy` hold nobody up for longer than the user waits for any other.
 */
export function useIntentionCompletion(steps: Steps) {
  const startedAt = useRef<number | null>(null);
  const [isSaving, setSaving] = useState(false);
  const [failedSessionId, setFailedSessionId] = useState<string | null>(null);

  /** Answers whether it was saved. */
  async function complete(review: PendingIntentionReview): Promise<boolean> {
    if (startedAt.current !== null) return false;
    startedAt.current = performance.now();
    setSaving(true);
    setFailedSessionId(null);
    try {
      await steps.flushPlanning();
      await steps.completeLinkedIntention(review.pathId);
      return await steps.completePendingIntentionReview(review);
    } catch {
      setFailedSessionId(review.sessionId);
      return false;
    } finally {
      startedAt.current = null;
      setSaving(false);
    }
  }

  return {
    complete,
    isSaving: useHeldBySave(isSaving),
    failedSessionId,
    /** As `isSaving`, for whoever cannot wait for the next drawing. */
    isBusy: () => startedAt.current !== null && performance.now() - startedAt.current < SAVE_PATIENCE_MS,
  };
}
