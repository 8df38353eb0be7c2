import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";

const STOP_LIMIT_MS = 5000;

const claims = new Set<object>();

/**
 * The phone has one voice session, and a step of an old call may come after a new one has begun. So it is
 * stopped only when no call claims it. Answers the function that lets go; it may be called again.
 */
export function claimVoiceSession(device: { stopAudioSession(): Promise<void> }): () => Promise<void> {
  const own = {};
  claims.add(own);
  return async () => {
    claims.delete(own);
    if (claims.size === 0)
      await waitForNativeOperation(device.stopAudioSession(), { timeoutMs: STOP_LIMIT_MS });
  };
}
