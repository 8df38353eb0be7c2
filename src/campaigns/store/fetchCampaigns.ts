/*
 * Reads the campaign list, or one campaign by its id, and passes what comes back through
 * parseCampaign.
 */
import type { Campaign } from "@/campaigns/records/campaign";
import { parseCampaign } from "@/campaigns/records/parseCampaign";
import { asFields, asOneOf } from "@/core/parse";
import { campaignRequest } from "./campaignRequest";
import type { CampaignState } from "./campaignState";

export const CAMPAIGN_CONTRACT = 3;
const MAX_CAMPAIGNS = 100;

export async function fetchCampaigns(): Promise<Campaign[]> {
  const answer = await campaignRequest(`campaigns?schema=${CAMPAIGN_CONTRACT}&_request=${Date.now()}`);
  const { schemaVersion, campaigns } = asFields(answer) ?? {};
  // An unknown version throws, which the list counts as a failure, instead of passing for an empty
  // list.
  if (!asOneOf(schemaVersion, [1, 2, 3]) || !Array.isArray(campaigns))
    throw new Error("Invalid campaigns response");
  // The cut comes before the parsing, so faulty entries use up places: of 120, the last 20 are not
  // looked at. An entry parsed as null adds nothing.
  return campaigns.slice(0, MAX_CAMPAIGNS).flatMap((entry) => parseCampaign(entry) ?? []);
}

export async function fetchCampaign(
  id: string,
  installation: CampaignState,
  preview: boolean,
): Promise<Campaign | null> {
  const query = `schema=${CAMPAIGN_CONTRACT}&preview=${Number(preview)}&_request=${Date.now()}`;
  const campaign = parseCampaign(await campaignRequest(`campaigns/${id}?${query}`, undefined, installation));
  // An answer with another id counts as no campaign.
  return campaign?.id === id ? campaign : null;
}
