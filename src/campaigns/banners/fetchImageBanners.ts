/*
 * Asks the server for the image banners and answers them with the gap between the two clocks. A
 * wrong envelope or a repeated id rejects the whole list, while an entry that does not parse is
 * only left out.
 */
import { isDistinct, isList, isWhole } from "@/campaigns/records/campaignFields";
import { campaignRequest } from "@/campaigns/store/campaignRequest";
import type { CampaignState } from "@/campaigns/store/campaignState";
import { asFields, asOneOf } from "@/core/parse";
import { type ImageBanner, parseImageBanner } from "./imageBanner";

export interface ImageBannerCatalog {
  banners: readonly ImageBanner[];
  /** Added to the device's time, it gives the server's. The campaigns have a clock of their own. */
  clockOffset: number;
}

export async function fetchImageBanners(credentials: CampaignState | null): Promise<ImageBannerCatalog> {
  const sentAt = Date.now();
  const answer = await campaignRequest(
    `image-banners?schema=2&places=2&_request=${sentAt}`,
    undefined,
    credentials,
  );
  const { schemaVersion, serverNow, banners: entries } = asFields(answer) ?? {};
  if (!asOneOf(schemaVersion, [1, 2]) || !isWhole(serverNow, 1, Infinity) || !isList(entries, 0, 100))
    throw new Error("Invalid image banner catalog");
  const banners = entries.flatMap((entry) => parseImageBanner(entry) ?? []);
  if (!isDistinct(banners.map(({ id }) => id))) throw new Error("Invalid image banner");
  // The server's moment is set midway between sending and receiving: sent at 1000, received at
  // 1200 and serverNow 5100 give 5100 - 1100 = 4000.
  return { banners, clockOffset: serverNow - (sentAt + Date.now()) / 2 };
}
