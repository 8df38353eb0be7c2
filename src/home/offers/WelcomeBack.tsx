/*
 * Shows a welcome over home and carries out the ending that the user picks. Its content is planned
 * from the day of the previous visit. Once that content exists, the turn is held and no other
 * overlay lies on top, an effect asks the parent to open; the parent owns the open state.
 */
import { useEffect } from "react";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";
import { AppPortal } from "@/core/kit/AppPortal";
import { useIsTopOverlayScope } from "@/core/kit/overlayScope";
import { openPage, returnToTab } from "@/core/kit/pageNavigation";
import { useHome } from "@/home/session/useHome";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import type { WelcomeOutcome } from "@/onboarding/welcome/createWelcome";
import { ExistingUserWelcome } from "@/onboarding/welcome/ExistingUserWelcome";
import { useWelcomePlan } from "@/onboarding/welcome/useWelcomePlan";

interface Props {
  hasTurn: boolean;
  isOpen: boolean;
  onOpen: () => void;
}

/** The welcome on home, and where each of its endings leads. */
export function WelcomeBack({ hasTurn, isOpen, onOpen }: Props) {
  const { previousVisitDay, finishWelcome } = useOnboarding();
  const { draft } = useHome();
  const content = useWelcomePlan(previousVisitDay);
  // The hook stands first in the chain so that it runs on every render. Behind hasTurn it would be
  // skipped whenever that is false, which breaks React's hook order.
  const mayOpen = useIsTopOverlayScope(null) && hasTurn && content !== null;
  useEffect(() => (mayOpen ? onOpen() : undefined), [mayOpen, onOpen]);
  // Built on isOpen and not on mayOpen, so an overlay that comes on top later does not hide it,
  // while losing the turn does.
  const isVisible = hasTurn && isOpen;
  useAppBackgroundMotionSuppressed(isVisible);

  function close(outcome: WelcomeOutcome) {
    finishWelcome();
    if (outcome === "cards") returnToTab("/cards");
    if (outcome === "protection") openPage("/focus-protection");
    if (outcome === "startSession")
      draft.change({ isShortCycle: content?.plan.kind === "returner", isStartDue: true });
  }

  return content && isOpen ? (
    <AppPortal>
      <ExistingUserWelcome content={content} onClose={close} visible={isVisible} />
    </AppPortal>
  ) : null;
}
