import { asFinite } from "@/core/parse";
import { RoomApiError } from "@/rooms/client/RoomApiError";

export const RETRY_CEILING_MS = 300_000;

/** Doubles with each failure. The jitter keeps all devices from coming back at the same moment. */
export function backoffDelay(
  base: number,
  failures: number,
  retryAfter: number | null = null,
  random = Math.random,
): number {
  const grown = Math.min(RETRY_CEILING_MS, base * 2 ** Math.max(0, failures));
  return Math.max(Math.round(grown * (0.8 + 0.4 * random())), retryAfter ?? 0);
}

export function retryAfterOf(error: unknown): number | null {
  const asked = error instanceof RoomApiError ? asFinite(error.details?.retryAfterMs) : null;
  return asked === null ? null : Math.min(asked, RETRY_CEILING_MS);
}
