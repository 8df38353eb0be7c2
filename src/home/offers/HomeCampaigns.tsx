import { useLocalSearchParams, useNavigation } from "expo-router";
import { CampaignHost } from "@/campaigns/CampaignHost";
import { useCampaigns } from "@/campaigns/CampaignProvider";
import { useSignal } from "@/core/state/signal";
import { useHomeVoice, useIsHomeVoiceNext } from "@/home/screen/useHomeVoice";
import { useIsAtRest } from "@/home/screen/useIsAtRest";
import { useHome } from "@/home/session/useHome";

const NO_LINK = {
  campaignId: undefined,
  campaignPreview: undefined,
  campaignFromBanner: undefined,
  campaignRequestKey: undefined,
};

const first = (value: string | string[] | undefined) => (Array.isArray(value) ? value[0] : value);

/** Campaigns on home: at a visit, after a full cycle, and those that a push, a link or a banner asks for. */
export function HomeCampaigns({ isSheetOpen }: { isSheetOpen: boolean }) {
  const params = useLocalSearchParams();
  // Home's own: the router's `setParams` acts on whatever is in front by then.
  const navigation = useNavigation<{ setParams(params: object): void }>();
  const cycleMoment = useSignal(useHome().summaries.state, (state) => state.cycleMoment);
  const isAtRest = useIsAtRest();
  const isNext = useIsHomeVoiceNext("campaign");
  useHomeVoice(
    "campaign",
    useCampaigns((campaigns) => campaigns.presentationBusy),
  );
  return (
    <CampaignHost
      allowed={isAtRest && !isSheetOpen && params.focusReminder !== "open"}
      campaignId={first(params.campaignId)}
      clearLink={() => navigation.setParams(NO_LINK)}
      cycleMoment={cycleMoment}
      fromBanner={first(params.campaignFromBanner)}
      mayOpen={isNext}
      preview={first(params.campaignPreview)}
      requestKey={first(params.campaignRequestKey)}
    />
  );
}
