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

/** After these the server has certainly not acted, and would refuse a repeat as well. */
export function isFinalRefusal(error: unknown): boolean {
  return (
    error instanceof RoomApiError &&
    error.status >= 400 &&
    error.status < 500 &&
    ![408, 409, 429].includes(error.status)
  );
}

/** Whether the same way into a room may be open on another try. */
export function isRoomEntryRetryable(error: unknown): boolean {
  if (!(error instanceof RoomApiError)) return true;
  const { status } = error;
  return status === 0 || status === 408 || status === 429 || status >= 500;
}

/** What was meant is no longer there: with several hosts, another may have been faster. */
export function isNotFound(error: unknown): boolean {
  return error instanceof RoomApiError && error.code === "not_found";
}

/** A missing route is refused by the server's frame: without a word of the rooms, or with its own. */
const FRAME_CODES = ["network", "rest_no_route"];

/** The service is of a version that does not offer this yet. */
export function isMissingRoute(error: unknown): boolean {
  return (
    error instanceof RoomApiError &&
    [404, 405, 501].includes(error.status) &&
    FRAME_CODES.includes(error.code)
  );
}
