/*
 * Asks for a turn on home when a release has news, and gives the granted turn to the hook that
 * decides whether the dialog is visible. That hook's answer feeds the next request, so the request
 * is kept in state and settled during render.
 */
import { useState } from "react";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useIsAtRest } from "@/home/screen/useIsAtRest";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import { useWhatsNew } from "@/settings/whatsNew/useWhatsNew";

const WhatsNewDialog = lazyDialog(() => import("@/settings/whatsNew/WhatsNewDialog"), "WhatsNewDialog");

export function WhatsNewOffer() {
  const [wantsTurn, setWantsTurn] = useState(false);
  const isPresentationAllowed = useHomeVoice("whatsNew", wantsTurn);
  const isReplaced = useOnboarding().isWelcomePending;
  const { release, isVisible, dismiss } = useWhatsNew({ isPresentationAllowed, isReplaced });

  // A turn is kept once given: it is handed back if the user begins something before the dialog has shown.
  const isAtRest = useIsAtRest();
  const isUncovered = useIsTopOverlayScope(null);
  // Before the dialog shows, home must be at rest and uncovered. Once it is visible that no longer
  // counts, or the dialog could end its own turn by lying over home.
  const hasNews = release !== null && (isVisible || (isAtRest && isUncovered));
  if (hasNews !== wantsTurn) setWantsTurn(hasNews);

  return <WhatsNewDialog onDismiss={dismiss} release={release} visible={isVisible} />;
}
