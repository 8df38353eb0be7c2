import { STORE_LISTING_URL } from "@/core/settings";
import { type StorePlatform, storePlatform } from "@/platform/installedApp";

const suffixes = { android: "showAllReviews=true", ios: "action=write-review" };

export function createManualStoreReviewUrl(listing: string, platform: StorePlatform): string {
  return `${listing}${listing.includes("?") ? "&" : "?"}${suffixes[platform]}`;
}

/** The reviews of the app's listing; null in a build that has none. */
export function getManualStoreReviewUrl(): string | null {
  return STORE_LISTING_URL ? createManualStoreReviewUrl(STORE_LISTING_URL, storePlatform()) : null;
}
