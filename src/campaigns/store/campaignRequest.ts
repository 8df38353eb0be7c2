import { withinTime } from "@/core/async/withinTime";
import { asFields, isServerUrl } from "@/core/parse";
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

class CampaignTimeoutError extends Error {}

export function campaignRequestErrorCode(error: unknown): string {
  if (error instanceof CampaignRequestError) return `SERVER_${error.status}`;
  return error instanceof CampaignTimeoutError ? "SERVER_TIMEOUT" : "SERVER_NETWORK";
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

  const answer = await withinTime(REQUEST_TIMEOUT_MS, async (signal): Promise<unknown> => {
    try {
      const response = await fetch(url.href, { ...sent, headers, cache: "no-store", signal });
      if (!response.ok) throw new CampaignRequestError(response.status);
      return await response.json();
    } catch (error) {
      // Each `fetch` names an abort in its own way.
      throw signal.aborted ? new CampaignTimeoutError("Campaign request timed out") : error;
    }
  });
  if (!body && path.startsWith("campaigns"))
    syncCampaignClock(asFields(answer)?.serverNow, sentAt, Date.now());
  return answer;
}
