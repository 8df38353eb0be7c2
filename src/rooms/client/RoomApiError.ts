export class RoomApiError extends Error {
  override readonly name = "RoomApiError";

  constructor(
    /** The server's word, or "network", "timeout", "unavailable", "identity" or "contract". */
    readonly code: string,
    /** 0 when there was no answer. */
    readonly status = 0,
    /** The other fields of the server's refusal. */
    readonly details?: { retryAfterMs: number | null; [field: string]: unknown },
  ) {
    super(`Focus rooms request failed: ${code}`);
  }
}
