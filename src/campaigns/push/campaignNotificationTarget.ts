import { isCampaignId } from "@/campaigns/records/campaignFields";
import type { ShownNotification } from "@/platform/notifications";

export const CAMPAIGN_SCOPE = "vardel-campaign-v1";

/** The campaign that a push announces; null for any other notification. */
export function campaignNotificationTarget({
  content,
}: ShownNotification): { id: string; preview: boolean } | null {
  const { scope, campaignId, preview } = content.data;
  if (scope !== CAMPAIGN_SCOPE || !isCampaignId(campaignId)) return null;
  return { id: campaignId, preview: preview === true };
}
