import type { CampaignPresentation } from "./records/campaign";

export const CAMPAIGN_TAB_PATHS: readonly string[] = ["/cards", "/planning", "/habits"];

/** A bar at the bottom would lie over these tabs' lists. */
export const CAMPAIGN_TAB_PRESENTATIONS: readonly CampaignPresentation[] = ["modal"];

export function isCampaignTabPath(path: string): boolean {
  return CAMPAIGN_TAB_PATHS.includes(path);
}
