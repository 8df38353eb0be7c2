import { getCampaignPushToken } from "@/campaigns/push/getCampaignPushToken";
import { backendBase } from "@/core/requests/backendBase";
import { jsonRequestInit } from "@/core/requests/jsonRequestInit";
import { requestJson } from "@/core/requests/requestJson";

/** Lets the service say that the cards are ready. It never asks the user for notifications. */
export async function registerWylaJobPush(identityToken: string): Promise<boolean> {
  const base = backendBase();
  const token = base && (await getCampaignPushToken());
  if (!token) return false;
  await requestJson(`${base}/api/ai/push`, jsonRequestInit("PUT", identityToken, { token }));
  return true;
}
