import { AbsentPart, AbsentProvider } from "@/core/kit/absent";
import type { ShownNotification } from "@/platform/notifications";

// Campaigns are not built yet: this module gives the shell and the home screen what it asks of them.

export const CampaignProvider = AbsentProvider;
export const ImageBannerProvider = AbsentProvider;

export function campaignNotificationTarget({
  content,
}: ShownNotification): { id: string; preview: boolean } | null {
  const { scope, campaignId, preview } = content.data;
  if (scope !== "vardel-campaign-v1" || typeof campaignId !== "string") return null;
  return /^[1-9]\d{0,14}$/.test(campaignId) ? { id: campaignId, preview: preview === true } : null;
}

/** Where the home screen shows a campaign. */
export const CampaignSurface = AbsentPart;

interface ImageBannerSlotProps {
  placement: "home" | "planning" | "habits" | "breathing" | "library" | "meditations" | "cards" | "readiness";
  present?: boolean;
  allowed?: boolean;
  adoptOnPresent?: boolean;
}

/** Where a page shows its image banner. */
export function ImageBannerSlot(_props: ImageBannerSlotProps) {
  return null;
}

/** Under the settings of the notifications. */
export const CampaignSettings = AbsentPart;

/** Null while there are no campaigns; `state` is null until the installation is known. */
export function useCampaigns(): { state: { id: string } | null } | null {
  return null;
}
