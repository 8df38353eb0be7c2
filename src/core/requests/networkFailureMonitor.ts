/*
 * Turns failed requests into at most one error report per route and code. The address is first
 * reduced to a route of known words, then the failure gets a cause and a code, and the monitor
 * decides whether it is worth reporting. Answers matter as well: they show that other routes still
 * work and can end a streak of failures. All of this is held in memory by the monitor, so a new
 * one starts from nothing.
 */
import type { ErrorReportContext } from "@/core/errors/errorEvent";
import { asFields, asUrl } from "@/core/parse";
import type { HttpFailureKind } from "./httpRequestError";

/** One kind of request, named without identifiers: service "ai", route "ai/commands". */
export interface NetworkRoute {
  service: string;
  route: string;
}

/**
 * An address under "api" whose next segment is not listed here is reported as "other".
 */
const BACKEND_SERVICES = new Set([
  "account",
  "ai",
  "focus-rooms",
  "focusing-now",
  "installations",
  "intentions",
  "live-activities",
  "smart-wyla",
]);

/**
 * Only these words may follow a service in a route. Anything else is dropped, which keeps
 * identifiers out of reports and the number of routes small.
 */
const ROUTE_NAMES = new Set([
  "answers",
  "app-media",
  "app-updates",
  "apple",
  "backup",
  "card-packs",
  "cards",
  "classify",
  "commands",
  "config",
  "content-reports",
  "google",
  "identity",
  "images",
  "lake",
  "me",
  "metrics",
  "wyla-wallet",
  "presence",
  "public",
  "push",
  "register",
  "reports",
  "rooms",
  "schedule",
  "session",
  "sessions",
  "sign-out",
  "state",
  "wallet",
]);

export function networkRoute(url: string): NetworkRoute {
  // Empty segments are removed, so doubled or trailing slashes change nothing. An unreadable
  // address has no segments and ends as "other".
  const segments = (asUrl(url)?.pathname ?? "").split("/").filter((segment) => segment !== "");
  if (segments[0] === "api" && BACKEND_SERVICES.has(segments[1] ?? "")) {
    return named(segments[1]!, segments[2]);
  }
  if (segments.slice(0, 3).join("/") === "wp-json/vererazu/v1") return named("content", segments[3]);
  return { service: "other", route: "other" };
}

function named(service: string, candidate: string | undefined): NetworkRoute {
  // For "/api/account/8731" the candidate is not a listed word, so the route is just "account".
  const known = candidate !== undefined && ROUTE_NAMES.has(candidate);
  return { service, route: known ? `${service}/${candidate}` : service };
}

const CAUSE_WORDS = {
  connection: "unreachable",
  timeout: "timing out",
  server: "server error",
  rate_limited: "rate limited",
  contract: "unexpected answer",
  bad_response: "invalid response",
} as const;

type NetworkFailureCause = keyof typeof CAUSE_WORDS | "ignored";

export function classifyNetworkFailure(
  kind: HttpFailureKind,
  status: number,
  payload: unknown,
): { cause: NetworkFailureCause; code: string } {
  // A status that is no whole number from 0 to 999 becomes "other", so codes keep a fixed form.
  const number = Number.isInteger(status) && status >= 0 && status <= 999 ? String(status) : "other";
  if (kind === "aborted") return { cause: "ignored", code: "aborted" };
  if (kind === "network") return { cause: "connection", code: "connection" };
  if (kind === "timeout") return { cause: "timeout", code: "timeout" };
  if (kind === "response") return { cause: "bad_response", code: `response_${number}` };
  return { cause: causeOfStatus(status, payload), code: `http_${number}` };
}

/**
 * Gives a cause only to statuses that point to a fault between app and server; the rest, such as
 * 401, are ignored.
 */
function causeOfStatus(status: number, payload: unknown): NetworkFailureCause {
  if (status >= 500) return "server";
  if (status === 429) return "rate_limited";
  if ([413, 414, 415, 431].includes(status)) return "contract";
  if ([403, 404, 405].includes(status)) {
    // A refusal that the service itself words is expected; one from in front of it is not.
    const body = asFields(payload);
    // A body that is no record, or one saying that the route does not exist, did not come from the
    // service's own handling.
    if (!body || body.code === "rest_no_route") return "contract";
  }
  return "ignored";
}

/**
 * Both thresholds must be met: three quick failures are too short, and two failures a minute apart
 * are too few.
 */
export const OUTAGE_MIN_FAILURES = 3;
export const OUTAGE_MIN_DURATION_MS = 60_000;

interface NetworkFailureMonitor {
  recordAnswer(route: NetworkRoute, clearsStreak: boolean, now: number): void;
  /** The report to send, or null. */
  recordFailure(
    route: NetworkRoute,
    error: { kind: HttpFailureKind; status: number; payload: unknown },
    at: { now: number; stayedInForeground: boolean },
  ): ErrorReportContext | null;
}

/**
 * Decides which failed requests are worth a report, each route and code once. A lost
 * connection counts only as an outage of one route: repeated, over a minute, with the app
 * in front and other routes still answering.
 */
export function createNetworkFailureMonitor(): NetworkFailureMonitor {
  // The time of the latest answer for each route.
  const answeredAt = new Map<string, number>();
  // The count and the first failure of a run that no clearing answer has ended.
  const streaks = new Map<string, { count: number; since: number }>();
  // Never emptied, so a route and code stay silent for as long as this monitor lives.
  const reported = new Set<string>();

  // Counts the failure even when the answer is no. With failures at 0, 30000 and 60000 ms, the
  // third reaches 3 failures over 60000 ms and is an outage if another route answered at 0 or
  // later.
  function isOutage(route: string, now: number): boolean {
    const streak = streaks.get(route) ?? { count: 0, since: now };
    streak.count += 1;
    streaks.set(route, streak);
    return (
      streak.count >= OUTAGE_MIN_FAILURES &&
      now - streak.since >= OUTAGE_MIN_DURATION_MS &&
      [...answeredAt].some(([other, at]) => other !== route && at >= streak.since)
    );
  }

  return {
    recordAnswer({ route }, clearsStreak, now) {
      answeredAt.set(route, now);
      // An answer that does not clear the streak still serves as proof for other routes that the
      // connection works.
      if (clearsStreak) streaks.delete(route);
    },
    recordFailure({ service, route }, error, { now, stayedInForeground }) {
      const { cause, code } = classifyNetworkFailure(error.kind, error.status, error.payload);
      // Ignored failures leave the streak as it is.
      if (cause === "ignored") return null;
      if (cause === "connection" || cause === "timeout") {
        // The order matters: a failure outside the foreground returns before isOutage and so is
        // not counted.
        if (!stayedInForeground || !isOutage(route, now)) return null;
      }
      // Lost connections and timeouts share one streak per route but have different codes, so each
      // can be reported once.
      const key = `${route} ${code}`;
      if (reported.has(key)) return null;
      reported.add(key);
      return {
        operation: `network.${service}`,
        safeMessage: `API ${CAUSE_WORDS[cause]}: ${route} (${code})`,
        diagnostics: { phase: route, code },
      };
    },
  };
}
