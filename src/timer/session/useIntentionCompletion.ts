import { useRef, useState } from "react";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";

interface Steps {
  flushPlanning(): Promise<unknown>;
  /** Completes the planned intention of the path. */
  completeLinkedIntention(pathId: string): Promise<unknown>;
  completePendingIntentionReview(review: PendingIntentionReview): Promise<boolean>;
}

/** Saves in one guarded step that an intention is done: a double tap does it once. */
export function useIntentionCompletion(steps: Steps) {
  const busy = useRef(false);
  const [isSaving, setSaving] = useState(false);
  const [failedSessionId, setFailedSessionId] = useState<string | null>(null);

  /** Answers whether it was saved. */
  async function complete(review: PendingIntentionReview): Promise<boolean> {
    if (busy.current) return false;
    busy.current = true;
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
      busy.current = false;
      setSaving(false);
    }
  }

  return { complete, isSaving, failedSessionId, isBusy: () => busy.current };
}
