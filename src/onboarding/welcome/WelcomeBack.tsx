import { useEffect } from "react";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { OnboardingProvider, useOnboarding } from "../gate/OnboardingProvider";
import type { WelcomeOutcome } from "./createWelcome";
import { ExistingUserWelcome } from "./ExistingUserWelcome";
import { useWelcomePlan } from "./useWelcomePlan";

interface Props {
  hasTurn: boolean;
  isOpen: boolean;
  onOpen: () => void;
  /** False while the history cannot be read: there is nothing to say then. */
  onReadable: (isReadable: boolean) => void;
  onClose: (outcome: WelcomeOutcome, isReturner: boolean) => void;
}

/** Reads the user's history, and lays the welcome over the app once that is there and it has its turn. */
export function WelcomeBack({ hasTurn, isOpen, onOpen, onReadable, onClose }: Props) {
  const gate = useOnboarding();
  const plan = useWelcomePlan(gate.previousVisitDay);
  const isReadable = plan !== "unreadable";
  const content = isReadable ? plan : null;
  useEffect(() => onReadable(isReadable), [isReadable, onReadable]);
  const mayOpen = useIsTopOverlayScope(null) && hasTurn && content !== null;
  useEffect(() => (mayOpen ? onOpen() : undefined), [mayOpen, onOpen]);
  const isVisible = hasTurn && isOpen;
  useAppBackgroundMotionSuppressed(isVisible);

  return content && isOpen ? (
    <AppPortal>
      {/* What a portal holds is drawn outside the app's own provider. */}
      <OnboardingProvider gate={gate}>
        <ExistingUserWelcome
          content={content}
          onClose={(outcome) => onClose(outcome, content.plan.kind === "returner")}
          visible={isVisible}
        />
      </OnboardingProvider>
    </AppPortal>
  ) : null;
}
