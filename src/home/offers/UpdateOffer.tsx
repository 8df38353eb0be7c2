import { useLocalSearchParams } from "expo-router";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useOptionalGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { AppUpdateCard } from "@/settings/updates/AppUpdateCard";
import { useAppUpdates } from "@/settings/updates/AppUpdatesProvider";

export function UpdateOffer() {
  const hasNews = useAppUpdates((updates) => updates.isReminderDue || updates.error !== null);
  const hasMiniPlayer = useOptionalGuidedContentPlayback((playback) => playback?.hasMiniPlayer);
  const { campaignId } = useLocalSearchParams();
  const isAllowed = useHomeVoice("updateCard", hasNews && !hasMiniPlayer && !campaignId);
  return <AppUpdateCard allowed={isAllowed} bottomOffset={useTabContentInset()} />;
}
