/*
 * Sends the requests of the campaign code and turns their failures into short codes. The base
 * address is checked anew for each request, and a refusal is thrown as an error that carries its
 * status. Reads of campaigns also set the campaign clock from the answer.
 */
import { asFields, isServerUrl } from "@/core/parse";
import { fetchWithin, TransferTimeoutError } from "@/core/requests/transferLimit";
import { CONTENT_API_BASE } from "@/core/settings";
import { syncCampaignClock } from "./campaignClock";
import type { CampaignState } from "./campaignState";

const REQUEST_TIMEOUT_MS = 12_000;

export class CampaignRequestError extends Error {
  override readonly name = "CampaignRequestError";
  readonly status: number;

  constructor(status: number) {
    super(`Campaign request failed (${status})`);
    this.status = status;
  }
}

export function campaignRequestErrorCode(error: unknown): string {
  // A 409 becomes SERVER_409; what is neither a refusal nor a timeout counts as a network failure,
  // a body that is not JSON included.
  if (error instanceof CampaignRequestError) return `SERVER_${error.status}`;
  return error instanceof TransferTimeoutError ? "SERVER_TIMEOUT" : "SERVER_NETWORK";
}

export function campaignApiBase(): string {
  if (!isServerUrl(new URL(CONTENT_API_BASE))) throw new Error("Campaign API requires HTTPS");
  return CONTENT_API_BASE;
}

/** A GET, or a POST of `body`. Unlike the app's other requests, these do not name the app in their headers. */
export async function campaignRequest(
  path: string,
  body?: object,
  installation?: CampaignState | null,
): Promise<unknown> {
  const sentAt = Date.now();
  const url = new URL(`${campaignApiBase()}/${path}`);
  if (!body) url.searchParams.set("availability", "1");
  const headers = {
    Accept: "application/json",
    "Content-Type": "application/json",
    ...(installation && { "X-Vardel-Installation": installation.id, "X-Vardel-Secret": installation.secret }),
  };
  const sent = body ? { method: "POST", body: JSON.stringify(body) } : { method: "GET" };

  const init: RequestInit = { ...sent, headers, cache: "no-store" };
  const answer = await fetchWithin(REQUEST_TIMEOUT_MS, url.href, init, async (response): Promise<unknown> => {
    if (!response.ok) throw new CampaignRequestError(response.status);
    return response.json();
  });
  // sentAt was taken before the request, so that the clock can allow for the way back: sent at
  // 1000, received at 1400, with a serverNow of 5000, gives an offset of 5000 + 200 - 1400 = 3800.
  // Without a usable serverNow the offset goes back to 0.
  if (!body && path.startsWith("campaigns"))
    syncCampaignClock(asFields(answer)?.serverNow, sentAt, Date.now());
  return answer;
}
