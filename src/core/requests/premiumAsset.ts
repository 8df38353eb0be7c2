/*
 * Asks the content server for the playable address of an asset and checks the answer before
 * handing it on. Both exported functions go through one request, which posts kind, id and revision
 * within a time limit and then parses the address and the expiry. Each check throws its own
 * message, so a caller gets either a usable result or a rejection. Nothing is kept between calls.
 */
import { withinTime } from "@/core/async/withinTime";
import { asFields, asInteger, asServerAddress, asString } from "@/core/parse";
import { CONTENT_API_BASE } from "@/core/settings";

export interface ResolvedGuidedAsset {
  url: string;
  /** When the address stops working, in milliseconds; null without a limit. */
  expiresAt: number | null;
}

const REQUEST_TIMEOUT_MS = 15_000;
const URL_MAX_LENGTH = 4_096;
const LONGEST_LIFETIME_S = 86_400;

/** The playable address of a lesson or meditation that the catalogue gives none for. */
export function resolvePublicGuidedAsset(id: string, revision: string): Promise<ResolvedGuidedAsset> {
  return resolveAsset("guided", id, revision);
}

export async function resolvePremiumAssetUrl(
  kind: "guided" | "ambient",
  id: string,
  revision: string,
): Promise<string> {
  // The expiry is dropped here, so a caller that needs to know how long the address lasts has to
  // use the other function.
  return (await resolveAsset(kind, id, revision)).url;
}

async function resolveAsset(kind: string, id: string, revision: string): Promise<ResolvedGuidedAsset> {
  if (!CONTENT_API_BASE) throw new Error("Premium asset request failed: no server");
  // Taken before the fetch, because a lifetime in the answer is counted from this moment.
  const requestedAt = Date.now();
  return withinTime(REQUEST_TIMEOUT_MS, async (signal) => {
    const response = await fetch(`${CONTENT_API_BASE}/premium-assets/resolve`, {
      method: "POST",
      headers: {
        Accept: "application/json",
        "Content-Type": "application/json",
        "x-vererazu-commerce": "1",
      },
      cache: "no-store",
      signal,
      body: JSON.stringify({ appUserId: "", kind, id, revision }),
    });
    if (!response.ok) throw new Error(`Premium asset request failed: ${response.status}`);
    const answer = asFields(await response.json());
    const url = parseAddress(answer?.audioUrl);
    const expiresAt = parseExpiry(answer?.expiresInSeconds, answer?.expiresAt, requestedAt);
    // Compared with the clock after the body is read: a lifetime of 1 second in an answer that
    // took 2 seconds is already over and is refused.
    if (expiresAt !== null && expiresAt <= Date.now()) throw new Error("Premium asset has expired");
    return { url, expiresAt };
  });
}

function parseAddress(value: unknown): string {
  const address = asServerAddress(value, URL_MAX_LENGTH);
  if (address === null) throw new Error("Premium asset response is invalid");
  return address;
}

/** A lifetime counts from the request, so that a slow answer never makes it longer. */
function parseExpiry(lifetime: unknown, date: unknown, requestedAt: number): number | null {
  // A lifetime wins over a date, which is then not even read. Just undefined counts as absent; any
  // other value must pass the range check or the whole answer fails.
  if (lifetime !== undefined) {
    const seconds = asInteger(lifetime, 1, LONGEST_LIFETIME_S);
    if (seconds === null) throw new Error("Premium asset lifetime is invalid");
    return requestedAt + seconds * 1000;
  }
  if (date === undefined) return null;
  const expiresAt = Date.parse(asString(date) ?? "");
  // NaN must stop here, since it compares as false with the present time and would pass the
  // caller's expiry check.
  if (Number.isNaN(expiresAt)) throw new Error("Premium asset expiry is invalid");
  return expiresAt;
}
