export type HttpFailureKind =
  /** The caller cancelled. */
  | "aborted"
  | "timeout"
  /** No answer came. */
  | "network"
  /** The server answered with a status outside 200 to 299. */
  | "http"
  /** A good status, but no acceptable JSON. */
  | "response";

export class HttpRequestError extends Error {
  override readonly name = "HttpRequestError";

  constructor(
    readonly kind: HttpFailureKind,
    /** 0 when there was no answer. */
    readonly status = 0,
    /** The delay that the server asked for. */
    readonly retryAfterMs: number | null = null,
    /** The JSON body of an "http" failure. */
    readonly payload: unknown = null,
  ) {
    super(`API request failed: ${kind} (${status})`);
  }
}
