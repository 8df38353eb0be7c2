import { useState } from "react";
import { usePresence } from "@/core/kit/usePresence";
import { lazyPart } from "@/core/launch/lazyPart";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useIsAtRest } from "@/home/screen/useIsAtRest";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";

const WelcomeBack = lazyPart(() => import("./WelcomeBack"), "WelcomeBack");

/** The one greeting of an existing user. Nobody else loads its code. */
export function WelcomeOffer() {
  const { isWelcomePending } = useOnboarding();
  return usePresence(isWelcomePending) ? <Turn isPending={isWelcomePending} /> : null;
}

/** It holds the others back while it loads, and hands its turn back if the user begins something meanwhile. */
function Turn({ isPending }: { isPending: boolean }) {
  const [isOpen, setOpen] = useState(false);
  const isAtRest = useIsAtRest();
  const hasTurn = useHomeVoice("welcome", isPending && (isOpen || isAtRest));
  return <WelcomeBack hasTurn={hasTurn} isOpen={isOpen} onOpen={() => setOpen(true)} />;
}
