import type { CampaignController } from "@/campaigns/presentation/useCampaignPresentation";
import type { Campaign } from "@/campaigns/records/campaign";
import { appStrings } from "@/core/texts/appStrings";

/** A second button that only says "close" is not drawn: the close control stands for it. -1 without one. */
export function closeButtonIndex({ buttons }: Campaign): number {
  return buttons.findIndex(
    ({ type, label }, index) => index > 0 && type === "dismiss" && label.trim() === appStrings.common.close,
  );
}

export function closeCampaign(campaign: Campaign, { act, dismiss }: CampaignController): void {
  const index = closeButtonIndex(campaign);
  if (index < 0) dismiss();
  else void act(index);
}
