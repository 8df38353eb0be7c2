import { useLocalSearchParams } from "expo-router";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useOptionalGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useHomeCard } from "@/home/offers/homeCard";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import { useWelcomeVisitQuiet } from "@/onboarding/gate/useWelcomeVisitQuiet";
import { AppUpdateCard } from "@/settings/updates/AppUpdateCard";
import { useAppUpdates } from "@/settings/updates/AppUpdatesProvider";

export function UpdateOffer() {
  const hasNews = useAppUpdates((updates) => updates.isReminderDue || updates.error !== null);
  const hasMiniPlayer = useOptionalGuidedContentPlayback((playback) => playback?.hasMiniPlayer);
  const { campaignId } = useLocalSearchParams();
  const isQuiet = useWelcomeVisitQuiet(useOnboarding().isWelcomePending);
  const isAllowed = useHomeVoice("updateCard", hasNews && !hasMiniPlayer && !campaignId && !isQuiet);
  const bottomOffset = useTabContentInset();
  const noteCard = useHomeCard(isAllowed, bottomOffset);
  return <AppUpdateCard allowed={isAllowed} bottomOffset={bottomOffset} onLayout={noteCard} />;
}
