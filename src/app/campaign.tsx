import { router, useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";

/** Campaigns open over home; this route only leads there. */
export default function CampaignRoute() {
  const { campaignId, campaignPreview } = useLocalSearchParams<{
    campaignId?: string;
    campaignPreview?: string;
  }>();
  useAppLaunchScreenReady(true);
  useEffect(() => {
    router.dismissTo({ pathname: "/", params: { campaignId, campaignPreview } });
  }, [campaignId, campaignPreview]);
  return null;
}
