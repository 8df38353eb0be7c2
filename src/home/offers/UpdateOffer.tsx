/*
 * Shows the app update card above the tabs when there is update news and the card has its turn.
 * That one answer drives both the card's permission and the recording of its upper edge, which
 * lets home's rows make way for it.
 */
import { useLocalSearchParams } from "expo-router";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { space } from "@/core/look/theme";
import { useOptionalGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useHomeCard, useHomeCardTurn } from "@/home/offers/homeCard";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import { useWelcomeVisitQuiet } from "@/onboarding/gate/useWelcomeVisitQuiet";
import { AppUpdateCard } from "@/settings/updates/AppUpdateCard";
import { useAppUpdates } from "@/settings/updates/AppUpdatesProvider";

export function UpdateOffer() {
  const hasNews = useAppUpdates((updates) => updates.isReminderDue || updates.error !== null);
  const hasMiniPlayer = useOptionalGuidedContentPlayback((playback) => playback?.hasMiniPlayer);
  const { campaignId } = useLocalSearchParams();
  const isQuiet = useWelcomeVisitQuiet(useOnboarding().isWelcomePending);
  const isAllowed = useHomeCardTurn("updateCard", hasNews && !hasMiniPlayer && !campaignId && !isQuiet);
  // Close to the tabs: on a small phone it reaches up to the intention's field.
  const bottomOffset = useTabContentInset() - space.xs;
  // The edge is this offset plus the measured height, so the card must be given the same offset:
  // 80 and a height of 120 put the edge at 200.
  const noteCard = useHomeCard(isAllowed, bottomOffset);
  return <AppUpdateCard allowed={isAllowed} bottomOffset={bottomOffset} onLayout={noteCard} />;
}
