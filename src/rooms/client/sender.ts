/*
 * Sends requests to the rooms service as JSON and returns the payload unparsed, leaving the
 * contract checks to the callers. A successful answer also feeds the server clock, while a failure
 * is turned into a `RoomApiError` and thrown. The origin is a function, so it is read anew for
 * each request.
 */
import { asFields, asString } from "@/core/parse";
import { clientIdentityHeaders } from "@/core/requests/apiSource";
import { HttpRequestError } from "@/core/requests/httpRequestError";
import { requestJson } from "@/core/requests/requestJson";
import { SUPPORTED_SCHEDULE_KINDS } from "@/rooms/contract/vocabulary";
import { RoomApiError } from "./RoomApiError";
import type { ServerClock } from "./serverClock";

export interface RoomRequest {
  method?: "GET" | "POST" | "PATCH" | "PUT" | "DELETE";
  body?: object;
  idempotencyKey?: string;
  signal?: AbortSignal;
  /** It follows an earlier request by itself: after a deletion it must not make a new identity. */
  isFollowUp?: boolean;
}

export type Send = (path: string, request?: RoomRequest, token?: string) => Promise<unknown>;

const TIMEOUT_MS = 10_000;
const SLOW_TIMEOUT_MS = 25_000;

/** One request to the rooms service. Every failure is a `RoomApiError`. */
export function createSender(
  origin: () => string,
  serverClock: ServerClock,
  onUnavailable: () => void,
): Send {
  return async (path, { method = "GET", body, idempotencyKey, signal } = {}, token) => {
    // Thrown outside the `try`, so a missing origin does not call `onUnavailable`.
    if (!origin()) throw new RoomApiError("unavailable");
    // Taken just before sending, because the clock halves the time from here to `takeTime`. A
    // failed request leaves no sample.
    const takeTime = serverClock.timeRequest();
    const isSlow = method === "PATCH" || path === "/rooms" || path.endsWith("/task");
    try {
      const headers = {
        ...(idempotencyKey && { "X-Idempotency-Key": idempotencyKey }),
        ...clientIdentityHeaders(),
        Accept: "application/json",
        "X-Focus-Rooms-Schedules": SUPPORTED_SCHEDULE_KINDS.join(","),
        ...(body && { "Content-Type": "application/json" }),
        ...(token && { Authorization: `Bearer ${token}` }),
      };
      const { payload } = await requestJson(
        `${origin()}/api/focus-rooms${path}`,
        { method, headers, body: body && JSON.stringify(body), signal },
        isSlow ? SLOW_TIMEOUT_MS : TIMEOUT_MS,
      );
      takeTime(payload);
      return payload;
    } catch (failure) {
      const error = toRoomApiError(failure);
      // `/config` still fails with this error, but without calling `onUnavailable`.
      if (error.status === 503 && error.code === "unavailable" && path !== "/config") onUnavailable();
      throw error;
    }
  };
}

function toRoomApiError(failure: unknown): RoomApiError {
  // Anything else thrown in the `try` counts as a network failure, with no status passed on.
  if (!(failure instanceof HttpRequestError)) return new RoomApiError("network");
  const { kind, status, retryAfterMs, payload } = failure;
  // The server's own code wins over "timeout" or "network". `retryAfterMs` is written last, so a
  // payload field of that name cannot replace it.
  const { code, ...details } = asFields(payload) ?? {};
  const ownCode = kind === "timeout" ? "timeout" : "network";
  return new RoomApiError(asString(code) ?? ownCode, status, { ...details, retryAfterMs });
}
