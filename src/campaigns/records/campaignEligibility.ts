/*
 * Decides whether a campaign fits this moment and device, and which ones may appear unasked. Two
 * clocks are in play: the campaign's start and end are held against the server's time, the
 * history's times against the device's, and the two must not be swapped.
 */
import { APP_VERSION } from "@/core/settings";
import { type Campaign, type CampaignMoment, campaignMoments } from "./campaign";
import { HOUR_MS } from "./campaignFields";
import type { CampaignHistory } from "./campaignHistory";

/** What the server is told, and campaigns are judged by, on every device. */
export const CAMPAIGN_PLATFORM = "android";

export interface CampaignEligibilityContext {
  /** The server's time. */
  now: number;
  platform: "android" | "ios";
  version: string;
}

export function eligibilityAt(now: number): CampaignEligibilityContext {
  return { now, platform: CAMPAIGN_PLATFORM, version: APP_VERSION };
}

export function isCampaignEligible(
  campaign: Campaign,
  { now, platform, version }: CampaignEligibilityContext,
): boolean {
  // The start is included and the end is not: with endsAt 500, a campaign is refused at 500.
  return (
    campaign.startsAt <= now &&
    now < campaign.endsAt &&
    (campaign.platform === "all" || campaign.platform === platform) &&
    meetsVersion(version, campaign.minVersion) &&
    campaign.audience === "all"
  );
}

export function meetsVersion(version: string, minVersion: string): boolean {
  const own = version.split(".").map(Number);
  for (const [place, least] of minVersion.split(".").map(Number).entries()) {
    // The first place that differs decides: 1.10.0 passes 1.9.9 because 10 exceeds 9. A place that
    // the own version lacks becomes NaN, which is greater than nothing, so 2.0 fails against
    // 2.0.0.
    if (own[place] !== least) return (own[place] ?? Number.NaN) > least;
  }
  return true;
}

export function canAutomaticallyPresent(
  campaign: Campaign,
  history: CampaignHistory,
  deviceNow: number,
): boolean {
  if (campaign.presentation === "none") return false;
  const entry = history[campaign.id];
  return (
    !entry ||
    (!entry.dismissed &&
      entry.views < campaign.maxViews &&
      deviceNow >= entry.snoozedUntil &&
      deviceNow - entry.lastViewedAt >= campaign.cooldownHours * HOUR_MS)
  );
}

/** Those that may come by themselves, the most important first. */
export function automaticCandidates(
  campaigns: readonly Campaign[],
  moments: readonly CampaignMoment[],
  context: CampaignEligibilityContext & { history: CampaignHistory; deviceNow: number },
): Campaign[] {
  // filter makes a new array, so sorting leaves the caller's list alone. The sort is stable, and
  // campaigns of equal priority keep their order.
  return campaigns
    .filter(
      (campaign) =>
        campaignMoments(campaign).some((moment) => moments.includes(moment)) &&
        isCampaignEligible(campaign, context) &&
        canAutomaticallyPresent(campaign, context.history, context.deviceNow),
    )
    .sort((one, other) => other.priority - one.priority);
}
