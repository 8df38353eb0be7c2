/*
 * Sends one request and turns its answer into a parsed payload or an `HttpRequestError`. A
 * deadline promise races the exchange, and a timeout or the caller's signal settles it, so the
 * result does not depend on fetch obeying its cancellation. Answers and failures also go to a
 * monitor shared by all requests, which decides when a failure is worth reporting. The time the
 * app last left the front is shared as well, to tell which failures may count.
 */
import { captureError } from "@/core/errors/captureError";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { HttpRequestError } from "./httpRequestError";
import { createNetworkFailureMonitor, networkRoute } from "./networkFailureMonitor";
import { startTransferLimit } from "./transferLimit";

interface JsonAnswer {
  response: Response;
  /** Any JSON value, null included. */
  payload: unknown;
}

/**
 * Applies to refusals whatever `maxChars` the caller gave, so a tight limit on answers does not
 * cost the details of an error.
 */
const ERROR_BODY_MAX_CHARS = 2_000_000;

const monitor = createNetworkFailureMonitor();
let leftForegroundAt = 0;
try {
  onAppActivityChange((activity) => {
    if (activity !== "active") leftForegroundAt = Date.now();
  });
} catch {
  // Without the app's state, failures only count as if the app had stayed in front.
}

/** One request for JSON. Every failure is an `HttpRequestError`; it never retries. What is large gets more time. */
export async function requestJson(
  url: string,
  init: RequestInit = {},
  timeoutMs = 10_000,
  maxChars = 2_000_000,
): Promise<JsonAnswer> {
  const startedAt = Date.now();
  const startedInFront = getAppActivity() === "active";
  const request = new AbortController();
  const caller = init.signal;
  let giveUp!: (kind: "timeout" | "aborted") => void;
  const deadline = new Promise<never>((_, reject) => {
    giveUp = (kind) => {
      // Rejecting comes before aborting, so the race is settled with this kind before the
      // cancelled fetch can fail with an error of its own.
      reject(new HttpRequestError(kind));
      request.abort();
    };
  });
  const limit = startTransferLimit(timeoutMs, init.body, () => giveUp("timeout"));
  const cancel = () => giveUp("aborted");
  // A signal that is already aborted fires no event any more, so it is asked directly. The
  // exchange then stops before its fetch.
  if (caller?.aborted) cancel();
  caller?.addEventListener("abort", cancel, { once: true });
  try {
    const sent = { ...init, signal: request.signal };
    return await Promise.race([deadline, exchange(url, sent, maxChars, limit.answered)]);
  } catch (failure) {
    // What fetch itself throws, such as a TypeError when offline, becomes a network error.
    const error = failure instanceof HttpRequestError ? failure : new HttpRequestError("network");
    reportFailure(url, error, startedInFront && leftForegroundAt < startedAt);
    throw error;
  } finally {
    // Otherwise the timer would run on after the answer, and a long-lived caller signal would
    // gather a listener with each request.
    limit.end();
    caller?.removeEventListener("abort", cancel);
  }
}

async function exchange(
  url: string,
  init: RequestInit & { signal: AbortSignal },
  maxChars: number,
  onHead: (response: Response) => void,
): Promise<JsonAnswer> {
  if (init.signal.aborted) throw new HttpRequestError("aborted");
  // A server missing from the settings leaves an address without origin; a browser would ask its own page's host.
  if (!/^https?:/i.test(url)) throw new HttpRequestError("network");
  const response = await fetch(url, init);
  // Replaces the time limit for the head with one for the body, measured by the length that the
  // head names.
  onHead(response);
  const { status } = response;
  const route = networkRoute(url);
  // The flag is true at once for a refusal. A successful head passes false, and true follows only
  // when its body has proved to be JSON.
  monitor.recordAnswer(route, !response.ok, Date.now());
  const isJson = JSON_TYPE.test(response.headers.get("content-type") ?? "");
  if (!response.ok) {
    const payload = isJson ? await readErrorBody(response) : null;
    throw new HttpRequestError("http", status, retryDelay(response.headers.get("retry-after")), payload);
  }
  if (!isJson) throw new HttpRequestError("response", status);
  const text = await response.text();
  // Counts characters of the text already read, so it spares the parsing and not the download.
  if (text.length > maxChars) throw new HttpRequestError("response", status);
  let payload: unknown;
  try {
    payload = JSON.parse(text);
  } catch {
    throw new HttpRequestError("response", status);
  }
  monitor.recordAnswer(route, true, Date.now());
  return { response, payload };
}

/**
 * Accepts "application/json" and "application/problem+json; charset=utf-8", but not "text/json" or
 * "application/jsonp".
 */
const JSON_TYPE = /^application\/(?:[\w.-]+\+)?json(?:$| *;)/i;

/**
 * Gives null for an unreadable or overlong body instead of throwing, so the status still reaches
 * the caller.
 */
async function readErrorBody(response: Response): Promise<unknown> {
  try {
    const text = await response.text();
    return text.length <= ERROR_BODY_MAX_CHARS ? JSON.parse(text) : null;
  } catch {
    return null;
  }
}

/** The header holds seconds or a date. */
function retryDelay(header: string | null): number | null {
  if (header === null) return null;
  const seconds = Number(header);
  // "120" gives 120,000 ms, and a date 30 seconds ahead gives 30,000. A past date becomes 0, and
  // text that is neither stays NaN and ends as null.
  const delay = Number.isNaN(seconds) ? Date.parse(header) - Date.now() : seconds * 1000;
  return Number.isFinite(delay) ? Math.max(0, delay) : null;
}

function reportFailure(url: string, error: HttpRequestError, stayedSinceStart: boolean): void {
  try {
    // The app's state is asked again, because the app must be in front at the failure as well as
    // since the start.
    const stayedInForeground = stayedSinceStart && getAppActivity() === "active";
    const report = monitor.recordFailure(networkRoute(url), error, { now: Date.now(), stayedInForeground });
    if (report) captureError(new Error(report.safeMessage), report);
  } catch {
    // A fault in reporting must not hide the failure itself.
  }
}
