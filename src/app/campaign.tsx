import { useLocalSearchParams } from "expo-router";
import { HomeRedirect } from "@/core/launch/HomeRedirect";

/** Campaigns open over home; this route only leads there. */
export default function CampaignRoute() {
  const { campaignId, campaignPreview } = useLocalSearchParams<{
    campaignId?: string;
    campaignPreview?: string;
  }>();
  return <HomeRedirect params={{ campaignId, campaignPreview }} />;
}
