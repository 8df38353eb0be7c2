import type { Campaign } from "@/campaigns/records/campaign";
import {
  type CampaignEligibilityContext,
  isCampaignEligible,
  meetsVersion,
} from "@/campaigns/records/campaignEligibility";
import { HOUR_MS } from "@/campaigns/records/campaignFields";
import type { CampaignHistory } from "@/campaigns/records/campaignHistory";
import type { BannerHistory } from "./bannerHistory";
import type { ImageBanner, ImageBannerPlacement } from "./imageBanner";

export interface BannerEligibilityContext extends CampaignEligibilityContext {
  campaigns: readonly Campaign[];
}

/** When a banner that was closed at that time comes back; null unless it does so after a delay. */
export function returnTime({ rules }: ImageBanner, closedAt: number): number | null {
  return rules?.recurrence.mode === "delay" ? closedAt + rules.recurrence.hours * HOUR_MS : null;
}

/** A closing is judged by the banner's present rules, unless it was for good. */
export function bannerDismissed(
  banner: ImageBanner,
  history: BannerHistory,
  now: number,
  visit: string,
): boolean {
  const closing = history[banner.id];
  if (!closing || banner.preview) return false;
  if (closing.permanent) return true;
  if (banner.rules?.recurrence.mode === "visit") return closing.visit === visit;
  return now < (returnTime(banner, closing.closedAt) ?? Infinity);
}

export function isDismissedWithCampaign({ preview, rules }: ImageBanner, history: CampaignHistory): boolean {
  if (preview || !rules?.dismissWithCampaign || rules.campaignId === null) return false;
  return history[rules.campaignId]?.dismissed === true;
}

export function imageBannerActive({ startsAt, endsAt }: ImageBanner, now: number): boolean {
  return (startsAt === null || now >= startsAt) && (endsAt === null || now < endsAt);
}

export function bannerEligible(
  banner: ImageBanner,
  placement: ImageBannerPlacement,
  context: BannerEligibilityContext,
): boolean {
  const { rules } = banner;
  if (!banner.placements.includes(placement)) return false;
  if (rules && !rules.placementPlatforms[placement]?.includes(context.platform)) return false;
  if (banner.preview) return true;
  if (!imageBannerActive(banner, context.now)) return false;
  if (!rules) return true;
  if (!meetsVersion(context.version, rules.minVersion)) return false;
  return (
    rules.campaignId === null ||
    context.campaigns.some(
      (campaign) => campaign.id === rules.campaignId && isCampaignEligible(campaign, context),
    )
  );
}

/** Of those that may show: a preview, else the most important, else the oldest. */
export function selectImageBanner(candidates: readonly ImageBanner[]): ImageBanner | null {
  const [first] = [...candidates].sort(
    (one, other) =>
      Number(other.preview ?? false) - Number(one.preview ?? false) ||
      other.priority - one.priority ||
      Number(one.id) - Number(other.id),
  );
  return first ?? null;
}

/** The next moment at which a choice can turn out otherwise; Infinity when there is none. */
export function nextChange(
  banners: readonly ImageBanner[],
  campaigns: readonly Campaign[],
  history: BannerHistory,
  now: number,
): number {
  const windows = [...banners, ...campaigns].flatMap(({ startsAt, endsAt }) => [startsAt, endsAt]);
  const returns = banners.map((banner) => returnTime(banner, history[banner.id]?.closedAt ?? -Infinity));
  return Math.min(
    ...[...windows, ...returns].map((moment) => (moment !== null && moment > now ? moment : Infinity)),
  );
}
