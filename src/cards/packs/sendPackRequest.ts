import { CARD_LIMITS } from "@/cards/content/cardContent";
import { asFields } from "@/core/parse";
import { fetchWithin } from "@/core/requests/transferLimit";
import { packServerRoot } from "./packAddresses";

export type PackFailureReason = "region" | "missing" | "busy" | "server" | "connection";

export class PackRequestError extends Error {
  override readonly name = "PackRequestError";

  constructor(readonly reason: PackFailureReason) {
    super(`Card pack request: ${reason}`);
  }
}

export function packFailureReason(error: unknown): PackFailureReason {
  return error instanceof PackRequestError ? error.reason : "server";
}

/** They tell the server what this app can take. */
const PACK_HEADERS = {
  "x-vererazu-pack-cards": String(CARD_LIMITS.cardsPerDeck),
  "x-vererazu-pack-images": "1",
  "x-vererazu-pack-audio": "1",
  "x-vererazu-card-tests": "1",
};

interface PackRequest<T> {
  /** From the server's root: "/card-packs". */
  path: string;
  /** Makes it a POST. */
  body?: object;
  /** For a small answer. */
  timeoutMs?: number;
  /** In the place of the pack headers. */
  headers?: Record<string, string>;
  /** Further refusals that mean "not offered here". */
  isRegionRefusal?: (status: number, code: unknown) => boolean;
  /** Null for an answer that cannot be used. */
  parse: (payload: unknown) => T | null;
}

/** One request for packs or their tests. It fails only with a `PackRequestError`, and never retries. */
export async function sendPackRequest<T>(request: PackRequest<T>): Promise<T> {
  try {
    const { response, payload } = await exchange(request);
    if (!response.ok) {
      const isRegion = request.isRegionRefusal?.(response.status, asFields(payload)?.code);
      throw new PackRequestError(isRegion ? "region" : refusalReason(response.status, payload));
    }
    const parsed = request.parse(payload);
    if (parsed === null) throw new PackRequestError("server");
    return parsed;
  } catch (error) {
    throw new PackRequestError(packFailureReason(error));
  }
}

async function exchange({ path, body, headers = PACK_HEADERS, timeoutMs = 15_000 }: PackRequest<unknown>) {
  const root = packServerRoot();
  if (!root) throw new PackRequestError("connection");
  const init: RequestInit = {
    method: body ? "POST" : "GET",
    headers: { Accept: "application/json", ...headers, ...(body && { "Content-Type": "application/json" }) },
    body: body && JSON.stringify(body),
    cache: "no-store",
  };
  return fetchWithin(timeoutMs, root + path, init, async (response) => {
    const payload: unknown = await response.json().catch(() => null);
    return { response, payload };
  }).catch(() => {
    throw new PackRequestError("connection");
  });
}

function refusalReason(status: number, payload: unknown): PackFailureReason {
  if (asFields(payload)?.code === "card_pack_region_unavailable") return "region";
  if (status === 404) return "missing";
  return status === 429 ? "busy" : "server";
}
