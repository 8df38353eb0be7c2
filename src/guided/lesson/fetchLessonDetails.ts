/*
 * Asks the content server for one lesson and sorts whatever goes wrong into a `LessonFailure`.
 * `fetchLessonDetails` leaves the exchange to `send`, judges the status first, and only then has
 * `parseLessonDetails` check the body. The caller's signal and the transfer limit both end the
 * request through one controller that belongs to `send`.
 */
import { asFields, parseJson } from "@/core/parse";
import { startTransferLimit } from "@/core/requests/transferLimit";
import { CONTENT_API_BASE } from "@/core/settings";
import { GUIDED_REQUEST_TIMEOUT_MS } from "@/guided/catalog/fetchGuidedContentCatalog";
import { type LessonDetails, parseLessonDetails } from "./lessonDetails";

export type LessonFailure = "region" | "unavailable" | "server" | "connection";

export class LessonRequestError extends Error {
  override readonly name = "LessonRequestError";

  constructor(readonly reason: LessonFailure) {
    super(`Lesson request: ${reason}`);
  }
}

/** Fails only with a `LessonRequestError`. */
export async function fetchLessonDetails(id: string, signal: AbortSignal): Promise<LessonDetails> {
  const { ok, status, body } = await send(id, signal).catch(() => {
    // An abort by the caller arrives here too, as `connection`, so a caller looks at its own
    // signal before it shows the reason.
    throw new LessonRequestError("connection");
  });
  if (!ok) {
    const isRegion = asFields(body)?.code === "pgc_region_unavailable";
    throw new LessonRequestError(isRegion ? "region" : status === 404 ? "unavailable" : "server");
  }
  try {
    const details = parseLessonDetails(body);
    // Thrown inside the `try`, so an answer for another lesson ends as `server`, just like a
    // malformed one.
    if (details.id !== id) throw new Error("Lesson identity mismatch");
    return details;
  } catch {
    throw new LessonRequestError("server");
  }
}

async function send(id: string, signal: AbortSignal) {
  // A browser would ask the app's own host.
  if (!CONTENT_API_BASE) throw new Error("There is no content server");
  const request = new AbortController();
  const abort = () => request.abort();
  const limit = startTransferLimit(GUIDED_REQUEST_TIMEOUT_MS, null, abort);
  // A signal that is already aborted fires no further event, so the listener alone would miss it.
  if (signal.aborted) abort();
  signal.addEventListener("abort", abort);
  try {
    const response = await fetch(`${CONTENT_API_BASE}/lessons/${encodeURIComponent(id)}`, {
      method: "POST",
      headers: { Accept: "application/json", "Content-Type": "application/json" },
      body: JSON.stringify({ appUserId: null }),
      cache: "no-store",
      signal: request.signal,
    });
    limit.answered(response);
    // The `await` keeps the reading of the body inside the `try`, so a caller can still abort it.
    return { ok: response.ok, status: response.status, body: parseJson(await response.text()) };
  } finally {
    limit.end();
    signal.removeEventListener("abort", abort);
  }
}
