/*
 * Carries a tap on an image banner to its destination, after a look at the catalog to see that the
 * banner is still offered. A campaign is handed to the home route in its parameters; other
 * destinations are checked, then opened.
 */
import { checkDestination, type RefreshCatalog } from "@/campaigns/destinations/checkDestination";
import { openDestination } from "@/campaigns/destinations/openDestination";
import { CAMPAIGN_PLATFORM } from "@/campaigns/records/campaignEligibility";
import { returnToTab } from "@/core/kit/pageNavigation";
import { type BannerStore, uniqueKey } from "./bannerStore";
import type { ImageBanner } from "./imageBanner";

interface Tap {
  banner: ImageBanner;
  /** False once the user has moved on. */
  isCurrent(): boolean;
  /** Whether the banner may show at that time of the server's. */
  isEligible(now: number): boolean;
}

/**
 * The texts depend on the order of the keys too, so the same fields in another order count as a
 * different record.
 */
export const isSameRecord = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one) === JSON.stringify(other);

/** Goes where the banner leads; rejects unless the server still offers the very same. */
export async function openBanner(
  { banner, isCurrent, isEligible }: Tap,
  store: BannerStore,
  refreshCatalog: RefreshCatalog,
): Promise<void> {
  const { banners, clockOffset } = await store.fetchCatalog();
  const isListed = banners.some((fresh) => isSameRecord(fresh, banner));
  // Asked twice, because checkDestination() may wait for the server: by then the user may have
  // left or the banner's time may be over. `isListed` stays as the first answer gave it.
  function requireOffered() {
    if (!isCurrent() || !isListed || !isEligible(Date.now() + clockOffset)) throw new Error("Banner changed");
  }
  requireOffered();
  const destination = banner.rules?.destinations[CAMPAIGN_PLATFORM] ?? banner.destination;
  if (destination.type === "campaign") {
    const params = {
      campaignId: destination.value,
      campaignFromBanner: "1",
      campaignRequestKey: uniqueKey(),
      ...(banner.preview && { campaignPreview: "1" }),
    };
    return returnToTab({ pathname: "/", params });
  }
  await checkDestination(destination, refreshCatalog);
  requireOffered();
  await openDestination(destination);
}
